/*
 * Builds the hall as a single mesh. Build lays floor and ceiling, raises four walls and then puts
 * the landmarks and lamps in place. Each helper draws round its own origin, as if on a wall that
 * looks along −z, and takes a matrix that carries the result into the hall; so a landmark needs
 * the same position and turn as its wall. Matrices apply from left to right: first the shift
 * within the landmark, then Out, then the place.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;
using static Wheelhouse.World.Palette;

namespace Wheelhouse.World;

/// <summary>The hall's walls, landmarks and lamps. Nothing here is lit: colours are as they look at evening.</summary>
static class HallShape
{
    /// <summary>
    /// Width and Length must stay whole numbers, since Build covers the floor with tiles of 1 by 1.
    /// At a width of 17 their centres run from -8 to 8.
    /// </summary>
    public const float Width = 17, Length = 23, Height = 9;

    /// <summary>
    /// Two rows of four. The height of 3 is repeated in Lamp, which takes Height - 3 as the length
    /// of the wire; change both together.
    /// </summary>
    public static readonly Vector3[] Lamps =
        [.. from x in new[] { -2.2f, 2.2f } from z in new[] { -4.5f, -1.5f, 1.5f, 4.5f } select new Vector3(x, 3, z)];

    /// <summary>The colour of the wires on which things hang from the ceiling.</summary>
    internal static readonly Vector3 Wire = Of("#2B3944");

    static readonly Vector3 ground = Of("#26343E"), foot = Of("#223039"), top = Of("#1B2730");
    static readonly Vector3 evening = Of("#2C4464"), warm = Of("#4A3A3C"), right = Of("#30454D"), left = Of("#3A4A44");

    public static Mesh Build()
    {
        var mesh = new MeshBuilder();
        for (int x = 0; x < Width; x++)
        {
            for (int z = 0; z < Length; z++)
                mesh.Flat(At(x + 0.5f - Width / 2, -0.01f, z + 0.5f - Length / 2, tilt: 90), Outline.Rectangle(1, 1), ground);
        }
        // The ceiling looks down. Its colour is the one in which the walls end at Height, so no
        // edge shows where they meet.
        mesh.Flat(At(0, Height, 0, tilt: -90), Outline.Rectangle(Width, Length), top * 0.8f);

        // Without a turn a wall looks along −z, which is inwards only at the +z end; the others
        // are turned to face the room. The side walls span Length instead of Width.
        Wall(mesh, At(0, 0, Length / 2), Width, evening);
        Wall(mesh, At(0, 0, -Length / 2, turn: 180), Width, warm);
        Wall(mesh, At(Width / 2, 0, 0, turn: 90), Length, right);
        Wall(mesh, At(-Width / 2, 0, 0, turn: -90), Length, left);

        Window(mesh, At(0, 2.5f, Length / 2));
        Gate(mesh, At(0, 0, -Length / 2, turn: 180));
        // The centres lie at -5.2, -2.6, 0, 2.6 and 5.2 along the wall, which leaves 1.0 between
        // panes 1.6 wide.
        for (int i = -2; i <= 2; i++) Pane(mesh, At(Width / 2, 2.5f, 2.6f * i, turn: 90));
        ShipsWheel(mesh, At(-Width / 2, 2.5f, 0, turn: -90));
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Banner(mesh, At(4.2f * side, 2.3f, Length / 2), Blue);
            Banner(mesh, At(4.2f * side, 2.3f, -Length / 2, turn: 180), Red);
        }
        foreach (var lamp in Lamps) Lamp(mesh, At(lamp));
        return mesh.Build();
    }

    /// <summary>A wall that looks along −z, in three bands that run into each other.</summary>
    static void Wall(MeshBuilder mesh, Matrix4x4 place, float width, Vector3 tint)
    {
        // Each entry is a height and the colour there, and a band fills the space between two
        // neighbours, so four entries give three bands. Heights must rise, and the last must be
        // Height for the wall to reach the ceiling.
        ReadOnlySpan<(float Height, Vector3 Color)> bands = [(0, foot), (1.1f, tint), (4.4f, top), (Height, top * 0.8f)];
        const int pieces = 8;
        for (int i = 1; i < bands.Length; i++)
        {
            for (int j = 0; j < pieces; j++)
            {
                var (below, above) = (bands[i - 1], bands[i]);
                // For a width of 17 the first piece runs from -8.5 to -6.375 and the last ends at
                // 8.5. Without the cast, j / pieces would be a whole-number division and give 0
                // for each piece.
                float from = width * ((float)j / pieces - 0.5f), to = from + width / pieces;
                Vector3 P(float x, float y) => Vector3.Transform(new(x, y, 0), place);
                // Corners and colours are matched by position: below, above, above, below. Reorder
                // both lists or neither.
                mesh.Face([P(from, below.Height), P(from, above.Height), P(to, above.Height), P(to, below.Height)],
                    [below.Color, above.Color, above.Color, below.Color]);
            }
        }
    }

    static void Window(MeshBuilder mesh, Matrix4x4 place)
    {
        mesh.Flat(Out(1) * place, Outline.Round(32, 1.45f), Of("#FFD68A"));
        // Each bar is as long as the circle is wide at its height: 2.9 in the middle, about 2.62
        // at ±0.62. A y beyond the radius of 1.45 would give the root of a negative number.
        foreach (float y in (ReadOnlySpan<float>)[-0.62f, 0, 0.62f])
            mesh.Flat(At(0, y, 0) * Out(2) * place, Outline.Rectangle(2 * MathF.Sqrt(1.45f * 1.45f - y * y), 0.09f), evening);
    }

    static void Gate(MeshBuilder mesh, Matrix4x4 place)
    {
        mesh.Flat(Out(1) * place, Outline.Mirrored(new(1.3f, 0), new(1.3f, 2.28f), new(0.9f, 2.93f), new(0, 3.2f)), Of("#FFC47A"));
        // Half the height lifts the post so that it runs from the floor to the tip at 3.2. The
        // crossbar below is twice the half width of 1.3.
        mesh.Flat(At(0, 1.6f, 0) * Out(2) * place, Outline.Rectangle(0.12f, 3.2f), warm);
        mesh.Flat(At(0, 1.73f, 0) * Out(2) * place, Outline.Rectangle(2.6f, 0.12f), warm);
    }

    static void Pane(MeshBuilder mesh, Matrix4x4 place)
    {
        mesh.Flat(Out(1) * place, Outline.Rectangle(1.6f, 2.0f), Of("#8FB7B4"));
        mesh.Flat(Out(2) * place, Outline.Rectangle(0.09f, 2.0f), right);
    }

    static void ShipsWheel(MeshBuilder mesh, Matrix4x4 place)
    {
        var teal = Teal * 0.8f;
        Ring(mesh, Out(1) * place, 1.15f, 1.42f, 32, teal);
        Ring(mesh, Out(1) * place, 0.20f, 0.42f, 16, teal);
        // A spoke is first moved up and then leaned round the hub; the other way round, all eight
        // would cross at one point. It reaches from 0.37, within the hub ring, to 1.75, beyond the
        // rim at 1.42.
        for (int i = 0; i < 8; i++)
            mesh.Flat(At(0, 1.06f, 0) * At(0, 0, 0, lean: 45 * i) * Out(1) * place, Outline.Rectangle(0.18f, 1.38f), teal);
    }

    static void Banner(MeshBuilder mesh, Matrix4x4 place, Vector3 team)
    {
        mesh.Flat(Out(1) * place, Outline.Rectangle(1.3f, 2.6f), team * 0.85f);
        // The sign follows from the colour: exactly Red gets a triangle, anything else two bars.
        if (team == Red)
        {
            mesh.Flat(Out(2) * place, [new(0.42f, -0.45f), new(0, 0.45f), new(-0.42f, -0.45f)], Cream * 0.9f);
        }
        else
        {
            foreach (float x in (ReadOnlySpan<float>)[-0.26f, 0.26f])
                mesh.Flat(At(x, 0, 0) * Out(2) * place, Outline.Rectangle(0.22f, 1.1f), Cream * 0.9f);
        }
    }

    static void Lamp(MeshBuilder mesh, Matrix4x4 place)
    {
        // The origin is the middle of the shade's lower edge; the shade narrows from 0.34 to 0.10
        // on its way up.
        mesh.Turned(place, 10, [new(0, 0.34f, Of("#3A4B55")), new(0.24f, 0.10f, Of("#3A4B55"))], end: Wire);
        mesh.Flat(At(0, 0.01f, 0, tilt: -90) * place, Outline.Round(10, 0.30f), Of("#FFE9BE"));
        // The strip is centred halfway between lamp and ceiling. It is flat, so a second one,
        // turned by 180, faces the other way.
        mesh.Flat(At(0, (Height - 3) / 2, 0) * place, Outline.Rectangle(0.03f, Height - 3), Wire);
        mesh.Flat(At(0, (Height - 3) / 2, 0, turn: 180) * place, Outline.Rectangle(0.03f, Height - 3), Wire);
    }

    static void Ring(MeshBuilder mesh, Matrix4x4 place, float inside, float outside, int sides, Vector3 color)
    {
        var (inner, outer) = (Outline.Round(sides, inside), Outline.Round(sides, outside));
        Vector3 P(Vector2 at) => Vector3.Transform(new(at, 0), place);
        for (int i = 0; i < sides; i++)
        {
            // The last side joins up with corner 0, which closes the ring.
            int next = (i + 1) % sides;
            mesh.Face([P(inner[i]), P(inner[next]), P(outer[next]), P(outer[i])], color);
        }
    }

    /// <summary>Layers on a wall, a finger's breadth apart.</summary>
    static Matrix4x4 Out(int layer) => At(0, 0, -0.02f * layer);
}
