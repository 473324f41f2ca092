using System.Numerics;
using Engine;
using static Engine.Pose;
using static Wheelhouse.World.ArenaPlan;
using static Wheelhouse.World.Palette;

namespace Wheelhouse.World;

/// <summary>What stands in the arena and never moves.</summary>
static class ArenaThings
{
    static readonly Vector3 bright = Plywood * 1.06f, pen = Of("#16202A");

    // Handles lie in the shaded half of a block and are not shaded themselves
    static readonly Vector3 slot = PlywoodEdge * 1.34f;

    public static void Build(Triangles arena)
    {
        MeshBuilder walls = new(), ribs = new();
        for (int i = 0; i < Length; i++)
        {
            float z = i - Length / 2 + 0.5f;
            var cap = i < 3 ? Red : i >= Length - 3 ? Blue : i % 2 == 0 ? Cream : Ink;
            Wall(walls, ribs, At(-4.05f, 0, z, turn: 90), cap);
            Wall(walls, ribs, At(4.05f, 0, z, turn: -90), cap);
        }
        for (int i = 0; i < Width; i++)
        {
            float x = i - Width / 2 + 0.5f;
            Wall(walls, ribs, At(x, 0, -6.05f), Red);
            Wall(walls, ribs, At(x, 0, 6.05f, turn: 180), Blue);
        }
        Add(arena, walls, Matrix4x4.Identity, WallHeight);
        arena.Add(ribs.Build(), Matrix4x4.Identity, WorldLight.Arena);
        foreach (var cover in Covers)
        {
            var block = new MeshBuilder();
            Block(block, cover, !cover.Low ? Ink : cover.Z < 0 ? Red : Blue);
            Add(arena, block, At(cover.X, 0, cover.Z, turn: cover.Turn), cover.Height);
        }
        arena.Add(Platform(), Matrix4x4.Identity, WorldLight.Arena);
        foreach (var target in Targets)
            arena.Add(Foot(0.15f, 0.06f, target.Height, behind: TargetDepth),
                At(target.X, 0, target.Z, turn: target.Turn), WorldLight.Arena);
        foreach (var marker in Markers)
        {
            var place = At(marker.X, 0, marker.Z, turn: marker.Turn);
            arena.Add(Foot(0.13f, 0.05f, marker.Height - BoardSize / 2), place, WorldLight.Arena);
            Board(arena, marker.Name[0], At(0, marker.Height, 0) * place);
        }
    }

    /// <summary>Walls and cover are darker near the floor.</summary>
    static void Add(Triangles arena, MeshBuilder mesh, in Matrix4x4 place, float height) =>
        arena.Add(mesh.Build().Paint((color, at) => color * (0.6f + 0.4f * Math.Min(1, at.Y / height))), place, WorldLight.Arena);

    /// <summary>One metre of wall with its inner side in front.</summary>
    static void Wall(MeshBuilder walls, MeshBuilder ribs, in Matrix4x4 place, Vector3 cap)
    {
        walls.Box(At(0, WallHeight / 2, 0) * place, 1, WallHeight, 0.10f, Plywood);
        walls.Box(At(0, WallHeight + 0.025f, 0) * place, 1, 0.05f, 0.14f, cap);
        ribs.Box(At(0.5f, WallHeight / 2, 0.06f) * place, 0.05f, WallHeight, 0.06f, PlywoodEdge);
    }

    static void Block(MeshBuilder mesh, Cover cover, Vector3 band)
    {
        float height = cover.Height;
        mesh.Loft(Matrix4x4.Identity, Outline.Rectangle(cover.Width, cover.Depth),
            [
                new(0, 0, PlywoodEdge), new(0.05f, 0, PlywoodEdge), new(height - 0.09f, 0, Plywood),
                new(height - 0.075f, -0.014f, band * 0.7f), new(height - 0.02f, -0.014f, band), new(height, 0.012f, band),
            ], top: bright);
        foreach (int side in (ReadOnlySpan<int>)[0, 180])
            mesh.Flat(At(0, height * 0.36f, -cover.Depth / 2 - 0.002f) * At(0, 0, 0, turn: side),
                Outline.Rectangle(0.6f * cover.Width, 0.03f), slot);
    }

    static Mesh Platform()
    {
        var mesh = new MeshBuilder();
        mesh.Box(At(0, PlatformHeight / 2, 0), PlatformWidth, PlatformHeight, PlatformLength, Plywood, top: bright);
        const float top = PlatformHeight + 0.003f;
        for (int i = 0; i < 24; i++) ArenaFloor.Arc(mesh, 0.36f, 0.44f, 15 * i, 15, Ink, top);
        for (int i = 0; i < 8; i++)
            mesh.Flat(At(0, 0, 0.325f, tilt: 90) * At(0, top, 0, turn: 45 * i), Outline.Rectangle(0.05f, 0.41f), Ink);

        float slope = float.RadiansToDegrees(MathF.Atan2(PlatformHeight, RampLength));
        foreach (int end in (ReadOnlySpan<int>)[-1, 1])
        {
            var place = At(0, 0, 0, turn: end < 0 ? 180 : 0);
            const float x = RampWidth / 2, near = PlatformLength / 2, far = near + RampLength;
            Vector3 P(float x, float y, float z) => Vector3.Transform(new(x, y, z), place);
            mesh.Face([P(-x, PlatformHeight, near), P(-x, 0, far), P(x, 0, far), P(x, PlatformHeight, near)], Plywood);
            mesh.Face([P(x, 0, near), P(x, PlatformHeight, near), P(x, 0, far)], Plywood);
            mesh.Face([P(-x, 0, near), P(-x, 0, far), P(-x, PlatformHeight, near)], Plywood);
            foreach (float down in (ReadOnlySpan<float>)[0.245f, 0.545f, 0.845f])
                mesh.Flat(At(0, 0.003f, 0, tilt: 90) * At(0, PlatformHeight * (1 - down), near + RampLength * down, tilt: slope) * place,
                    Outline.Rectangle(0.90f, 0.09f), end < 0 ? Red : Blue);
        }
        return mesh.Build();
    }

    static Mesh Foot(float radius, float height, float post, float behind = 0)
    {
        var mesh = new MeshBuilder();
        mesh.Turned(Matrix4x4.Identity, 8, [new(0, radius, Ink), new(0.03f, radius, Ink), new(height, 0.03f, Ink)]);
        mesh.Box(At(0, (height + post) / 2, behind), 0.04f, post - height, 0.04f, Ink);
        return mesh.Build();
    }

    static void Board(Triangles arena, char sign, in Matrix4x4 place)
    {
        var board = new MeshBuilder();
        board.Box(Matrix4x4.Identity, BoardSize, BoardSize, 0.03f, Teal);
        arena.Add(board.Build(), place, WorldLight.Arena);
        var face = new MeshBuilder();
        foreach (int side in (ReadOnlySpan<int>)[0, 180])
        {
            face.Flat(At(0, 0, -0.017f) * At(0, 0, 0, turn: side), Outline.Rectangle(0.30f, 0.30f, 0.03f), Cream);
            foreach (var (from, to) in Strokes.Of(sign))
                Stroke(face, from * 0.20f / 6, to * 0.20f / 6, At(0, 0, -0.019f) * At(0, 0, 0, turn: side));
        }
        arena.Add(face.Build(), place, WorldLight.Arena.Part(0.4f));
    }

    /// <summary>A line with round ends.</summary>
    static void Stroke(MeshBuilder mesh, Vector2 from, Vector2 to, Matrix4x4 place)
    {
        const float width = 0.018f, corner = 0.013f;
        Vector2 way = to - from, middle = (from + to) / 2;
        float end = way.Length() / 2, angle = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        var outline = Outline.Mirrored(
            new(end, -width), new(end + corner, -corner), new(end + width, 0), new(end + corner, corner), new(end, width));
        mesh.Flat(At(middle.X, middle.Y, 0, lean: angle) * place, outline, pen);
    }
}
