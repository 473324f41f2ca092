using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// The shade in corners and gaps: space is cut into cells, those that a body touches are full, and each corner of a mesh
/// gets darker the more full cells it sees around it. Inside, lengths count in cells.
/// </summary>
public sealed class Occlusion
{
    const float Darkest = 0.35f;

    static readonly Vector3[] directions = Sphere(40);

    readonly int left, bottom, back, width, height, depth;
    readonly bool[] full;

    Occlusion(Vector3 low, Vector3 high)
    {
        (left, bottom, back) = Cut(low);
        var (right, top, front) = Cut(high);
        (width, height, depth) = (right - left + 1, top - bottom + 1, front - back + 1);
        full = new bool[width * height * depth];
    }

    /// <summary>Shades bodies that stand together.</summary>
    /// <param name="cell">Edge of a cell.</param>
    /// <param name="reach">How far a corner looks.</param>
    /// <param name="strength">How dark full surroundings make it.</param>
    /// <param name="floor">Whether all is full below height 0.</param>
    public static Mesh[] Shade(ReadOnlySpan<(Mesh Mesh, Matrix4x4 Place)> bodies, float cell, float reach, float strength,
        bool floor = false)
    {
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        var corners = new Vector3[bodies.Length][];
        for (int i = 0; i < bodies.Length; i++)
        {
            var place = bodies[i].Place;
            corners[i] = Array.ConvertAll(bodies[i].Mesh.Positions, position => Vector3.Transform(position, place) / cell);
            foreach (var corner in corners[i])
            {
                low = Vector3.Min(low, corner);
                high = Vector3.Max(high, corner);
            }
        }
        var occlusion = new Occlusion(low, high);
        for (int i = 0; i < bodies.Length; i++) occlusion.Fill(corners[i], bodies[i].Mesh.Indices);

        var shaded = new Mesh[bodies.Length];
        for (int i = 0; i < bodies.Length; i++)
        {
            var (mesh, place) = bodies[i];
            var shade = new float[mesh.Positions.Length];
            for (int j = 0; j < shade.Length; j++)
            {
                float hidden = occlusion.Hidden(corners[i][j], Vector3.TransformNormal(mesh.Normals[j], place), reach / cell, floor);
                shade[j] = Math.Max(Darkest, 1 - strength * hidden);
            }
            shaded[i] = mesh with { Shade = shade };
        }
        return shaded;
    }

    // Both run a million steps once: too few calls for the JIT compiler to optimise them in time
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Fill(Vector3[] corners, int[] indices)
    {
        for (int i = 0; i < indices.Length; i += 3)
        {
            var a = corners[indices[i]];
            var (ab, ac) = (corners[indices[i + 1]] - a, corners[indices[i + 2]] - a);
            // Points half a cell apart miss no cell that matters
            int steps = (int)(Math.Max(ab.Length(), Math.Max(ac.Length(), (ac - ab).Length())) * 2) + 1;
            for (int u = 0; u <= steps; u++)
            {
                for (int v = 0; v <= steps - u; v++)
                {
                    if (Cell(a + ab * ((float)u / steps) + ac * ((float)v / steps)) is >= 0 and var at)
                        full[at] = true;
                }
            }
        }
    }

    /// <summary>How much of the half of space that a corner faces is hidden from it, 0 to 1; what is near counts more.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    float Hidden(Vector3 corner, Vector3 normal, float reach, bool floor)
    {
        float hidden = 0, all = 0;
        corner += normal;
        foreach (var direction in directions)
        {
            float facing = Vector3.Dot(direction, normal);
            if (facing < 0.05f) continue;
            all += facing;
            // The first cells belong to the corner's own body
            for (float way = 1.5f; way <= reach; way++)
            {
                var point = corner + direction * way;
                if (!(floor && point.Y < 0) && !(Cell(point) is >= 0 and var at && full[at])) continue;
                hidden += facing * (1 - 0.7f * way / reach);
                break;
            }
        }
        return hidden / all;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    int Cell(Vector3 point)
    {
        var (x, y, z) = Cut(point);
        x -= left;
        y -= bottom;
        z -= back;
        return (uint)x < width && (uint)y < height && (uint)z < depth ? (z * height + y) * width + x : -1;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static (int, int, int) Cut(Vector3 point) => ((int)MathF.Floor(point.X), (int)MathF.Floor(point.Y), (int)MathF.Floor(point.Z));

    /// <summary>Directions spread evenly, by the golden angle.</summary>
    static Vector3[] Sphere(int count)
    {
        var sphere = new Vector3[count];
        for (int i = 0; i < count; i++)
        {
            float y = 1 - (2 * i + 1f) / count;
            var (sin, cos) = MathF.SinCos(i * MathF.PI * (3 - MathF.Sqrt(5)));
            float across = MathF.Sqrt(1 - y * y);
            sphere[i] = new(cos * across, y, sin * across);
        }
        return sphere;
    }
}
