/*
 * Shades the floor round standing solids with two layers for each: an outline cast away from the
 * light, and a soft patch where the solid meets the floor. Build skips walls and ramps and gathers
 * both layers in one Effects, whose triangles it returns.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;
using static Wheelhouse.World.ArenaPlan;

namespace Wheelhouse.World;

/// <summary>The shade of standing things on the floor.</summary>
static class ArenaShadows
{
    /// <summary>
    /// Above the highest floor paint, which lies at 0.004.
    /// </summary>
    const float Floor = 0.005f;

    static readonly uint contact = Color.Light(default, 0.42f), cast = Color.Light(default, 0.30f);

    public static Triangles Build(IEnumerable<Solid> solids)
    {
        var effects = new Effects();
        foreach (var solid in solids)
        {
            bool wall = Math.Abs(solid.Center.X) > Width / 2 || Math.Abs(solid.Center.Z) > Length / 2;
            // Walls are known by their centres, which lie beyond ±4 or ±6. Cast takes a solid to
            // be equally high throughout, which a ramp is not.
            if (wall || solid.Shape == SolidShape.Ramp) continue;
            Cast(effects, solid);
            var place = At(solid.Center.X, Floor, solid.Center.Z, turn: solid.Turn);
            if (solid.Shape == SolidShape.Post) effects.Soft(place, 0.14f, 0.14f, 0.16f, contact);
            else effects.Soft(place, solid.Size.X, solid.Size.Z, 0.20f, contact);
        }
        return effects.Triangles;
    }

    /// <summary>The footprint and the same one moved away from the light by the height, wrapped in one outline.</summary>
    static void Cast(Effects effects, Solid solid)
    {
        var light = WorldLight.Arena.Direction;
        // The light's direction must have a Y other than 0. With (1, 2, 0) and a height of 0.44,
        // the shade shifts by −0.22 in x.
        var away = new Vector2(-light.X, -light.Z) / light.Y * solid.Size.Y;
        var place = At(solid.Center.X, 0, solid.Center.Z, turn: solid.Turn);
        var footprint = Outline.Rectangle(solid.Size.X, solid.Size.Z).Select(corner =>
        {
            var at = Vector3.Transform(new(corner.X, 0, corner.Y), place);
            return new Vector2(at.X, at.Z);
        }).ToArray();
        effects.Flat(At(0, Floor, 0, tilt: 90), Outline.Hull([.. footprint, .. footprint.Select(corner => corner + away)]), cast);
    }
}
