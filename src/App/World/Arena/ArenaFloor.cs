/*
 * Builds the floor as a stack of thin flat meshes in arena coordinates and adds them to the
 * triangles it is given. Tiles and marks are drawn first and get their hue afterwards from their
 * z, while the dashed ring and the two end zones bring their own colours. Overlapping layers are
 * kept apart by height alone, from 0 for the tiles to 0.004 for the start signs, so a new layer
 * needs a free height wherever it covers another.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;
using static Wheelhouse.World.ArenaPlan;
using static Wheelhouse.World.Palette;

namespace Wheelhouse.World;

/// <summary>The arena's floor and what is painted on it.</summary>
static class ArenaFloor
{
    /// <summary>
    /// The hues at z −6, 0 and 6. Hue mixes outward from the middle one: z = −3 gives half middle
    /// and half red end.
    /// </summary>
    static readonly Vector3 redEnd = Of("#57456F"), middle = Of("#2E5F6E"), blueEnd = Of("#2B5596");

    /// <summary>The floor's hue tells where one is heading, even when one looks down.</summary>
    static Vector3 Hue(float z) => Vector3.Lerp(middle, z < 0 ? redEnd : blueEnd, Math.Abs(z) / (Length / 2));

    public static void Build(Triangles arena)
    {
        // Bright colours stay clear when they are lit a little only
        var light = WorldLight.Arena.Part(0.2f);
        arena.Add(Tiles(), Matrix4x4.Identity, light);
        arena.Add(Marks(0.40f, Crosses), Matrix4x4.Identity, light);
        arena.Add(Marks(0.34f, Chevrons), Matrix4x4.Identity, light);
        var mesh = new MeshBuilder();
        // Dash i runs from 45i to 45i + 36 degrees in four pieces of 9°, which leaves a gap of 9°
        // before the next dash.
        for (int i = 0; i < 8; i++)
        {
            for (int j = 0; j < 4; j++)
                Arc(mesh, 1.62f, 1.74f, 45 * i + 9 * j, 9, Cream * 0.86f);
        }
        foreach (int end in (ReadOnlySpan<int>)[-1, 1]) Zone(mesh, end, end < 0 ? Red : Blue);
        arena.Add(mesh.Build(), Matrix4x4.Identity, light);
    }

    static Mesh Tiles()
    {
        var mesh = new MeshBuilder();
        for (int x = 0; x < 2 * Width; x++)
        {
            for (int z = 0; z < 2 * Length; z++)
            {
                // In the tone, x / 2 and z / 2 drop their remainders, so two by two tiles share a
                // tone and the pattern shows squares of 1 m.
                mesh.Flat(Lying(x / 2f - Width / 2 + 0.25f, 0, z / 2f - Length / 2 + 0.25f), Outline.Rectangle(0.5f, 0.5f),
                    new((x / 2 + z / 2) % 2 == 0 ? 0.94f : 1.07f));
            }
        }
        return mesh.Build().Paint((tone, place) => tone * Hue(place.Z));
    }

    /// <summary>Marks in the floor's own hue, some way toward cream.</summary>
    static Mesh Marks(float bright, Action<MeshBuilder> draw)
    {
        var mesh = new MeshBuilder();
        draw(mesh);
        return mesh.Build().Paint((_, place) => Vector3.Lerp(Hue(place.Z), Cream, bright));
    }

    static void Crosses(MeshBuilder mesh)
    {
        for (int x = -3; x <= 3; x++)
        {
            for (int z = -4; z <= 4; z++)
            {
                // Keeps the crosses off the ring, which ends at 1.74 m: (1, 1) at 1.41 m is left
                // out, (2, 0) is drawn.
                if (x * x + z * z < 1.8f * 1.8f) continue;
                mesh.Flat(Lying(x, 0.002f, z), Outline.Rectangle(0.20f, 0.03f), default);
                mesh.Flat(Lying(x, 0.002f, z), Outline.Rectangle(0.03f, 0.20f), default);
            }
        }
    }

    /// <summary>Draws arrows on the floor, which point to the blue end on both sides.</summary>
    static void Chevrons(MeshBuilder mesh)
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (float z in (ReadOnlySpan<float>)[2.30f, 2.85f, 3.40f])
            {
                // The arms' offset and turn do not depend on the side; if they did, the arrows in
                // the red half would point back to red.
                foreach (int arm in (ReadOnlySpan<int>)[-1, 1])
                    mesh.Flat(Lying(2.5f * side + 0.17f * arm, 0.002f, z * side, 45 * arm), Outline.Rectangle(0.48f, 0.07f), default);
            }
        }
    }

    static void Zone(MeshBuilder mesh, int end, Vector3 team)
    {
        // The field covers 4.65 to 5.94 m from the middle, and the brighter line below adjoins it
        // from 4.55 to 4.65 m.
        for (int i = 0; i < 8; i++)
            mesh.Flat(Lying(0.985f * (i - 3.5f), 0.002f, 5.295f * end), Outline.Rectangle(0.985f, 1.29f), team * 0.5f);
        for (int i = 0; i < 8; i++) mesh.Flat(Lying(0.985f * (i - 3.5f), 0.003f, 4.60f * end), Outline.Rectangle(0.985f, 0.10f), team);
        var bright = Vector3.Lerp(team, Cream, 0.35f);
        for (int i = 0; i < 8; i++)
        {
            // The same x, z and turn as the first eight starts of each team in ArenaPlan.Starts;
            // change both together, or robots start beside their signs.
            var place = Lying(-3.15f + 0.9f * i, 0.004f, 5.3f * end, end < 0 ? 0 : 180);
            if (end < 0)
            {
                mesh.Flat(place, [new(0.16f, -0.15f), new(0, 0.15f), new(-0.16f, -0.15f)], bright);
            }
            else
            {
                foreach (float x in (ReadOnlySpan<float>)[-0.09f, 0.09f])
                    mesh.Flat(place, Outline.Moved(Outline.Rectangle(0.09f, 0.30f), x, 0), bright);
            }
        }
    }

    /// <summary>
    /// Draws one flat piece with straight edges, so a long arc must be made of short ones: 9° at
    /// 1.74 m strays about 5 mm from the circle. Angles run from +z toward +x.
    /// </summary>
    public static void Arc(MeshBuilder mesh, float inside, float outside, float from, float angle, Vector3 color, float height = 0.003f)
    {
        Vector3 At(float radius, float degrees)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            return new(radius * sin, height, radius * cos);
        }
        mesh.Face([At(inside, from), At(outside, from), At(outside, from + angle), At(inside, from + angle)], color);
    }

    /// <summary>Flat on the floor, looking up; its y axis runs forward.</summary>
    static Matrix4x4 Lying(float x, float height, float z, float turn = 0) => At(x, height, z, tilt: 90, turn: turn);
}
