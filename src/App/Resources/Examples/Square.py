# Drives round a square, and counts its sides.

def main():
    global variable_sides
    variable_sides = 0
    for side in range(4):
        robot.drive(0.8)
        robot.turn(90)
        variable_sides += 1
    robot.sound("win")
    print("Back at the start")

main()
