using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>What lies where. Triggers are never found, and what code has moved is found in its new place from the next frame on.</summary>
public sealed partial class Physics
{
    readonly DynamicTree.RayCastFilterPre acceptRay;
    readonly DynamicTree.SweepCastFilterPre acceptSweep;
    readonly List<IDynamicTreeProxy> near = [];

    // What the question under way asks for.
    string? layer;
    Body? except, rolling;
    Contact contact;

    /// <summary>The nearest collider on a line, on one layer or on all. A collider that contains the origin is passed over.</summary>
    /// <param name="except">Left out, such as whoever looks.</param>
    public Hit? Ray(Vector3 origin, Vector3 direction, float length = float.PositiveInfinity, string? layer = null, Body? except = null)
    {
        if (direction == default) return null;
        this.layer = layer;
        this.except = except;
        direction = Vector3.Normalize(direction);
        return world.DynamicTree.RayCast(origin.ToSolver(), direction, length.ToSolver(), acceptRay, static result => result.Lambda > 0,
            out var found, out var normal, out float way)
            ? new(((ColliderShape)found!).Collider, origin + direction * way.ToMetres(), normal, way.ToMetres())
            : null;
    }

    /// <summary>
    /// What lies back along the way that the other one of a contact came, such as whoever shot it. Neither of the two counts.
    /// </summary>
    public Hit? Behind(in Contact contact)
    {
        this.contact = contact;
        var hit = Ray(contact.Point, -contact.Way, float.PositiveInfinity, null, contact.Collider.Body);
        this.contact = default;
        return hit;
    }

    /// <summary>What a wheel of this body finds below it: nothing that the body goes through.</summary>
    internal Hit? Ground(Vector3 origin, Vector3 down, float length, Body body)
    {
        rolling = body;
        var hit = Ray(origin, down, length, null, except: body);
        rolling = null;
        return hit;
    }

    /// <summary>The first collider that a ball runs into on its way. What it touches at the start is passed over.</summary>
    public Hit? Sweep(
        Vector3 origin, float radius, Vector3 direction, float length = float.PositiveInfinity, string? layer = null, Body? except = null)
    {
        if (direction == default) return null;
        this.layer = layer;
        this.except = except;
        direction = Vector3.Normalize(direction);
        return world.DynamicTree.SweepCastSphere(radius.ToSolver(), origin.ToSolver(), direction, length.ToSolver(), acceptSweep,
            static result => result.Lambda > 0, out var found, out _, out var point, out var normal, out float way)
            ? new(((ColliderShape)found!).Collider, point.ToMetres(), -(Vector3)normal, way.ToMetres())
            : null;
    }

    /// <summary>Adds every collider that reaches into a ball, each once.</summary>
    public void Overlap(Vector3 center, float radius, List<Collider> found, string? layer = null)
    {
        this.layer = layer;
        except = null;
        JVector middle = center.ToSolver(), reach = new(radius.ToSolver());
        var ball = SupportPrimitives.CreateSphere(reach.X);
        world.DynamicTree.Query(near, new JBoundingBox(middle - reach, middle + reach));
        foreach (var proxy in near)
        {
            if (Accept(proxy) && !((ColliderShape)proxy).Distance(ball, JQuaternion.Identity, middle, out _, out _, out _, out _))
                found.Add(((ColliderShape)proxy).Collider);
        }
        near.Clear();
    }

    bool Accept(IDynamicTreeProxy proxy) => proxy is ColliderShape { Collider: { Trigger: false } collider }
        && (layer is null || collider.Node.Layer == layer) && (except is null || collider.Body != except)
        && collider != contact.Collider && collider != contact.Other
        && (rolling is null || !GoesThrough(collider.Body, rolling) && !GoesThrough(rolling, collider.Body));
}
