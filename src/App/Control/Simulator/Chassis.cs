using System.Numerics;
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>The simulated robot's weight, its solid parts and its wheels.</summary>
sealed class Chassis
{
    /// <summary>Metres and radians a second; below this speed it is at rest.</summary>
    const float Slow = 0.06f;

    /// <summary>Seconds that a robot lies on its side or hangs on an edge before it is put back on its wheels.</summary>
    const float Helpless = 1.5f;

    /// <summary>Metres from its middle to its corners.</summary>
    const float Radius = 0.21f;

    readonly Node mUnderpan;
    readonly MecanumWheel[] mWheels;
    float mLying;

    public Chassis(Node root)
    {
        mUnderpan = root;
        mUnderpanRigidbody = mUnderpan.Add<Body>();
        mUnderpanRigidbody.Mass = 3.6f;
        mUnderpanRigidbody.Center = new(0, 0.6f, 0);
        mWheels =
        [
            new(mUnderpanRigidbody, root["Wheels/Wheel_FL"], 1), new(mUnderpanRigidbody, root["Wheels/Wheel_FR"], -1),
            new(mUnderpanRigidbody, root["Wheels/Wheel_BL"], -1), new(mUnderpanRigidbody, root["Wheels/Wheel_BR"], 1),
        ];
    }

    public Body mUnderpanRigidbody { get; }

    public MecanumWheel this[int wheel] => mWheels[wheel];

    /// <summary>Degrees to the right of the arena's front.</summary>
    public float Heading => float.RadiansToDegrees(MathF.Atan2(mUnderpan.Forward.X, mUnderpan.Forward.Z));

    public void Spin(Vector4 speeds)
    {
        for (int i = 0; i < mWheels.Length; i++) mWheels[i].Spin = speeds[i];
    }

    /// <summary>Goes on as fast as it is told: metres a second forward and to the right, radians a second to the right.</summary>
    public void Step(float forward, float right, float turn, float seconds)
    {
        if (mUnderpanRigidbody.Kinematic)
        {
            foreach (var wheel in mWheels) wheel.Roll(seconds);
            return;
        }
        bool stands = forward == 0 && right == 0 && Math.Abs(turn) < Slow
            && mUnderpanRigidbody.Velocity.Length() < Slow && mUnderpanRigidbody.AngularVelocity.Length() < 2 * Slow;
        var velocity = mUnderpan.Forward * forward + mUnderpan.Right * right;
        int grounded = 0;
        foreach (var wheel in mWheels)
        {
            if (wheel.Grounded) grounded++;
            if (stands) wheel.Hold();
            else wheel.Push(velocity, mUnderpan.Up * turn);
            wheel.Roll(seconds);
        }
        // A robot that sits on a board shakes, but has at most one wheel on anything
        bool hangs = velocity != default && (grounded <= 1 || grounded == 2 && mUnderpanRigidbody.Velocity.Length() < Slow);
        mLying = hangs || mUnderpan.Up.Y < 0.5f ? mLying + seconds : 0;
        if (mLying > Helpless) SetUpright(velocity);
    }

    /// <summary>Puts the robot back on its wheels. Nobody can reach into a simulated arena, so it helps itself.</summary>
    void SetUpright(Vector3 velocity)
    {
        mUnderpan.WorldRotation = Node.Turned(0, Heading);
        var place = mUnderpan.WorldPosition;
        // Upright it needs more room beside a wall than it took up lying there
        if (ArenaPlan.Contains(place)) place = ArenaPlan.Inside(place, Radius);
        mUnderpan.WorldPosition = place + new Vector3(0, 0.1f, 0);
        mUnderpanRigidbody.Velocity = velocity with { Y = 0 };
        mUnderpanRigidbody.AngularVelocity = default;
        mLying = 0;
    }
}
