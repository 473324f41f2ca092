using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.World;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>A disc to shoot at. Hit, it flashes, tips back and rises again after a while.</summary>
public sealed class TargetDisc : VirtualTargetBase, IVisible
{
    const float Radius = 0.20f, FlashSeconds = 0.08f, FallSeconds = 0.15f, DownSeconds = 2, RiseSeconds = 0.4f, Angle = 70;

    static readonly Mesh body = BuildBody(), face = BuildFace(), white = face.Paint(static (_, _) => Vector3.One);

    double hit = double.NegativeInfinity;
    BoxCollider solid = null!;

    float Since => (float)(Scene.Time - hit);

    public override void Hit(float speed, SimulatedRobot? shooter) => hit = Scene.Time;

    protected override void OnCreate()
    {
        Node.Layer = "Target";
        solid = Node.Add<BoxCollider>();
        solid.Size = new(2 * Radius, 2 * Radius, ArenaPlan.TargetDepth);
    }

    /// <summary>What lies down can't be hit.</summary>
    protected override void OnUpdate(float seconds) => solid.Enabled = Since > DownSeconds;

    public void Show(Sight sight)
    {
        float since = Since;
        float down = since > DownSeconds ? 1 - (since - DownSeconds) / RiseSeconds : (since - FlashSeconds) / FallSeconds;
        // It hangs on its lower edge
        var place = At(0, Radius, 0) * At(0, -Radius, 0, tilt: Angle * Math.Clamp(down, 0, 1)) * Node.World;
        var light = sight.Camera.Light with { Edge = default };
        sight.Bodies.Add(body, place, light);
        if (since < FlashSeconds) sight.Bodies.Add(white, place, Light.None);
        else sight.Bodies.Add(face, place, light.Part(0.5f));
    }

    static Mesh BuildBody()
    {
        const float side = ArenaPlan.TargetDepth / 2;
        var ink = Palette.Ink;
        var mesh = new MeshBuilder();
        mesh.Turned(At(0, 0, 0, tilt: 90), 16, [new(-side, Radius, ink), new(side, Radius, ink)], start: ink, end: ink);
        return mesh.Build();
    }

    static Mesh BuildFace()
    {
        var mesh = new MeshBuilder();
        mesh.Flat(At(0, 0, -0.021f), Outline.Round(16, Radius), Palette.Of("#FFC038"));
        mesh.Flat(At(0, 0, -0.023f), Outline.Round(16, 0.135f), Palette.Cream);
        mesh.Flat(At(0, 0, -0.025f), Outline.Round(16, 0.07f), Palette.Of("#D8402C"));
        return mesh.Build();
    }
}
