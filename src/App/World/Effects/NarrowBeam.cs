/*
 * Draws a wide violet line, a thin white core and four rings that run outwards, all fading as part
 * nears 1.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>The beam that carries a skill to one robot, along the node's forward axis.</summary>
public sealed class NarrowBeam() : TimedEffect(0.4f)
{
    internal static readonly Vector3 Violet = new(0.72f, 0.38f, 1);

    const float Reach = 10;

    protected override void Show(Sight sight, float part)
    {
        var effects = sight.Effects;
        float fade = 1 - part * part;
        Vector3 from = Node.WorldPosition, way = Node.Forward, to = from + way * Reach;
        effects.Line(from, to, 0.03f, 0.40f, Color.Light(Violet * 0.55f * fade), Color.Light(Violet * 0.10f * fade));
        effects.Line(from, to, 0.012f, 0.04f, Color.Light(new(fade)), 0);
        for (int i = 0; i < 4; i++)
        {
            // The first ring goes from 0.6 m to 6.6 m. The radius grows by 0.0185 a metre, half of
            // what the wide line gains, so the rings widen with the beam.
            float along = Reach * ((i + 1) * 0.06f + 0.6f * part), radius = 0.03f + 0.0185f * along;
            effects.Ring(from + way * along, Node.Right, Node.Up, radius * 0.8f, radius, 0, Color.Light(Violet * 0.6f * fade), 12);
        }
        effects.Glow(from, 0.12f, Violet * fade);
    }
}
