using System.Numerics;
using Engine;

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
    double end;

    /// <summary>Who shot it. It flies through its own robot.</summary>
    public SimulatedRobot? Shooter { get; set; }

    /// <summary>Flies so much faster and straight on, as the infrared beam does.</summary>
    public bool Infrared { get; set; }

    /// <summary>False once it has hit something.</summary>
    public bool Flies => Running && bead.Enabled;

    protected override void OnCreate()
    {
        bead = Node.Add<Bead>();
        bomb = Node.AddChild("Bomb");
        bomb.Active = false;
        bomb.Add<HitFlash>();
    }

    protected override void OnEnable()
    {
        (velocity, end) = (Node.Forward * Speed * (Infrared ? 6 : 1), Scene.Time + Life);
        (bead.Enabled, bomb.Active) = (true, false);
        bead.Tint = Shooter?.Model.Paint == RobotPaint.Blue ? Bead.Blue : Bead.Red;
    }

    protected override void OnUpdate(float seconds)
    {
        if (Scene.Time >= end) Node.Active = false;
        if (!bead.Enabled) return;
        if (!Infrared) velocity.Y -= Physics.Gravity * seconds;
        var way = velocity * seconds;
        if (Scene.Physics.Ray(Node.WorldPosition, way, way.Length(), except: Shooter?.Body) is not { } hit)
        {
            Node.WorldPosition += way;
            return;
        }
        Node.WorldPosition = hit.Point;
        (bead.Enabled, bomb.Active) = (false, true);
        hit.Collider.Node.Get<VirtualTargetBase>()?.Hit(velocity.Length(), Shooter);
    }
}
