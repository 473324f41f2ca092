/*
 * Runs a target's whole reaction from one number, the time of the last hit. Hit only stores that
 * time; OnUpdate derives from it whether the collider is on, and Show derives the flash and the
 * tilt. No state needs resetting, and a new hit simply starts the sequence again.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.Control;

/// <summary>A disc to shoot at. Hit, it flashes, tips back and rises again after a while.</summary>
public sealed class TargetDisc : Component, IVisible
{
    const float Radius = 0.20f, FlashSeconds = 0.08f, FallSeconds = 0.15f, DownSeconds = 2, RiseSeconds = 0.4f, Angle = 70;

    /// <summary>
    /// Static, so all discs share four meshes; the white copies are painted once and only swapped
    /// in for the flash.
    /// </summary>
    static readonly Mesh body = BuildBody(), white = body.Paint(static (_, _) => Vector3.One), face = BuildFace(), whiteFace = face.Paint(static (_, _) => Vector3.One);

    /// <summary>
    /// Makes Since infinite before the first hit, so the disc stands upright and can be hit from
    /// the start.
    /// </summary>
    double hit = double.NegativeInfinity;
    BoxCollider solid = null!;

    float Since => (float)(Scene.Time - hit);

    public void Hit() => hit = Scene.Time;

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
        // How far it has fallen, from 0 to 1 once clamped below. At 0.05 s it is negative, so the
        // disc still stands; at 0.155 s it is 0.5, or 35 degrees; from 0.23 s it lies at 70. After
        // 2 s it falls again, to 0.5 at 2.2 s and 0 at 2.4 s.
        float down = since > DownSeconds ? 1 - (since - DownSeconds) / RiseSeconds : (since - FlashSeconds) / FallSeconds;
        // It hangs on its lower edge
        var place = At(0, Radius, 0) * At(0, -Radius, 0, tilt: Angle * Math.Clamp(down, 0, 1)) * Node.World;
        bool flash = since < FlashSeconds;
        var light = sight.Camera.Light with { Edge = default };
        sight.Bodies.Add(flash ? white : body, place, light);
        // The second light value drops to 0 during the flash and is 0.5 otherwise.
        sight.Bodies.Add(flash ? whiteFace : face, place, light.Part(flash ? 0 : 0.5f));
    }

    static Mesh BuildBody()
    {
        var mesh = new MeshBuilder();
        mesh.Turned(At(0, 0, 0, tilt: 90), 16, [new(-ArenaPlan.TargetDepth / 2, Radius, Palette.Ink), new(ArenaPlan.TargetDepth / 2, Radius, Palette.Ink)], start: Palette.Ink, end: Palette.Ink);
        return mesh.Build();
    }

    static Mesh BuildFace()
    {
        var mesh = new MeshBuilder();
        // The three circles lie 0.002 apart, the smallest foremost, so each covers the middle of
        // the larger one without flickering against it.
        mesh.Flat(At(0, 0, -0.021f), Outline.Round(16, Radius), Palette.Of("#FFC038"));
        mesh.Flat(At(0, 0, -0.023f), Outline.Round(16, 0.135f), Palette.Cream);
        mesh.Flat(At(0, 0, -0.025f), Outline.Round(16, 0.07f), Palette.Of("#D8402C"));
        return mesh.Build();
    }
}
