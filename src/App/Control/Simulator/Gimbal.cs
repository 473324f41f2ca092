using System.Numerics;
using Engine;

namespace Wheelhouse.Control;

/// <summary>Turns the simulated robot's head. It keeps looking where it looks while the chassis turns below it. All in degrees.</summary>
sealed class Gimbal(Chassis chassis, Node mGimbal, Node mGimbleNode)
{
    /// <summary>How far the head turns to each side, up and down.</summary>
    const float Around = 190, Above = 35, Below = 25;

    // Taken when the robot has been put in its place
    float? heading;
    float left;
    Vector2 speed;
    bool returns;

    /// <summary>Where the head looks in degrees: up, and to the right of the chassis' front.</summary>
    public float Pitch { get; private set; }
    public float Yaw { get; private set; }

    /// <summary>Where the head looks in the arena: degrees to the right of its front, -180 to 180.</summary>
    public float Direction => Wrap(chassis.Heading + Yaw);

    /// <summary>How fast the head was told to turn: degrees a second to the right and up.</summary>
    public Vector2 Speed { get; private set; }

    /// <summary>Goes on turning by itself, for some seconds.</summary>
    public void Turn(Vector2 speed, float seconds)
    {
        this.speed = speed;
        left = seconds;
        returns = false;
    }

    /// <summary>Puts the head where it is told, however the chassis has turned since the last step.</summary>
    public void Set(float pitch, float yaw)
    {
        Pitch = pitch;
        Yaw = yaw;
        heading = null;
    }

    /// <summary>Turns back to the front, the way it came.</summary>
    public void Return()
    {
        left = 0;
        returns = true;
    }

    /// <summary>Looks straight ahead at once, for a robot that has been put somewhere else.</summary>
    public void Center()
    {
        heading = null;
        left = 0;
        returns = false;
        Yaw = 0;
        Pitch = 0;
    }

    /// <param name="told">How fast to turn in this frame, to the right and up; it ends what the head did by itself.</param>
    public void Step(Vector2 told, float seconds)
    {
        if (told != default)
        {
            left = 0;
            returns = false;
        }
        else if (returns)
        {
            told = new Vector2(Yaw, Pitch) * -6;
        }
        else if (left > 0)
        {
            told = speed * Math.Min(1, left / seconds);
        }
        left -= seconds;
        returns &= told.Length() > 1;
        Speed = told;

        float now = chassis.Heading, turned = Wrap(now - (heading ?? now));
        heading = now;
        Yaw = Math.Clamp(Yaw + told.X * seconds - turned, -Around, Around);
        Pitch = Math.Clamp(Pitch + told.Y * seconds, -Below, Above);
        mGimbal.Rotation = Node.Turned(0, Yaw);
        mGimbleNode.Rotation = Node.Turned(-Pitch, 0);
    }

    static float Wrap(float angle) => MathF.IEEERemainder(angle, 360);
}
