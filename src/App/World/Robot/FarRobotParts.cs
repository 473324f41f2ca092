/*
 * Builds coarse meshes of hull, wheel, gimbal and head, in the same decimetres and axes as
 * RobotParts, so that either set fits the same nodes. Small parts are left out or melted into
 * larger ones: the hull carries its side plates and windows, the head carries the gun. Team and
 * Deck are placeholders here, too, which RobotPaint.On later swaps for a side's colours.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;
using static Wheelhouse.World.Palette;
using static Wheelhouse.World.RobotPaint;

namespace Wheelhouse.World;

/// <summary>Builds the parts of a robot some way off, with a fifth of the triangles.</summary>
static class FarRobotParts
{
    static readonly Vector2[] hull = Outline.Mirrored(new(0.94f, -1.68f), new(0.94f, 0.86f), new(0.52f, 1.80f));
    static readonly Vector3 tread = Of("#55626C");

    public static Mesh Hull()
    {
        var mesh = new MeshBuilder();
        // Two sections at one height make a step: at 0.72 and 0.86 the team's band juts out by
        // 0.03.
        mesh.Loft(Matrix4x4.Identity, hull,
            [
                new(0.30f, 0.1f, Ink), new(0.72f, 0, Ink), new(0.72f, -0.03f, Team), new(0.86f, -0.03f, Team),
                new(0.86f, 0, Cream), new(1.22f, 0, Cream),
            ], top: Deck);
        // The band reaches 1.80 + 0.03 = 1.83 in front and −1.71 behind, so both windows lie just
        // outside it. The far places in RobotLights lie 0.015 further out still and must move with
        // them.
        mesh.Flat(At(0, 0.74f, 1.845f, turn: 180), Outline.Rectangle(0.94f, 0.44f), Glass);
        mesh.Flat(At(0, 0.74f, -1.715f), Outline.Rectangle(1.0f, 0.44f), Glass);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) mesh.Box(At(1.30f * side, 0.78f, 0), 0.13f, 0.66f, 0.84f, Cream);
        return mesh.Build();
    }

    public static Mesh Wheel()
    {
        var mesh = new MeshBuilder();
        // The radius of 0.56 equals the height of the wheel's node, so the wheel touches the
        // floor.
        mesh.Turned(At(0, 0, 0, lean: -90), 8,
            [new(-0.23f, 0.56f, tread), new(0.21f, 0.56f, tread), new(0.25f, 0.38f, Ink), new(0.25f, 0.20f, Cream), new(0.26f, 0, Team)]);
        return mesh.Build();
    }

    public static Mesh Gimbal()
    {
        var mesh = new MeshBuilder();
        mesh.Turned(Matrix4x4.Identity, 8, [new(0, 0.70f, Ink), new(0.14f, 0.60f, Ink)], end: Ink);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) mesh.Box(At(0.80f * side, 0.62f, 0.02f), 0.2f, 1.1f, 0.6f, Cream, top: Team);
        mesh.Turned(At(0, 0.12f, -0.86f, tilt: -9), 8,
            [
                new(0, 0.35f, Cream), new(0.72f, 0.35f, Cream), new(0.72f, 0.36f, Team), new(1.0f, 0.36f, Team),
                new(1.05f, 0.37f, Ink), new(1.26f, 0.37f, Ink),
            ], end: Ink);
        return mesh.Build();
    }

    public static Mesh Head()
    {
        var mesh = new MeshBuilder();
        // Shares its outlines with the near head, so that the silhouette hardly changes when the
        // shapes are swapped.
        mesh.Loft(At(0, 0, 0.08f), RobotParts.Wheelhouse,
            [new(-0.44f, 0.18f, Cream), new(-0.10f, 0.07f, Cream), new(0.26f, 0, Glass)], bottom: Cream);
        mesh.Loft(At(0, 0.28f, 0), RobotParts.RoofEdge,
            [new(0, 0, Cream), new(0.14f, 0, Cream), new(0.22f, 0.14f, Cream)], bottom: Cream, top: Team);
        mesh.Box(At(0, 0.56f, 0.12f), 0.20f, 0.14f, 0.30f, Ink);
        mesh.Turned(At(0, 0.80f, 0.12f, tilt: 90), 8, [new(-0.10f, 0.20f, Cream), new(0.38f, 0.25f, Ink)], start: Cream, end: Ink);
        // As part of this mesh the barrel follows the head, not the gun's node.
        mesh.Box(At(0, -0.13f, 1.25f), 0.2f, 0.2f, 1.3f, Steel);
        mesh.Box(At(0, -0.13f, 1.92f), 0.3f, 0.3f, 0.3f, Ink);
        return mesh.Build();
    }
}
