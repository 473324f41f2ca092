using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>The meshes of a marker's board and of the posts that carry boards and targets.</summary>
public static class BoardShape
{
    public const float Depth = 0.03f;

    /// <summary>How much of the light falls on the face; the rest is plain colour, so that signs stay readable in the shade.</summary>
    internal const float FaceLight = 0.4f;

    static readonly Vector3 pen = Palette.Of("#16202A");

    internal static Mesh Frame { get; } = BuildFrame();

    /// <summary>Adds a board with its post, lit as in the arena, for pictures in which nothing moves.</summary>
    public static void Add(Triangles triangles, BoardSpot spot)
    {
        triangles.Add(BoardPost(spot.Height), At(spot.X, 0, spot.Z, turn: spot.Turn), WorldLight.Arena);
        var place = At(spot.X, spot.Height, spot.Z, turn: spot.Turn);
        triangles.Add(Frame, place, WorldLight.Arena);
        triangles.Add(Face(spot.Id), place, WorldLight.Arena.Part(FaceLight));
    }

    internal static Mesh BoardPost(float centerHeight) => Post(0.13f, 0.05f, centerHeight - ArenaPlan.BoardSize / 2);

    /// <param name="behind">How far the post stands behind the middle of its foot.</param>
    internal static Mesh Post(float footRadius, float footHeight, float height, float behind = 0)
    {
        var ink = Palette.Ink;
        var mesh = new MeshBuilder();
        mesh.Turned(Matrix4x4.Identity, 8, [new(0, footRadius, ink), new(0.03f, footRadius, ink), new(footHeight, 0.03f, ink)]);
        mesh.Box(At(0, (footHeight + height) / 2, behind), 0.04f, height - footHeight, 0.04f, ink);
        return mesh.Build();
    }

    /// <summary>The sign on its cream ground, on both sides.</summary>
    internal static Mesh Face(int id)
    {
        var face = new MeshBuilder();
        foreach (int side in (ReadOnlySpan<int>)[0, 180])
        {
            face.Flat(At(0, 0, -0.017f) * At(0, 0, 0, turn: side), Outline.Rectangle(0.30f, 0.30f, 0.03f), Palette.Cream);
            if (MarkerIds.Sign(id) is { } sign) Write(face, sign, 0.20f, 0.036f, At(0, 0, -0.019f) * At(0, 0, 0, turn: side));
        }
        return face.Build();
    }

    /// <summary>Draws a character round the middle of its place, in lines of a width.</summary>
    internal static void Write(MeshBuilder mesh, char sign, float height, float width, in Matrix4x4 place)
    {
        foreach (var (from, to) in Strokes.Of(sign))
            Stroke(mesh, from * height / Strokes.Height, to * height / Strokes.Height, width / 2, place);
    }

    static Mesh BuildFrame()
    {
        var frame = new MeshBuilder();
        frame.Box(Matrix4x4.Identity, ArenaPlan.BoardSize, ArenaPlan.BoardSize, Depth, Palette.Teal);
        return frame.Build();
    }

    /// <summary>A line with round ends.</summary>
    static void Stroke(MeshBuilder mesh, Vector2 from, Vector2 to, float width, in Matrix4x4 place)
    {
        Vector2 way = to - from, middle = (from + to) / 2;
        float corner = width * 0.72f, end = way.Length() / 2, angle = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        var outline = Outline.Mirrored(
            new(end, -width), new(end + corner, -corner), new(end + width, 0), new(end + corner, corner), new(end, width));
        mesh.Flat(At(middle.X, middle.Y, 0, lean: angle) * place, outline, pen);
    }
}
