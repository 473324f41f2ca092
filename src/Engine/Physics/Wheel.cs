using System.Numerics;

namespace Engine;

/// <summary>
/// A wheel on a spring, under the nearest body above. Its node is where the hub is while the body stands at rest. It feels for the
/// ground with a ray and can be steered any way round.
/// </summary>
public sealed class Wheel : Component
{
    /// <summary>How soon the spring comes to rest: 1 doesn't swing at all.</summary>
    const float Calm = 0.6f;

    WheelConstraint? constraint;
    Body? body;
    float radius, lift;
    bool changed, hasNewOrder;

    /// <summary>How far it is from the axle to the ground, in the node's own space.</summary>
    public float Radius { get; set; } = 0.05f;

    /// <summary>How far the wheel hangs below its place when nothing presses on it: the shorter, the harder the spring.</summary>
    public float Travel { get; set; } = 0.01f;

    /// <summary>Friction for each unit of load, along the wheel. A braked wheel has it in every direction.</summary>
    public float Grip { get; set; } = 1;

    /// <summary>Friction across the wheel while it rolls; rollers make it small.</summary>
    public float SideGrip { get; set; } = 1;

    /// <summary>Newton metres that turn the wheel forward.</summary>
    public float MotorTorque { get; set => Change(ref field, value); }

    /// <summary>Newton metres that hold the wheel, against its motor too.</summary>
    public float BrakeTorque { get; set => Change(ref field, value); }

    /// <summary>Degrees to the right, from -180 to 180.</summary>
    public float Steering { get; set => Change(ref field, value); }

    /// <summary>What the wheel stands on; null in the air.</summary>
    public Collider? Ground { get; private set; }

    /// <summary>Straight away from that ground; straight up in the air.</summary>
    public Vector3 GroundNormal { get; private set; } = Vector3.UnitY;

    /// <summary>How fast the rim turns forward, in metres a second.</summary>
    public float Speed { get; private set; }

    /// <summary>How far the wheel has rolled forward, in radians and without whole turns.</summary>
    public float Rolled { get; private set; }

    /// <summary>Where the hub is in the world, lifted by the spring.</summary>
    public Vector3 Hub => Node.WorldPosition + Node.Up * lift;

    /// <summary>How the wheel is turned in the world, steered and rolled.</summary>
    public Quaternion Rotation => Node.WorldRotation * Node.Turned(0, Steering) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, Rolled);

    protected override void OnEnable()
    {
        Scene.Physics.Add(this);
        Join();
    }

    protected override void OnDisable()
    {
        Scene.Physics.Remove(this);
        if (constraint is { IsValid: true }) constraint.Body1.World.Remove(constraint);
        if (body is not null) body.Wheels--;
        constraint = null;
        body = null;
    }

    void Change(ref float field, float value)
    {
        if (field == value) return;
        field = value;
        Wake();
    }

    internal void Wake()
    {
        changed = true;
        body?.Solid?.SetActivationState(true);
        Scene.Physics.Stir();
    }

    /// <summary>Feels for the ground before a step, and says what presses, drives and holds.</summary>
    internal void Prepare()
    {
        if (!Join() || !changed && !body!.Solid!.IsActive) return;
        hasNewOrder = changed;
        changed = false;
        var place = Node.World;
        Vector3 right = new(place.M11, place.M12, place.M13), up = new(place.M21, place.M22, place.M23),
            ahead = new(place.M31, place.M32, place.M33);
        float scale = up.Length(), travel = Travel * scale;
        up /= scale;
        radius = Radius * scale;

        ref var forces = ref constraint!.Data;
        var found = Scene.Physics.Ground(place.Translation + up * radius, -up, 2 * radius + travel, body!);
        Ground = found?.Collider;
        GroundNormal = found?.Normal ?? Vector3.UnitY;
        forces.Grounded = found is not null && !body!.Kinematic;   // no force moves such a body, and the solver would divide by zero
        if (found is not { } ground)
        {
            lift = -travel;
            forces.Lift = 0;
            forces.Push = 0;
            forces.Hold = 0;
            return;
        }
        lift = 2 * radius - ground.Distance;

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Steering));
        forces.Arm = ground.Point.ToSolver() - body!.Solid!.Position;
        forces.Up = ground.Normal;
        forces.Aside = Vector3.Normalize(Vector3.Cross(ground.Normal, ahead * cos + right * sin));
        forces.Ahead = Vector3.Cross(forces.Aside, ground.Normal);

        // The spring carries the wheel's share of the weight when the hub is in its place.
        float load = body.Load / body.Wheels;
        forces.Pressed = (lift + travel).ToSolver();
        forces.Spring = load * Physics.Gravity / travel;
        forces.Damping = 2 * Calm * MathF.Sqrt(forces.Spring * load);
        forces.Drive = (MotorTorque / radius).ToSolver();
        forces.Brake = (BrakeTorque / radius).ToSolver();
        forces.Grip = Grip;
        forces.SideGrip = SideGrip;
    }

    /// <summary>Rolls after a step as far as the ground went by. In the air the wheel turns on until it is braked.</summary>
    internal void Roll()
    {
        if (constraint is not { IsValid: true }) return;
        // The solver decides a step ahead what falls asleep, and overlooks a wake-up that comes in between.
        if (hasNewOrder && !body!.Solid!.IsActive) Wake();
        hasNewOrder = false;
        ref var forces = ref constraint.Data;
        if (!body!.Solid!.IsActive || (forces.Grounded ? forces.Locked : BrakeTorque > 0)) Speed = 0;
        else if (forces.Grounded) Speed = (forces.Slip * forces.Ahead).ToMetres();
        if (Speed != 0) Rolled = (Rolled + Speed / radius * Scene.FrameSeconds) % MathF.Tau;
    }

    /// <summary>Joins the body above, again when that was made anew.</summary>
    bool Join()
    {
        if (constraint is { IsValid: true }) return true;
        if (body is null)
        {
            body = Node.GetInParents<Body>();
            if (body is null) return false;
            body.Wheels++;
        }
        if (body.Solid is not { } solid) return false;
        constraint = solid.World.CreateConstraint<WheelConstraint>(solid, solid.World.NullBody);
        return changed = true;
    }
}
