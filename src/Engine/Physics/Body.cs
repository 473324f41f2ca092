using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// Something with weight that moves freely, together with the colliders on its node and below. Moving the node puts it there.
/// </summary>
public sealed class Body : Component
{
    HingeJoint? hinge;
    Matrix4x4 seen;
    Vector3 speed, turning;
    JVector? met;

    /// <summary>The body's mass in kilograms.</summary>
    public float Mass { get; set => Change(ref field, value); } = 1;

    /// <summary>How fast it slows down by itself: by so many times its speed a second.</summary>
    public float Drag { get; set => Change(ref field, value); }

    /// <summary>How fast its turning slows down by itself: by so many times its speed a second.</summary>
    public float TurnDrag { get; set => Change(ref field, value); } = 0.05f;

    public bool Gravity { get; set => Change(ref field, value); } = true;

    /// <summary>Moves only as it is told; nothing pushes it.</summary>
    public bool Kinematic { get; set => Change(ref field, value); }

    /// <summary>Small and quick, like a bullet: it meets whatever lies between two of its frames.</summary>
    public bool Fast { get; set; }

    /// <summary>Sits on the nearest body above and turns freely about its own up axis.</summary>
    public bool Hinged { get; set; }

    /// <summary>A body that this one goes through, as does what sits on either.</summary>
    public Body? Through
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            foreach (var collider in Node.GetAll<Collider>()) collider.Attach();   // which ends the contacts that there are
        }
    }

    /// <summary>The centre of mass in the node's own space.</summary>
    public Vector3 Center
    {
        get;
        set
        {
            field = value;
            if (Solid is null) return;
            OnDisable();
            OnEnable();
        }
    }

    /// <summary>The body's velocity in metres a second.</summary>
    public Vector3 Velocity
    {
        get => Solid?.Velocity.ToMetres() ?? default;
        set
        {
            if (IsNothing(value - Velocity)) return;
            Solid?.Velocity = value.ToSolver();
            Scene.Physics.Stir();
        }
    }

    /// <summary>How fast the body turns about the axes of the world, in radians a second.</summary>
    public Vector3 AngularVelocity
    {
        get => Solid?.AngularVelocity ?? default;
        set
        {
            if (IsNothing(value - AngularVelocity)) return;
            Solid?.AngularVelocity = value;
            Scene.Physics.Stir();
        }
    }

    /// <summary>Changes the velocity at once: by the impulse divided by the mass.</summary>
    public void Push(Vector3 impulse)
    {
        Solid?.ApplyImpulse(impulse.ToSolver());
        Scene.Physics.Stir();
    }

    /// <summary>The body in the solver, whose place is the centre of mass.</summary>
    internal RigidBody? Solid { get; private set; }

    /// <summary>The body that this one sits on.</summary>
    internal Body? Carrier { get; private set; }

    /// <summary>How many wheels share the load.</summary>
    internal int Wheels { get; set; }

    /// <summary>The body's mass and that of what sits on it.</summary>
    internal float Load { get; private set; }

    protected override void OnEnable()
    {
        Solid = Scene.Physics.AddSolid();
        Place();
        Settle();
        Scene.Physics.Add(this);
        foreach (var collider in Node.GetAll<Collider>()) collider.Attach();
    }

    protected override void OnDisable()
    {
        var solid = Solid!;
        Solid = null;
        foreach (var collider in Node.GetAll<Collider>()) collider.Attach();
        Scene.Physics.Remove(this);
        Scene.Physics.Remove(solid);
    }

    /// <summary>Setting a speed keeps a body awake, but what is told in each frame to stand still may rest.</summary>
    static bool IsNothing(Vector3 change) => change.LengthSquared() < 1e-8f;

    void Change<T>(ref T field, T value)
    {
        field = value;
        if (Solid is not null) Settle();
    }

    void Settle()
    {
        Solid!.MotionType = Kinematic ? MotionType.Kinematic : MotionType.Dynamic;
        Solid.AffectedByGravity = Gravity;
        Solid.Damping = (Math.Min(1, Drag * Scene.FrameSeconds), Math.Min(1, TurnDrag * Scene.FrameSeconds));
        Weigh();
    }

    /// <summary>Spreads the mass over the colliders.</summary>
    internal void Weigh()
    {
        Solid?.SetMassInertia(Mass);
        Scene.Physics.Stir();
    }

    void Place()
    {
        seen = Node.World;
        Solid!.Orientation = Node.WorldRotation;
        Solid.Position = Vector3.Transform(Center, seen).ToSolver();
        Scene.Physics.Stir();
    }

    /// <summary>Notices before a step what was done to nodes and bodies.</summary>
    internal void Follow()
    {
        if (Node.World != seen) Place();
        speed = Velocity;
        turning = AngularVelocity;
        Load = Mass;
        if (Carrier is not null) Carrier.Load += Mass;
        bool hangs = hinge is { HingeAngle.IsValid: true };
        if (Hinged && !hangs)
        {
            Hang();
        }
        else if (hangs && !Hinged)
        {
            hinge!.Remove();
            Carrier = null;
        }
    }

    void Hang()
    {
        Carrier = Node.Parent?.GetInParents<Body>();
        if (Carrier is { Solid: { } solid })
            hinge = new(solid.World, solid, Solid!, Node.WorldPosition.ToSolver(), Node.Up, AngularLimit.Full);
    }

    /// <summary>Puts a fast body before a step against what it would fly through, so that they meet in this step.</summary>
    internal void Reach()
    {
        if (!Fast || !Solid!.IsActive || Solid.Shapes.Count == 0) return;
        Solid.Shapes[0].CalculateBoundingBox(Solid.Orientation, Solid.Position, out var box);
        var size = (box.Max - box.Min).ToMetres();
        float radius = 0.25f * MathF.Min(size.X, MathF.Min(size.Y, size.Z)), way = speed.Length() * Scene.FrameSeconds;
        if (way > radius && Scene.Physics.Sweep(Solid.Position.ToMetres(), radius, speed, way, null, except: this) is { } hit)
            Solid.Position += (Vector3.Normalize(speed) * hit.Distance).ToSolver();
    }

    /// <summary>Holds a fast body within a step for one frame where it has hit: there its explosion belongs.</summary>
    internal void Meet()
    {
        if (Fast) met = Solid!.Position;
    }

    /// <summary>Puts the node after a step where the body went.</summary>
    internal void Lead()
    {
        if (!Solid!.IsActive) return;
        if (met is { } place) Solid.Position = place;
        met = null;
        Node.WorldRotation = Solid.Orientation;
        Node.WorldPosition += Solid.Position.ToMetres() - Vector3.Transform(Center, Node.World);
        seen = Node.World;
    }

    /// <summary>How fast a point of the body moved when the last step began.</summary>
    internal Vector3 SpeedBefore(Vector3 point) => speed + Vector3.Cross(turning, point - Solid!.Position.ToMetres());
}
