using System.Numerics;
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>
/// A bead that flies along its node's forward axis as soon as the node is shown, until it hits something. Two seconds later it is gone.
/// </summary>
public sealed class VirtualBullet : Component
{
    /// <summary>Metres a second: in an arc that meets the floor three metres ahead of a level barrel.</summary>
    public const float Speed = 15.3f;

    const float Life = 2;

    Bead bead = null!;
    Node bomb = null!;
    Vector3 velocity;

    /// <summary>The barrel, which counts as a part of the first step: its muzzle may lie inside a wall.</summary>
    Vector3 behind;
    double end;

    /// <summary>The robot that shot the bead, and that the bead flies through.</summary>
    public SimulatedRobot? Shooter { get; set; }

    /// <summary>Whether the bead still flies; false once it has hit something.</summary>
    public bool Flies => Running && bead.Node.Active;

    protected override void OnCreate()
    {
        bead = Node.AddChild("Particle").Add<Bead>();
        bomb = Node.AddChild("Bomb");
        bomb.Active = false;
        bomb.Add<HitFlash>();
    }

    protected override void OnEnable()
    {
        velocity = Node.Forward * Speed;
        end = Scene.Time + Life;
        behind = Node.Forward * Blaster.Length;
        bead.Node.Active = true;
        bomb.Active = false;
        bead.Tint = Shooter?.Model.Paint == RobotPaint.Blue ? Bead.Blue : Bead.Red;
    }

    protected override void OnUpdate(float seconds)
    {
        if (Scene.Time >= end) Node.Active = false;
        if (!Flies) return;
        velocity.Y -= Physics.Gravity * seconds;
        Vector3 from = Node.WorldPosition - behind, way = behind + velocity * seconds;
        behind = default;
        if (Scene.Physics.Ray(from, way, way.Length(), except: Shooter?.Body) is not { } hit)
        {
            Node.WorldPosition = from + way;
            return;
        }
        Node.WorldPosition = hit.Point;
        bead.Node.Active = false;
        bomb.Active = true;
        VirtualTargetBase.Under(hit, Shooter)?.Hit(velocity.Length(), Shooter);
    }
}
