using System.Numerics;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Dynamics;

namespace Engine;

/// <summary>
/// Everything in a scene that falls, rolls and collides. It moves at the start of a frame, on the main thread and in every run the same.
/// While nothing moves there is nothing to do.
/// </summary>
public sealed partial class Physics : IBroadPhaseFilter, IDisposable
{
    /// <summary>How fast things fall: the metres a second that they gain each second.</summary>
    public const float Gravity = 9.81f;

    readonly World world = new() { SolveMode = SolveMode.Deterministic, Gravity = new Vector3(0, -Gravity, 0).ToSolver() };
    readonly List<Body> bodies = [];
    readonly List<Collider> colliders = [];
    readonly List<Wheel> wheels = [];
    long steps;
    bool stirred;

    internal Physics()
    {
        world.BroadPhaseFilter = this;
        (acceptRay, acceptSweep) = (Accept, Accept);
    }

    /// <summary>Whether nothing moves, so that the next frame has no work.</summary>
    public bool Resting => !stirred && world.RigidBodies.ActiveCount == 0;

    internal void Step()
    {
        foreach (var body in bodies) body.Follow();
        foreach (var collider in colliders) collider.Follow();
        if (Resting) return;
        stirred = false;
        steps++;
        foreach (var wheel in wheels) wheel.Prepare();
        foreach (var body in bodies) body.Reach();
        world.Step(Scene.FrameSeconds, multiThread: false);
        foreach (var body in bodies) body.Lead();
        foreach (var wheel in wheels) wheel.Roll();
        foreach (var collider in colliders)
            if (collider.Trigger) Watch(collider);
        Tell();
    }

    /// <summary>Called after a change that may wake sleeping bodies.</summary>
    internal void Stir() => stirred = true;

    /// <summary>Wheels only feel for the ground, so nothing else would wake them.</summary>
    internal void GroundMoved(Collider collider)
    {
        stirred = true;
        foreach (var wheel in wheels)
            if (wheel.Ground == collider) wheel.Wake();
    }

    internal RigidBody AddSolid()
    {
        var solid = world.CreateRigidBody();
        // A body sleeps after half a second below these speeds, in radians and hundredths of a metre a second.
        solid.DeactivationThreshold = (0.02f, 0.02f);
        solid.DeactivationTime = TimeSpan.FromSeconds(0.5);
        solid.BeginCollide += arbiter => Begin(solid, arbiter);
        solid.EndCollide += End;
        return solid;
    }

    internal void Remove(RigidBody solid)
    {
        world.Remove(solid);
        stirred = true;
    }

    /// <summary>Bodies are kept parents first, since a node takes along what is below it.</summary>
    internal void Add(Body body)
    {
        int depth = Depth(body.Node), at = bodies.Count;
        while (at > 0 && Depth(bodies[at - 1].Node) > depth) at--;
        bodies.Insert(at, body);
    }

    internal void Add(Collider collider) => colliders.Add(collider);
    internal void Add(Wheel wheel) => wheels.Add(wheel);
    internal void Remove(Body body) => bodies.Remove(body);
    internal void Remove(Collider collider) => colliders.Remove(collider);
    internal void Remove(Wheel wheel) => wheels.Remove(wheel);

    public void Dispose() => world.Dispose();

    static int Depth(Node node) => node.Parent is { } parent ? Depth(parent) + 1 : 0;
}
