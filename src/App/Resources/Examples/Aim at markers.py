# Looks all round, and fires once at each marker that it finds.

found = []

for yaw in range(-180, 181, 45):
    robot.look(yaw, 0)
    for marker in robot.markers():
        if marker.name not in found:
            found.append(marker.name)
            print("Marker", marker.name, "is", round(marker.distance, 1), "m away")
            robot.look_at(marker)
            robot.fire()

robot.look(0, 0)
print("Markers found:", len(found))
