/*
 * Draws a bead from its node's movement, which other code brings about. OnLateUpdate takes the
 * direction from the last two places, and Show lays the tail against it.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>A flying bead with its tail.</summary>
public sealed class Bead : Component, IVisible
{
    const float Tail = 0.34f;

    public static readonly Vector3 Red = new(1, 0.5f, 0.3f), Blue = new(0.35f, 0.7f, 1);

    Vector3 start, last, way;

    public Vector3 Tint { get; set; } = Red;

    protected override void OnEnable() => start = last = Node.WorldPosition;

    protected override void OnLateUpdate(float seconds)
    {
        var here = Node.WorldPosition;
        // A bead that hasn't moved keeps its direction; normalizing a zero vector would give NaN.
        if (here != last) way = Vector3.Normalize(here - last);
        last = here;
    }

    public void Show(Sight sight)
    {
        var effects = sight.Effects;
        var here = Node.WorldPosition;
        float distance = Vector3.Distance(here, effects.Eye), flown = Vector3.Distance(here, start);
        // A bead near the eye would fill the picture
        float radius = Math.Clamp(0.016f * distance, 0.007f, 0.016f);
        // The tail is no longer than the distance from the start: after 0.1 m it measures 0.1, not
        // 0.34, and so doesn't stick out behind the muzzle.
        if (flown > 0.01f)
            effects.Line(here, here - way * Math.Min(Tail, flown), 0.022f, 0.002f, Color.Light(Tint * 0.5f * effects.Fade(distance)), 0);
        effects.Disc(here, effects.Right * radius, effects.Up * radius,
            Color.Light(Vector3.Lerp(Tint, Vector3.One, 0.75f), 1), Color.Light(Vector3.Lerp(Tint, Vector3.One, 0.2f), 1), 10);
        effects.Glow(here, radius * 3, Tint * 0.4f, 8);
    }
}
