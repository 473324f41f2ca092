/*
 * Builds the meshes of the walls, the cover and the platform with its ramps, and the posts of the
 * targets, from the measures in ArenaPlan, which its Solids use too, so that what is seen matches
 * what is touched. Build makes each piece and adds it to the triangles it is given. Walls and
 * cover go through Add, which darkens them toward the floor; ribs, platform and posts are added
 * directly and keep their plain colours.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;
using static Wheelhouse.World.ArenaPlan;
using static Wheelhouse.World.Palette;

namespace Wheelhouse.World;

/// <summary>What stands in the arena and never moves.</summary>
static class ArenaThings
{
    const float PlankWidth = 0.1f;

    static readonly Vector3 bright = Plywood * 1.06f;

    // Handles lie in the shaded half of a block and are not shaded themselves
    static readonly Vector3 slot = PlywoodEdge * 1.34f;

    public static void Build(Triangles arena)
    {
        MeshBuilder walls = new(), ribs = new();
        for (int i = 0; i < Length; i++)
        {
            float z = i - Length / 2 + 0.5f;
            // Three red caps, then ink and cream in turn, then three blue ones: i = 3 is ink and i
            // = 8 is cream.
            var cap = i < 3 ? Red
                : i >= Length - 3 ? Blue
                : i % 2 == 0 ? Cream
                : Ink;
            // The walls' centres lie 0.05 m outside the arena, half their thickness, so that their
            // inner faces are exactly at ±4. The turns bring each front inward.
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
            if (cover.Low) Bar(block, cover);
            else Block(block, cover);
            // Covers are built round the origin and standing on y = 0, because Add shades by the
            // mesh's own height before it applies the place.
            Add(arena, block, At(cover.X, 0, cover.Z, turn: cover.Turn), cover.Height);
        }
        arena.Add(Platform(), Matrix4x4.Identity, WorldLight.Arena);
        foreach (var target in Targets)
        {
            // Only the post: it reaches the height of the disc's centre and stands behind it by
            // TargetDepth, as its solid in ArenaPlan does.
            arena.Add(BoardShape.Post(0.15f, 0.06f, target.Height, behind: TargetDepth),
                At(target.X, 0, target.Z, turn: target.Turn), WorldLight.Arena);
        }
    }

    /// <summary>Walls and cover are darker near the floor.</summary>
    static void Add(Triangles arena, MeshBuilder mesh, in Matrix4x4 place, float height) =>
        arena.Add(mesh.Build().Paint((color, at) => color * (0.6f + 0.4f * Math.Min(1, at.Y / height))), place, WorldLight.Arena);

    /// <summary>One metre of wall with its inner side in front.</summary>
    static void Wall(MeshBuilder walls, MeshBuilder ribs, in Matrix4x4 place, Vector3 cap)
    {
        // Planks look along −z but the wall's front is +z, hence the half turn, which comes before
        // the wall's own place.
        Planks(walls, At(0, 0, 0.05f, turn: 180) * place, 1, 0, WallHeight);
        walls.Box(At(0, WallHeight / 2, 0) * place, 1, WallHeight, 0.10f, Plywood);
        walls.Box(At(0, WallHeight + 0.025f, 0) * place, 1, 0.05f, 0.14f, cap);
        ribs.Box(At(0.5f, WallHeight / 2, 0.06f) * place, 0.05f, WallHeight, 0.06f, PlywoodEdge);
    }

    /// <summary>
    /// Upright planks on a side that looks along −z, so that one sees the robot move close to it. Each darkens toward one edge:
    /// thin seams would flicker from afar.
    /// </summary>
    static void Planks(MeshBuilder mesh, Matrix4x4 side, float width, float bottom, float top)
    {
        ReadOnlySpan<float> tones = [1.06f, 1f, 1.04f, 0.98f, 1.08f];
        // Planks stretch or shrink to fill the width: 0.36 m gives 4 planks of 0.09 m. Less than
        // 0.05 m gives none.
        int count = (int)MathF.Round(width / PlankWidth);
        for (int i = 0; i < count; i++)
        {
            float left = width * i / count - width / 2, right = left + width / count;
            Vector3 light = Plywood * tones[i % tones.Length], dark = light * 0.8f;
            mesh.Face([Corner(left, bottom), Corner(left, top), Corner(right, top), Corner(right, bottom)], [dark, dark, light, light]);
        }

        // Lifts the planks 1.5 mm off the body behind them, so that the two surfaces do not
        // coincide and flicker.
        Vector3 Corner(float x, float y) => Vector3.Transform(new(x, y, -0.0015f), side);
    }

    /// <summary>Low enough to shoot over: in its side's colour, and drawn in at the top, so that nothing sticks out into a shot.</summary>
    static void Bar(MeshBuilder mesh, Cover cover)
    {
        var band = cover.Z < 0 ? Red : Blue;
        // The second value of a ring draws it inward. The rings must rise in order, so a bar has
        // to be higher than 0.075 m.
        mesh.Loft(Matrix4x4.Identity, Outline.Rectangle(cover.Width, cover.Depth),
            [new(0, 0, PlywoodEdge), new(0.025f, 0, PlywoodEdge), new(0.075f, 0, band), new(cover.Height, 0.03f, band)], top: bright);
    }

    static void Block(MeshBuilder mesh, Cover cover)
    {
        float height = cover.Height;
        for (int side = 0; side < 4; side++)
        {
            // Each side is pushed out from the centre and then turned about it, so width and depth
            // swap on odd sides. A block of 1.30 by 0.36 m gets 13 planks 0.18 m from its centre,
            // then 4 planks 0.65 m from it.
            var (width, depth) = side % 2 == 0 ? (cover.Width, cover.Depth) : (cover.Depth, cover.Width);
            Planks(mesh, At(0, 0, -depth / 2) * At(0, 0, 0, turn: 90 * side), width, 0.05f, height - 0.09f);
        }
        // The planks above end where the dark lid begins. Its rim stands out by 0.014 m: on a
        // block 0.44 m high, from 0.365 to 0.42 m.
        mesh.Loft(Matrix4x4.Identity, Outline.Rectangle(cover.Width, cover.Depth),
            [
                new(0, 0, PlywoodEdge), new(0.05f, 0, PlywoodEdge), new(height - 0.09f, 0, Plywood),
                new(height - 0.075f, -0.014f, Ink * 0.7f), new(height - 0.02f, -0.014f, Ink), new(height, 0.012f, Ink),
            ], top: bright);
        foreach (int side in (ReadOnlySpan<int>)[0, 180])
        {
            // At 0.36 of the height, Add multiplies colours by 0.6 + 0.4 * 0.36 = 0.744, which the
            // factor 1.34 in slot cancels. Change the height, the shading and that factor
            // together. The 3 mm keep the handle in front of the planks.
            mesh.Flat(At(0, height * 0.36f, -cover.Depth / 2 - 0.003f) * At(0, 0, 0, turn: side),
                Outline.Rectangle(0.6f * cover.Width, 0.03f), slot);
        }
    }

    static Mesh Platform()
    {
        var mesh = new MeshBuilder();
        mesh.Box(At(0, PlatformHeight / 2, 0), PlatformWidth, PlatformHeight, PlatformLength, Plywood, top: bright);
        const float top = PlatformHeight + 0.003f;
        for (int i = 0; i < 24; i++) ArenaFloor.Arc(mesh, 0.36f, 0.44f, 15 * i, 15, PlywoodEdge, top);
        // Each stroke is laid down 0.325 m ahead of the centre and then turned about it, so it
        // runs from 0.12 to 0.53 m and crosses the ring.
        for (int i = 0; i < 8; i++)
            mesh.Flat(At(0, 0, 0.325f, tilt: 90) * At(0, top, 0, turn: 45 * i), Outline.Rectangle(0.05f, 0.41f), PlywoodEdge);

        float slope = float.RadiansToDegrees(MathF.Atan2(PlatformHeight, RampLength));
        foreach (int end in (ReadOnlySpan<int>)[-1, 1])
        {
            // Both ramps are described toward +z, and the red one is turned round by this place.
            var place = At(0, 0, 0, turn: end < 0 ? 180 : 0);
            const float x = RampWidth / 2, near = PlatformLength / 2, far = near + RampLength;
            Vector3 P(float x, float y, float z) => Vector3.Transform(new(x, y, z), place);
            // The slope and two side triangles are enough: the back rests against the platform and
            // the underside on the floor.
            mesh.Face([P(-x, PlatformHeight, near), P(-x, 0, far), P(x, 0, far), P(x, PlatformHeight, near)], Plywood);
            mesh.Face([P(x, 0, near), P(x, PlatformHeight, near), P(x, 0, far)], Plywood);
            mesh.Face([P(-x, 0, near), P(-x, 0, far), P(-x, PlatformHeight, near)], Plywood);
            foreach (float down in (ReadOnlySpan<float>)[0.245f, 0.545f, 0.845f])
            {
                // The 3 mm lift comes before the tilt, so it stands square to the slope. A stripe
                // at 0.545 of the way down has its centre at height 0.073 and z 1.09.
                mesh.Flat(At(0, 0.003f, 0, tilt: 90) * At(0, PlatformHeight * (1 - down), near + RampLength * down, tilt: slope) * place,
                    Outline.Rectangle(0.90f, 0.09f), end < 0 ? Red : Blue);
            }
        }
        return mesh.Build();
    }
}
