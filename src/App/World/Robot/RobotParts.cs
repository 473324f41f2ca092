/*
 * Builds the fine meshes from which RobotShape and RobotModel put the robot together. Each method
 * fills a MeshBuilder of its own and returns the finished mesh, so calls share nothing but the
 * fixed outlines and colours. A section of a loft gives a height, how far the outline is drawn in
 * (negative is outwards) and a colour; for a turned shape the second number is the radius. Team
 * and Deck are placeholders until RobotPaint.On replaces them. Places and sizes must agree with
 * the nodes in RobotModel and the lights in RobotLights.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;
using static Wheelhouse.World.Palette;
using static Wheelhouse.World.RobotPaint;

namespace Wheelhouse.World;

/// <summary>Builds the parts of a robot, in decimetres, each in the axes of the node that carries it.</summary>
static class RobotParts
{
    /// <summary>
    /// The right half seen from above, from back to front with z as the second number; Mirrored
    /// adds the left half.
    /// </summary>
    static readonly Vector2[] hull = Outline.Mirrored(new(0.74f, -1.68f), new(0.94f, -1.46f), new(0.94f, 0.86f), new(0.52f, 1.66f));
    static readonly Vector2[] sidePlate = Outline.Mirrored(new(0, -0.405f), new(0.065f, -0.34f), new(0.065f, 0.34f), new(0, 0.405f));
    static readonly Vector3 roller = Of("#5C6A74"), rollerMark = Of("#B4BFC5");

    public static readonly Vector2[] Wheelhouse = Outline.Rectangle(1.26f, 1.28f, 0.2f), RoofEdge = Outline.Rectangle(1.46f, 1.50f, 0.26f);

    public static Mesh Hull()
    {
        var mesh = new MeshBuilder();
        var here = Matrix4x4.Identity;
        mesh.Loft(here, hull, [new(0.30f, 0.16f, Ink), new(0.46f, 0.02f, Ink), new(0.72f, 0.02f, Ink)], bottom: Ink);
        mesh.Loft(here, hull, [new(0.72f, -0.03f, Team), new(0.92f, -0.05f, Team)]);
        // The last sections turn inwards and down from 1.24 to 1.19, so the deck lies 0.05 below
        // its rim.
        mesh.Loft(here, hull,
            [
                new(0.92f, -0.01f, Cream), new(1.14f, -0.01f, Cream), new(1.24f, 0.08f, Cream), new(1.24f, 0.17f, Cream),
                new(1.19f, 0.19f, Cream),
            ], top: Deck);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Stubs of the axles, at the height and z of the wheel nodes. They end at 1.1, inside
            // the wheels, whose inner faces are at 1.24 − 0.235 = 1.005.
            mesh.Box(At(side, 0.56f, 1.04f), 0.2f, 0.2f, 0.2f, Steel);
            mesh.Box(At(side, 0.56f, -1.04f), 0.2f, 0.2f, 0.2f, Steel);
        }
        mesh.Box(At(0, 1.25f, 1.32f), 0.30f, 0.14f, 0.16f, Ink, bevel: 0.03f);
        return mesh.Build();
    }

    public static Mesh SidePlate(int side)
    {
        var mesh = new MeshBuilder();
        // Side is −1 for left and 1 for right. The lean tips the top inwards on both sides, and
        // the plate lights in RobotLights use the same 6 degrees.
        var plate = At(1.30f * side, 0.78f, 0, lean: 6 * side);
        mesh.Loft(plate, sidePlate,
            [new(-0.33f, 0.05f, Cream), new(-0.28f, 0, Cream), new(0.28f, 0, Cream), new(0.33f, 0.05f, Cream)], bottom: Cream, top: Cream);
        mesh.Flat(At(0.067f * side, 0, 0, turn: -90 * side) * plate, Outline.Rectangle(0.62f, 0.50f, 0.1f), Glass);
        // The bracket reaches inwards from the plate to bridge the gap to the hull.
        mesh.Box(At(-0.2f * side, 0, 0) * plate, 0.34f, 0.26f, 0.40f, Ink);
        return mesh.Build();
    }

    public static Mesh EndPlate(Matrix4x4 plate, float width, float window, float fender)
    {
        var mesh = new MeshBuilder();
        mesh.Box(plate, width, 0.56f, 0.14f, Cream, bevel: 0.05f);
        // The window is on the plate's +z side, 0.002 clear of its surface, so a plate for the
        // back needs a matrix that is turned round.
        mesh.Flat(At(0, 0, 0.072f, turn: 180) * plate, Outline.Rectangle(window, 0.44f, 0.1f), Glass);
        mesh.Box(At(0, -0.32f, 0) * plate, fender, 0.13f, 0.24f, Rubber, bevel: 0.04f, cut: 0.05f);
        return mesh.Build();
    }

    /// <summary>A wheel with its outer side to the right.</summary>
    /// <param name="slant">Where the upper rollers run, seen from above: 1 to the front right, −1 to the front left.</param>
    public static Mesh Wheel(int slant)
    {
        var mesh = new MeshBuilder();
        // The lean lays the axis along x, with later sections further to the right. The profile
        // may run backwards: from 0.25 to 0.22 it sinks in round the hub.
        mesh.Turned(At(0, 0, 0, lean: -90), 10,
            [
                new(-0.235f, 0.43f, Ink), new(-0.18f, 0.45f, Ink), new(0.18f, 0.43f, Rubber * 0.8f), new(0.21f, 0.45f, Ink),
                new(0.25f, 0.37f, Ink), new(0.22f, 0.20f, Cream), new(0.29f, 0.19f, Team),
            ], start: Ink, end: Team);
        for (int i = 0; i < 10; i++)
        {
            // Rollers 0 and 5 are pale and lie opposite each other, which makes the wheel's
            // turning visible.
            var color = i % 5 == 0 ? rollerMark : roller;
            // Read from left to right: lay the roller along z, lift it to the top of the wheel and
            // slant it, then carry it round the axle in steps of 36 degrees. Its middle reaches
            // 0.445 + 0.115 = 0.56. The slanted ends lie further out, at about 0.485, so their
            // smaller radius of 0.075 brings them to 0.56 as well and the rim runs round.
            mesh.Turned(At(0, 0, 0, tilt: -90) * At(0, 0.445f, 0, turn: 45 * slant) * At(0, 0, 0, tilt: 36 * i), 5,
                [new(-0.27f, 0.075f, color), new(0, 0.115f, color), new(0.27f, 0.075f, color)]);
        }
        return mesh.Build();
    }

    public static Mesh Gimbal()
    {
        var mesh = new MeshBuilder();
        mesh.Turned(Matrix4x4.Identity, 12, [new(-0.05f, 0.74f, Ink), new(0.07f, 0.74f, Ink), new(0.13f, 0.60f, Ink)], end: Ink);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Loft(At(0.79f * side, 0.50f, 0.02f), Outline.Rectangle(0.17f, 0.62f),
                [new(-0.42f, 0, Cream), new(0.30f, 0.03f, Cream), new(0.62f, 0.03f, Cream), new(0.72f, 0.07f, Cream)], top: Cream);
        }
        // The beam ends at 0.75 to either side, hidden inside the cheeks.
        mesh.Box(At(0, 0.22f, 0), 1.50f, 0.18f, 0.56f, Cream, bevel: 0.04f);

        // Leans back by 9 degrees; the health light on its back has the same tilt and must follow
        // a change.
        var funnel = At(0, 0.12f, -0.86f, tilt: -9);
        // The profile climbs outside to 1.26, then turns back inside to 1.10, which leaves an open
        // mouth with a glass floor.
        mesh.Turned(funnel, 10,
            [
                new(0, 0.32f, Ink), new(0.30f, 0.34f, Ink), new(0.30f, 0.35f, Cream), new(0.72f, 0.35f, Cream), new(0.72f, 0.37f, Team),
                new(1.04f, 0.37f, Team), new(1.14f, 0.39f, Ink), new(1.26f, 0.39f, Ink), new(1.26f, 0.30f, Ink), new(1.10f, 0.28f, Glass),
            ], end: Glass);
        // Five beads stand in a ring just above that floor. They reach 0.15 + 0.10 = 0.25 from the
        // axis, within the mouth's 0.28.
        foreach (var bead in Outline.Round(5, 0.15f))
            mesh.Turned(At(bead.X, 1.13f, bead.Y) * funnel, 5, [new(0, 0.10f, Amber), new(0.07f, 0.07f, Amber), new(0.10f, 0, Amber)]);
        return mesh.Build();
    }

    public static Mesh HeadPlate(int side)
    {
        var mesh = new MeshBuilder();
        // The outer face lies at 0.88 + 0.09 = 0.97; the gimbal's light sits at 0.98, just in
        // front of it.
        mesh.Turned(At(0.88f * side, 0.86f, 0.06f, lean: -90 * side), 10,
            [new(-0.02f, 0.30f, Team), new(0.05f, 0.30f, Team), new(0.09f, 0.25f, Team)], end: Team);
        return mesh.Build();
    }

    /// <summary>What shows of the battery on the deck, behind the funnel.</summary>
    public static Mesh Battery()
    {
        var mesh = new MeshBuilder();
        mesh.Box(At(0, 1.26f, -1.42f), 0.92f, 0.16f, 0.22f, Steel, bevel: 0.03f);
        return mesh.Build();
    }

    public static Mesh Head()
    {
        var mesh = new MeshBuilder();
        // At −0.10 the outline steps in by 0.025, so the glass sits behind its frame. It then
        // slopes outwards by 0.08 over a height of 0.36, and the eyes are tilted by 11 degrees to
        // follow it.
        mesh.Loft(At(0, 0, 0.08f), Wheelhouse,
            [
                new(-0.44f, 0.20f, Ink), new(-0.38f, 0.13f, Cream), new(-0.10f, 0.06f, Cream), new(-0.10f, 0.085f, Glass),
                new(0.26f, 0.005f, Glass), new(0.26f, -0.01f, Cream), new(0.32f, -0.01f, Cream),
            ], bottom: Ink);
        // Starts at 0.32, where the walls end, and covers their open top.
        mesh.Loft(At(0, 0.32f, 0), RoofEdge,
            [new(0, 0.04f, Team), new(0.07f, 0, Team), new(0.12f, 0, Cream), new(0.20f, 0.12f, Cream), new(0.20f, 0.20f, Cream)],
            bottom: Team, top: Team);

        mesh.Box(At(0, 0.56f, 0.12f), 0.20f, 0.14f, 0.30f, Ink);
        // The tilt points the axis forward. The glass ends at z = 0.12 + 0.36 = 0.48, and the
        // discs of Lens lie just in front of it.
        mesh.Turned(At(0, 0.80f, 0.12f, tilt: 90), 10,
            [
                new(-0.16f, 0.16f, Ink), new(-0.06f, 0.23f, Cream), new(0.30f, 0.25f, Cream), new(0.30f, 0.27f, Ink),
                new(0.42f, 0.27f, Ink), new(0.42f, 0.20f, Ink), new(0.36f, 0.17f, Glass),
            ], start: Ink, end: Glass);
        mesh.Box(At(-0.50f, 0.96f, -0.46f), 0.045f, 0.92f, 0.045f, Steel);
        return mesh.Build();
    }

    public static Mesh Gun()
    {
        var mesh = new MeshBuilder();
        // Beyond 1.45 the profile runs back to 1.36 inside the barrel and so forms a bore.
        // RobotModel puts the muzzle's node at 1.48, just ahead of it.
        mesh.Turned(At(0, 0, 0, tilt: 90), 10,
            [
                new(0, 0.19f, Ink), new(0.28f, 0.19f, Ink), new(0.34f, 0.115f, Steel), new(1.10f, 0.115f, Steel), new(1.12f, 0.16f, Ink),
                new(1.36f, 0.16f, Ink), new(1.36f, 0.165f, Amber), new(1.45f, 0.15f, Amber), new(1.45f, 0.10f, Ink),
                new(1.36f, 0.08f, Glass),
            ], end: Glass);
        return mesh.Build();
    }

    public static Mesh Pennant()
    {
        var mesh = new MeshBuilder();
        Vector3 top = new(0, 1.42f, -0.02f), bottom = new(0, 1.10f, -0.02f), tip = new(0, 1.26f, -0.54f);
        mesh.Face([top, bottom, tip], Team);
        // The same triangle in the opposite order, so that the pennant can be seen from both
        // sides.
        mesh.Face([top, tip, bottom], Team);
        return mesh.Build();
    }

    public static Mesh ClawBar()
    {
        var mesh = new MeshBuilder();
        mesh.Box(At(0, 0.36f, 1.84f), 0.90f, 0.16f, 0.16f, Steel);
        return mesh.Build();
    }

    public static Mesh Finger(int side)
    {
        var mesh = new MeshBuilder();
        mesh.Box(At(0, 0, 0.20f), 0.10f, 0.14f, 0.50f, Ink);
        // The tip is first moved forward, then bent at the knuckle at 0.44, towards the other
        // finger. It starts 0.03 behind the knuckle, so the bend shows no gap.
        mesh.Box(At(0, 0, 0.18f) * At(0, 0, 0.44f, turn: -38 * side), 0.10f, 0.14f, 0.42f, Amber);
        return mesh.Build();
    }

    /// <summary>The wood of a deck without a team.</summary>
    public static Mesh Planks()
    {
        var mesh = new MeshBuilder();
        for (int i = -2; i <= 2; i++)
        {
            // The seams get shorter towards the sides, as the nose narrows: 1.2 in the middle,
            // 1.03 and 0.86 further out. They all begin at −1.42, under the battery.
            float front = 1.2f - 0.17f * Math.Abs(i);
            mesh.Flat(At(0.3f * i, 1.21f, (front - 1.42f) / 2, tilt: 90), Outline.Rectangle(0.04f, front + 1.42f), DeckWood * 0.8f);
        }
        return mesh.Build();
    }

    /// <summary>The side's sign on the roof.</summary>
    public static Mesh RoofSign(RobotSign sign)
    {
        var mesh = new MeshBuilder();
        var size = Matrix4x4.CreateScale(sign == RobotSign.Bar ? 0.52f : 0.48f, 0.40f, 1);
        // Scaled while still flat, then laid face up 0.006 above the roof, whose top is at 0.32 +
        // 0.20 = 0.52.
        foreach (var outline in sign.Outlines()) mesh.Flat(size * At(0, 0.526f, -0.32f, tilt: 90), outline, Cream);
        return mesh.Build();
    }

    /// <summary>The glass in the roof camera; it shines by itself.</summary>
    public static Mesh Lens()
    {
        var mesh = new MeshBuilder();
        // The three discs lie 0.004 apart, so that each shows in front of the one before.
        mesh.Flat(At(0, 0.80f, 0.487f, turn: 180), Outline.Round(10, 0.165f), Of("#1B4A57"));
        mesh.Flat(At(0, 0.80f, 0.491f, turn: 180), Outline.Round(8, 0.10f), Of("#0C1A24"));
        mesh.Flat(At(-0.05f, 0.87f, 0.495f, turn: 180), Outline.Round(6, 0.036f), Of("#D9FFFA"));
        return mesh.Build();
    }
}
