import random


def main():
    global variable_pitch
    global list_tune
    variable_pitch = 0
    list_tune = []
    # block b2
    for count in range(4):
        # block b4
        variable_pitch = random.randint(0, 24)
        # block b9
        list_tune.append(variable_pitch)
        # block b12
        robot.note(variable_pitch, seconds=0.3)
        # block b16
        robot.lights(190, 60, 255)
        # block b17
        robot.drive(0.3, speed=1, direction=90)
        # block b20
        robot.lights(255, 220, 0)
        # block b21
        robot.drive(0.3, speed=1, direction=-90)
    # block b24
    robot.turn(360)

main()
