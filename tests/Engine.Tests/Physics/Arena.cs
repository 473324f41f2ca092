/*
 * Gives the physics tests a world with a floor and short ways to add boxes and balls to it. Run
 * advances the scene in steps of a sixtieth of a second and fails the test if the world has
 * collected an error.
 */
using System.Numerics;

namespace Engine.Tests.Physics;

/// <summary>A floor at height 0 with things on it.</summary>
sealed class Arena
{
    readonly World world = new();

    /// <summary>
    /// The floor is 1 thick and centred at -0.5, so its top lies at height 0.
    /// </summary>
    public Arena() => Box("Floor", new(0, -0.5f, 0), new(40, 1, 40));

    public Scene Scene => world.Scene;

    /// <summary>
    /// The place is the box's centre, and place and size are in the parent's units.
    /// </summary>
    public Node Box(string name, Vector3 at, Vector3 size, Node? parent = null, float tilt = 0)
    {
        var node = (parent ?? Scene.Root).AddChild(name);
        (node.LocalPosition, node.Rotation) = (at, Node.Turned(tilt, 0));
        node.Add<BoxCollider>().Size = size;
        return node;
    }

    public Node Ball(string name, Vector3 at, float radius)
    {
        var node = Scene.Root.AddChild(name);
        node.LocalPosition = at;
        node.Add<SphereCollider>().Radius = radius;
        return node;
    }

    public void Run(float seconds)
    {
        // The cast drops a fraction of a step; 0.25 seconds make 15 steps.
        for (int i = (int)(seconds * 60); i > 0; i--) Scene.Step();
        Assert.Empty(world.Errors);
    }
}
