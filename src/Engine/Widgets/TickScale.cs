using System.Numerics;

namespace Engine;

/// <summary>How far something is, on a row of fine ticks, each tenth of them longer.</summary>
public sealed class TickScale : Graphic
{
    const float Thickness = 2.5f, ShortTick = 0.6f;

    public TickScale() => Hit = false;

    /// <summary>The part of the scale that is filled, from 0 to 1.</summary>
    public float Value { get; set => Set(ref field, Math.Clamp(value, 0, 1)); }

    /// <summary>The colour of the ticks that are still to come.</summary>
    public Color Rest { get; set => Set(ref field, value); }

    /// <summary>The way from one tick to the next, roughly: the first and the last stand at the ends.</summary>
    public float Spacing { get; set => Set(ref field, value); } = 14.8f;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        float last = Math.Max(1, MathF.Round(size.X / Spacing));
        for (int i = 0; i <= last; i++)
        {
            var tick = new Vector2(Thickness, i % 10 == 0 ? size.Y : size.Y * ShortTick);
            var place = corner + new Vector2(size.X * i / last - Thickness / 2, size.Y - tick.Y);
            shape.Box(place, tick, 0, new(i <= Value * last ? Color : Rest));
        }
    }
}
