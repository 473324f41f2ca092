/*
 * Move notes a robot's place and speed for the frame, and Step then ranks the noted robots by
 * distance, sets their loops and clears the notes. A robot that wasn't noted fades out at its last
 * place before it is dropped. Both methods share the dictionary of robots, keyed by id.
 */
namespace Wheelhouse.Frame;

/// <summary>The motors of other robots, of which the two nearest are heard. Each is told of every frame, or it leaves.</summary>
public sealed class OtherRobots(Sounds sounds)
{
    sealed class Robot(Sounds sounds)
    {
        public readonly MotorLoop Motor = new("motor", sounds), Roll = new("roll", sounds);
        public Smoothed Smooth = new(0.08f, 0.25f), Volume = new(0.08f, 0.25f);
        public Place Place;
        public float Speed;
        public bool Here;
    }

    readonly Dictionary<int, Robot> robots = [];

    /// <summary>Tells where another robot is and how fast it moves, from 0 to 1.</summary>
    public void Move(int id, Place place, float speed)
    {
        if (!robots.TryGetValue(id, out var robot)) robots[id] = robot = new(sounds);
        robot.Place = place;
        robot.Speed = speed;
        robot.Here = true;
    }

    internal void Step(float dt)
    {
        // Finds the two smallest distances in one pass: 3, 8 and 5 m give 3 and 5, so the robot at
        // 8 m aims at volume 0. With fewer than two robots, second stays at MaxValue and shuts
        // nobody out.
        float nearest = float.MaxValue, second = float.MaxValue;
        foreach (var robot in robots.Values)
        {
            float distance = robot.Here ? robot.Place.Distance : float.MaxValue;
            if (distance < nearest) (nearest, second) = (distance, nearest);
            else if (distance < second) second = distance;
        }
        foreach (var (id, robot) in robots)
        {
            float volume = robot.Volume.Step(robot.Here && robot.Place.Distance <= second ? 0.6f * robot.Place.Volume : 0, dt);
            float speed = robot.Smooth.Step(robot.Speed, dt);
            robot.Motor.Set(MotorCurves.Motor(speed), volume, robot.Place.Pan);
            robot.Roll.Set(MotorCurves.Roll(speed), volume, robot.Place.Pan);
            // Smoothed jumps to its aim once it is within 0.0001, so the volume does reach exactly
            // 0.
            if (!robot.Here && volume == 0)
            {
                robot.Motor.End();
                robot.Roll.End();
                robots.Remove(id);
            }
            robot.Here = false;
        }
    }
}
