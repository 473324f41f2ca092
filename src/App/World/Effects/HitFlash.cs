using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>What a bead does where it hits, as soon as its node is shown. Sparks fly back along the node's forward axis.</summary>
public sealed class HitFlash() : TimedEffect(0.18f)
{
    static readonly Vector3 color = new(1, 0.75f, 0.4f);

    protected override void OnEnable() => Play();

    protected override void Show(Sight sight, float part)
    {
        var effects = sight.Effects;
        var center = Node.WorldPosition;
        // On one's own robot it would fill the picture
        float size = Math.Min(1, Vector3.Distance(effects.Eye, center));
        effects.Glow(center, 0.17f * size, color * (1 - part));
        effects.Glow(center, 0.055f * size, Vector3.Lerp(color, Vector3.One, 0.6f) * (1 - part));
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9 + Sparks.Noise(i));
            var way = Vector3.Normalize((Node.Right * cos + Node.Up * sin) * (0.5f + Sparks.Noise(i + 9)) - Node.Forward * 0.7f);
            float length = 0.05f + 0.10f * Sparks.Noise(i + 18);
            effects.Spark(center + way * part * 0.08f, way * length, 0.012f, color * (1 - part));
        }
        float growth = (1 + 0.6f * part) * size;
        effects.Ring(center, effects.Right, effects.Up, 0.125f * growth, 0.15f * growth, 0, Color.Light(color * 0.7f * (1 - part)));
    }
}
