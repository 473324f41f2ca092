using System.Numerics;
using Engine;

namespace Wheelhouse.Virtual;

/// <summary>Works out how the robot drives behind a person: in the person's footsteps, so that it doesn't hang on cover.</summary>
sealed class Follower(FloorMap map, Vector2 person)
{
    const float UsualDistance = 2.5f, Nearest = 1.5f, Farthest = 4;

    /// <summary>Metres a second: at most, and for each metre that the distance is off.</summary>
    const float TopSpeed = 1.3f, Gain = 4;

    /// <summary>Metres that the robot's centre keeps from things and from the other person.</summary>
    const float Radius = 0.27f, PersonalSpace = 0.48f;

    readonly Footpath footsteps = new();
    float blockedSeconds;

    /// <summary>The metres that the robot keeps from the person.</summary>
    public float Distance { get; private set; } = UsualDistance;

    /// <summary>Where the person was last seen.</summary>
    public Vector2 Person { get; set; } = person;

    /// <summary>The metres a second by which the distance to the person shrinks.</summary>
    public float Approach { get; set; }

    /// <summary>The robot's velocity over the floor for this frame.</summary>
    /// <param name="sideways">Metres a second to the right, round the person.</param>
    public Vector2 Step(Vector2 robot, Vector2 other, float sideways)
    {
        Distance = Math.Clamp(Distance - Approach * Scene.FrameSeconds, Nearest, Farthest);
        float speed = Math.Clamp(Gain * (Vector2.Distance(robot, Person) - Distance), -TopSpeed, TopSpeed);
        var velocity = sideways != 0 ? Circle(robot, speed, sideways)
            : speed < 0 ? BackUp(robot, speed)
            : Trail(robot, other, speed);
        var way = Vector2.Zero.Toward(velocity);
        if (!robot.RunsInto(way, other, PersonalSpace) && !(IsFreehand(sideways, speed) && map.Blocks(robot, way, Radius))) return velocity;
        blockedSeconds += Scene.FrameSeconds;
        if (blockedSeconds > 0.2f)
        {
            blockedSeconds = 0;
            footsteps.Clear();
        }
        return default;
    }

    /// <summary>Footsteps ahead are known to be free; circling and backing up may lead anywhere.</summary>
    static bool IsFreehand(float sideways, float speed) => sideways != 0 || speed < 0;

    Vector2 Circle(Vector2 robot, float speed, float sideways)
    {
        footsteps.Clear();
        var toPerson = robot.Toward(Person);
        return toPerson * speed + Floor.RightOf(toPerson) * sideways;
    }

    Vector2 Trail(Vector2 robot, Vector2 other, float speed)
    {
        // The way to the first footstep has to be found
        if (footsteps.IsEmpty) map.FindWay(robot, Person, [other], footsteps);
        footsteps.Add(Person);
        return robot.Toward(footsteps.Ahead(robot)) * speed;
    }

    /// <summary>The way it came where that leads away from the person, else straight back.</summary>
    Vector2 BackUp(Vector2 robot, float speed)
    {
        if (!footsteps.IsEmpty)
        {
            footsteps.Add(Person);
            var behind = footsteps.Behind(robot);
            if (Vector2.Distance(behind, Person) > Vector2.Distance(robot, Person) + 0.1f) return behind.Toward(robot) * speed;
        }
        return Circle(robot, speed, 0);
    }
}
