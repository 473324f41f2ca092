using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Engine;

/// <summary>
/// A shape that things run into. It belongs to the nearest <see cref="Engine.Body"/> on its node or above; without one it stands
/// still wherever its node lies.
/// </summary>
public abstract class Collider : Component
{
    Matrix4x4 seen;

    /// <summary>Stops nothing, neither bodies nor rays, but reports the bodies that come into it.</summary>
    public bool Trigger { get; set => Change(ref field, value); }

    /// <summary>The body it belongs to; null for one that stands still.</summary>
    public Body? Body { get; private set; }

    /// <summary>What is inside a trigger now.</summary>
    internal List<Collider> Inside { get; } = [];

    /// <summary>The shape in the solver; null while the collider is hidden.</summary>
    internal ColliderShape? Shape { get; private set; }

    /// <summary>The shape in the node's own space.</summary>
    private protected abstract RigidBodyShape Form();

    private protected void Change<T>(ref T field, T value)
    {
        field = value;
        if (Shape is not null) Attach();
    }

    protected override void OnEnable() => Attach();
    protected override void OnDisable() => Detach();

    /// <summary>Joins the body it belongs to now; a hidden one joins none.</summary>
    internal void Attach()
    {
        Detach();
        if (!Running || !Node.Shown) return;
        Body = Node.GetInParents<Body>() is { Solid: not null } body ? body : null;
        seen = Node.World;
        var solid = Body?.Solid ?? Scene.Physics.AddSolid();
        if (Body is null) Stand(solid);
        Shape = new(this, Form(), Within(solid));
        solid.AddShape(Shape, MassInertiaUpdateMode.Preserve);
        Body?.Weigh();
        Scene.Physics.Add(this);
    }

    void Detach()
    {
        if (Shape?.RigidBody is not { } solid) return;
        Scene.Physics.Remove(this);
        Scene.Physics.GroundMoved(this);
        solid.RemoveShape(Shape, MassInertiaUpdateMode.Preserve);
        Shape = null;
        if (Body is null) Scene.Physics.Remove(solid);
        else Body.Weigh();
    }

    /// <summary>Notices before a step that the node was moved.</summary>
    internal void Follow()
    {
        if (Node.World == seen) return;
        seen = Node.World;
        var solid = Shape!.RigidBody!;
        if (Body is null) Stand(solid);
        Shape.Move(Within(solid));
    }

    void Stand(RigidBody solid)
    {
        solid.MotionType = MotionType.Static;
        solid.Orientation = Node.WorldRotation;
        solid.Position = Node.WorldPosition.ToSolver();
        Scene.Physics.GroundMoved(this);
    }

    /// <summary>Leads from the node to the body.</summary>
    Matrix4x4 Within(RigidBody solid) => Node.World
        * Matrix4x4.CreateTranslation(-solid.Position.ToMetres())
        * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(solid.Orientation));
}
