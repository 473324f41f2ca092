using System.Numerics;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Control;

/// <summary>An armour plate: feels beads and blows.</summary>
public sealed class VirtualArmor : VirtualTargetBase, ICollide
{
    /// <summary>Metres a second that a plate feels at least: leaning on a wall is no blow.</summary>
    const float Softest = 0.5f;

    /// <summary>The plate's number.</summary>
    public int ID { get; set; }

    SimulatedRobot mRobot => field ??= Node.GetInParents<SimulatedRobot>()!;

    public override void Hit(float speed, SimulatedRobot? shooter) => mRobot.Feel(new(ID, speed, shooter, ZylArmorUnderAttackType.Bullet));

    public void Collide(in Contact contact)
    {
        float speed = contact.Velocity.Length();
        if (speed >= Softest)
            mRobot.Feel(new(ID, speed, contact.Other.Node.GetInParents<SimulatedRobot>(), ZylArmorUnderAttackType.Collision));
    }

    /// <summary>All plates of a robot: back, front, left, right, and two that turn with the head.</summary>
    internal static void Build(Node robot)
    {
        Add(robot, 1, new(0, 0.72f, -1.78f), new(1.42f, 0.68f, 0.24f));
        Add(robot, 2, new(0, 0.70f, 1.76f), new(1.30f, 0.68f, 0.24f));
        // As deep as the gap behind them: a post that came through at full speed would hook there
        Add(robot, 3, new(-1.15f, 0.78f, 0), new(0.43f, 0.66f, 0.84f));
        Add(robot, 4, new(1.15f, 0.78f, 0), new(0.43f, 0.66f, 0.84f));
        Add(robot["Gimbal"], 5, new(-0.98f, 0.86f, 0.06f), new(0.2f, 0.7f, 0.7f));
        Add(robot["Gimbal"], 6, new(0.98f, 0.86f, 0.06f), new(0.2f, 0.7f, 0.7f));
    }

    static void Add(Node parent, int id, Vector3 place, Vector3 size)
    {
        var node = parent.AddChild($"Armor{id}");
        node.LocalPosition = place;
        node.Add<BoxCollider>().Size = size;
        node.Add<VirtualArmor>().ID = id;
    }
}
