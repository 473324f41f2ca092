using System.Numerics;
using Jitter2.Collision;
using Jitter2.Dynamics;

namespace Engine;

/// <summary>Finds out who touches whom, and tells both.</summary>
public sealed partial class Physics
{
    /// <summary>Steps. What grinds along a wall loses touch for moments; that is still one contact.</summary>
    const int Moment = 15;

    readonly List<Contact> contacts = [];
    readonly List<Collider> found = [];
    readonly Queue<(ArbiterKey Pair, long Step)> parted = new();

    /// <summary>Triggers collide with nothing, and joined bodies and those that go through each other not with each other.</summary>
    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy one, IDynamicTreeProxy two)
    {
        var (a, b) = (((ColliderShape)one).Collider, ((ColliderShape)two).Collider);
        return !a.Trigger && !b.Trigger && !Carries(a.Body, b.Body) && !Carries(b.Body, a.Body)
            && !GoesThrough(a.Body, b.Body) && !GoesThrough(b.Body, a.Body);
    }

    static bool Carries(Body? carrier, Body? body) => carrier is not null && body?.Carrier == carrier;

    static bool GoesThrough(Body? one, Body? two) => (one?.Carrier ?? one)?.Through is { } passed && passed == (two?.Carrier ?? two);

    /// <summary>The solver found that two shapes touch; it tells each of their bodies.</summary>
    void Begin(RigidBody solid, Arbiter arbiter)
    {
        ref var data = ref arbiter.Handle.Data;
        var (one, two) = (Find(arbiter.Body1, data.Key.Key1), Find(arbiter.Body2, data.Key.Key2));
        foreach (var (pair, _) in parted)
            if (pair.Equals(data.Key)) return;

        (solid == arbiter.Body1 ? one : two).Body?.Meet();
        var point = (arbiter.Body1.Position + data.Contact0.RelativePosition1).ToMetres();
        contacts.Add(solid == arbiter.Body1 ? Between(one, two, point) : Between(two, one, point));
    }

    /// <summary>The speeds are those from before the solver changed them.</summary>
    static Contact Between(Collider collider, Collider other, Vector3 point)
    {
        var own = collider.Body?.SpeedBefore(point) ?? default;
        var others = other.Body?.SpeedBefore(point) ?? default;
        return new(collider, other, point, others - own) { Way = others == default ? -own : others };
    }

    void End(Arbiter arbiter) => parted.Enqueue((arbiter.Handle.Data.Key, steps));

    /// <summary>Looks for bodies that have come into a trigger.</summary>
    void Watch(Collider trigger)
    {
        var shape = trigger.Shape!;
        world.DynamicTree.Query(near, shape.WorldBoundingBox);
        foreach (var proxy in near)
        {
            var other = ((ColliderShape)proxy).Collider;
            if (!other.Trigger && other.Body is { } body && body != trigger.Body && Overlap(shape, (ColliderShape)proxy)) found.Add(other);
        }
        foreach (var other in found)
        {
            if (trigger.Inside.Contains(other)) continue;
            contacts.Add(Between(trigger, other, other.Node.WorldPosition));
            contacts.Add(Between(other, trigger, other.Node.WorldPosition));
        }
        trigger.Inside.Clear();
        trigger.Inside.AddRange(found);
        found.Clear();
        near.Clear();
    }

    static bool Overlap(ColliderShape one, ColliderShape two) => NarrowPhase.Overlap(
        one, two, one.RigidBody!.Orientation, two.RigidBody!.Orientation, one.RigidBody.Position, two.RigidBody.Position);

    static Collider Find(RigidBody solid, ulong shape)
    {
        foreach (var candidate in solid.Shapes)
            if (candidate.ShapeId == shape) return ((ColliderShape)candidate).Collider;
        throw new InvalidOperationException("A contact without its collider");
    }

    /// <summary>Passes the new contacts on, now that everything stands where it went.</summary>
    void Tell()
    {
        while (parted.TryPeek(out var last) && last.Step < steps - Moment) parted.Dequeue();
        foreach (var contact in contacts)
        {
            var parts = contact.Collider.Node.Components;
            for (int i = 0; i < parts.Count; i++)
            {
                if (parts[i] is not ICollide listener || !parts[i].Running || parts[i].Destroyed) continue;
                try { listener.Collide(contact); }
                catch (Exception error) { contact.Collider.Scene.Report(error); }
            }
        }
        contacts.Clear();
    }
}
