/*
 * Gives TippingTarget the size and meshes of a round target; the base class does the tipping,
 * flashing and drawing. Both meshes are built once and shared by all discs, so nothing may change
 * them for a single one.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>A disc to shoot at, with beads or the beam.</summary>
public sealed class TargetDisc : TippingTarget
{
    const float Radius = 0.20f;
    const int Corners = 40;

    static readonly Mesh body = BuildBody(), face = BuildFace();

    public override Vector3 Size => new(2 * Radius, 2 * Radius, ArenaPlan.TargetDepth);

    protected override Mesh Frame => body;
    protected override Mesh Face => face;
    protected override float FaceLight => 0.5f;

    /// <summary>Adds a standing disc, for pictures in which nothing moves.</summary>
    internal static void AddStill(Triangles triangles, Spot spot)
    {
        foreach (var mesh in (ReadOnlySpan<Mesh>)[body, face])
            triangles.Add(mesh, At(spot.X, spot.Height, spot.Z, turn: spot.Turn), WorldLight.Arena);
    }

    static Mesh BuildBody()
    {
        const float side = ArenaPlan.TargetDepth / 2;
        var ink = Palette.Ink;
        var mesh = new MeshBuilder();
        // The tilt lays the axis of the turned shape along z, the way the disc faces.
        mesh.Turned(At(0, 0, 0, tilt: 90), Corners, [new(-side, Radius, ink), new(side, Radius, ink)], start: ink, end: ink);
        return mesh.Build();
    }

    static Mesh BuildFace()
    {
        var mesh = new MeshBuilder();
        // Smaller circles lie further towards −z, 0.002 apart, so each shows before the last. The
        // body's front is at -TargetDepth / 2, so a new depth means new offsets here.
        mesh.Flat(At(0, 0, -0.021f), Outline.Round(Corners, Radius), Palette.Of("#FFC038"));
        mesh.Flat(At(0, 0, -0.023f), Outline.Round(Corners, 0.135f), Palette.Cream);
        mesh.Flat(At(0, 0, -0.025f), Outline.Round(Corners, 0.07f), Palette.Of("#D8402C"));
        return mesh.Build();
    }
}
