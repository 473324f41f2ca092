using System.Numerics;
using Engine;
using Wheelhouse.Control;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>A plate on a post. When it is hit it flashes, tips away from the shooter and rises again after a while.</summary>
public abstract class TippingTarget : VirtualTargetBase, IVisible
{
    const float FlashSeconds = 0.08f, FallSeconds = 0.15f, DownSeconds = 2, RiseSeconds = 0.4f, Angle = 70;

    double hitTime = double.NegativeInfinity;
    float fallAngle = Angle;
    BoxCollider solid = null!;
    Mesh? white;

    /// <summary>Whether the target stands: false from a hit until it begins to rise. While it is down it can't be hit.</summary>
    public bool IsStanding => SinceHit > DownSeconds;

    public abstract Vector3 Size { get; }

    protected abstract Mesh Frame { get; }
    protected abstract Mesh Face { get; }

    /// <summary>How much of the light falls on the face.</summary>
    protected abstract float FaceLight { get; }

    float SinceHit => (float)(Scene.Time - hitTime);

    public override void Hit(float speed, SimulatedRobot? shooter)
    {
        bool fromBehind = shooter is not null && Vector3.Dot(shooter.Node.WorldPosition - Node.WorldPosition, Node.Forward) > 0;
        hitTime = Scene.Time;
        fallAngle = fromBehind ? -Angle : Angle;
    }

    protected override void OnCreate()
    {
        Node.Layer = "Target";
        solid = Node.Add<BoxCollider>();
        solid.Size = Size;
    }

    protected override void OnUpdate(float seconds) => solid.Enabled = IsStanding;

    public virtual void Show(Sight sight)
    {
        if (!sight.Sees(Node.WorldPosition, Size.Y * 1.2f)) return;
        float since = SinceHit, half = Size.Y / 2;
        float down = IsStanding ? 1 - (since - DownSeconds) / RiseSeconds : (since - FlashSeconds) / FallSeconds;
        // It is hinged at its lower edge
        var place = At(0, half, 0) * At(0, -half, 0, tilt: fallAngle * Math.Clamp(down, 0, 1)) * Node.World;
        var light = sight.Camera.Light with { Edge = default };
        sight.Bodies.Add(Frame, place, light);
        if (since < FlashSeconds) sight.Bodies.Add(white ??= Face.Paint(static (_, _) => Vector3.One), place, Light.None);
        else sight.Bodies.Add(Face, place, light.Part(FaceLight));
    }
}
