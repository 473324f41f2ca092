# A colour runs round the robot, one note to each step.

colours = [(255, 0, 0), (255, 160, 0), (0, 255, 0), (0, 80, 255)]
scale = [0, 4, 7, 12]

for red, green, blue in colours:
    for where, pitch in zip(["front", "right", "back", "left"], scale):
        robot.lights(red, green, blue, where)
        robot.note(pitch, 0.2)
    robot.lights(red, green, blue, "head")

robot.lights(255, 255, 255, blink=True)
robot.wait(2)
