def main():
    global variable_corners
    variable_corners = 0
    # block b2
    robot.lights(0, 255, 0)
    # block b3
    for count in range(4):
        # block b5
        robot.drive(1)
        # block b8
        robot.turn(90)
        # block b10
        variable_corners += 1
        # block b12
        if bool(robot.markers()):
            # block b14
            for thing in robot.markers()[:1]: robot.look_at(thing)
            # block b15
            robot.sound("ding")
            # block b16
            robot.look(0, 0)
    # block b19
    robot.sound("win")

main()
