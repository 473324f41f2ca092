using System.Globalization;
using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>
/// A scale of degrees that slides past its node's middle and fades towards the ends. The ticks hang on one side of the node,
/// and copies of its child "Number" stand beyond them.
/// </summary>
public sealed class MovingScale : Graphic
{
    public enum Sides { Left, Right, Bottom }

    const float Short = 15, Long = 24, Thickness = 2.6f;

    /// <summary>The part of the way to the scale's end from which ticks and numbers fade, and where the numbers are gone.</summary>
    const float Fading = 0.8f, NumbersGone = 0.87f;

    /// <summary>How quickly the scale glides to a new value. A robot tells its angles less often than pictures are drawn.</summary>
    const float GlideRate = 30;

    [At("Number")] readonly Node source = null!;
    readonly List<(int Degrees, CanvasGroup Look)> numbers = [];

    public MovingScale() => Hit = false;

    public Sides Foot { get; set; }
    public float UnitsPerDegree { get; set; } = 1;

    /// <summary>Degrees from one tick to the next, from one long one to the next, and from one number to the next.</summary>
    public int TickEvery { get; set; } = 5;
    public int LongEvery { get; set; } = 10;
    public int NumberEvery { get; set; } = 10;

    /// <summary>The most degrees to either side; at 180 the scale is a ring.</summary>
    public int Reach { get; set; } = 180;

    /// <summary>The degrees that it is to show in the middle.</summary>
    public float Value { get; set; }

    /// <summary>The degrees that stand in the middle now, on the way to <see cref="Value"/>.</summary>
    public float Shown { get; private set => Set(ref field, value); }

    Vector2 Along => Foot == Sides.Bottom ? Vector2.UnitX : Vector2.UnitY;
    float HalfLength => Vector2.Dot(Node.Size, Along) / 2;

    protected override void OnCreate()
    {
        for (int degrees = -Reach; degrees <= Reach; degrees += NumberEvery)
        {
            if (degrees == -180) continue;
            var number = source.Clone();
            number.Active = true;
            number.Get<Text>()!.Value = degrees.ToString(CultureInfo.InvariantCulture).Replace('-', '−');
            numbers.Add((degrees, number.Add<CanvasGroup>()));
        }
    }

    protected override void OnEnable() => Shown = Value;

    protected override void OnLateUpdate(float seconds)
    {
        Shown = Value - Turn(Value - Shown).Towards(0, GlideRate * seconds);
        foreach (var (degrees, look) in numbers)
        {
            float place = Place(degrees);
            look.Alpha = Opacity(place, NumbersGone);
            if (look.Alpha > 0) look.Node.Pos = source.Pos + Along * place;
        }
    }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        var outwards = Foot switch { Sides.Left => Vector2.UnitX, Sides.Right => -Vector2.UnitX, _ => Vector2.UnitY };
        var foot = corner + size / 2 - outwards * size / 2;
        for (int degrees = -Reach; degrees <= Reach; degrees += TickEvery)
        {
            float place = Place(degrees), opacity = Opacity(place, 1);
            if (opacity == 0 || degrees == -180) continue;
            var length = outwards * (degrees % LongEvery == 0 ? Long : Short);
            Vector2 middle = foot + Along * place + length / 2, tick = Vector2.Abs(length) + Along * Thickness;
            shape.Tick(middle, tick + new Vector2(2 * Edge), EdgeColor.Fade(opacity));
            shape.Tick(middle, tick, Color.Fade(opacity));
        }
    }

    /// <summary>An angle as the shorter way round, from -180 to 180 degrees.</summary>
    static float Turn(float degrees) => MathF.IEEERemainder(degrees, 360);

    float Place(int degrees) => Turn(degrees - Shown) * UnitsPerDegree;

    float Opacity(float place, float gone) => Math.Clamp((gone - Math.Abs(place) / HalfLength) / (gone - Fading), 0, 1);
}
