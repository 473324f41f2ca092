using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>The picture that a player has chosen, as large as its node; for nobody a grey person.</summary>
public sealed class PlayerPicture : Graphic
{
    public const int Count = 8;

    /// <summary>There are two of each head, told apart by what is behind them.</summary>
    static readonly Color[] behind =
    [
        .. new[] { "#E0A458", "#5BC0BE", "#C86B6B", "#8E9BE0", "#7FB069", "#D58BB5", "#5E8FB0", "#C9B458" }.Select(Color.Parse),
    ];

    static readonly Color skin = Color.Parse("#F2E3D5"), ink = Color.Parse("#24333D"), coat = Color.Parse("#1B2731");
    static readonly Color brown = Color.Parse("#3A2A22"), teal = Color.Parse("#14323A"), fair = Color.Parse("#8A5A2B");
    static readonly Color nobody = Color.Parse("#33434F"), shade = Color.Parse("#93A1AF");

    public PlayerPicture() => Hit = false;

    /// <summary>The number of the picture, from 0; -1 shows nobody.</summary>
    public int Avatar { get; set => Set(ref field, value); } = -1;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        var pen = new Pen(shape, corner + size / 2, Math.Min(size.X, size.Y) / 2);
        bool known = Avatar is >= 0 and < Count;
        pen.Disc(0, 0, 1, known ? behind[Avatar] : nobody);
        pen.Common((0, 0, 1), (0, -1.389f, 0.889f), known ? coat : shade);
        if (!known) pen.Disc(0, 0.15f, 0.4f, shade);
        else Head(pen, Avatar % 4);
    }

    static void Head(in Pen pen, int kind)
    {
        // Hair first, then the face that leaves some of it free
        var (hair, forehead, color) = kind switch
        {
            0 => ((0, 0.167f, 0.472f), (0, -0.469f, 0.796f), brown),
            1 => ((0, 0.100f, 0.500f), (0, -0.070f, 0.468f), ink),
            2 => ((0, 0.094f, 0.510f), (0, -9.764f, 10), teal),
            _ => ((0f, 0.100f, 0.490f), (-0.450f, -0.750f, 1.250f), fair),
        };
        if (kind == 1) pen.Disc(0, 0.667f, 0.167f, color);
        pen.Common(hair, (0, 10.05f, 10), color);
        pen.Common((0, 0.115f, 0.46f), forehead, skin);
        if (kind == 2) pen.Bar(-0.02f, 0.64f, 0.24f, 0.14f, color);
        pen.Disc(-0.167f, 0.055f, 0.062f, ink);
        pen.Disc(0.167f, 0.055f, 0.062f, ink);
        pen.Smile(0, 0.02f, 0.245f, 0.055f, ink);
    }

    /// <summary>Draws in parts of the picture's radius, counted from its middle.</summary>
    readonly struct Pen(Shape shape, Vector2 middle, float radius)
    {
        public void Disc(float x, float y, float r, Color color) => shape.Disc(At(x, y), r * radius, color);

        public void Common((float X, float Y, float R) one, (float X, float Y, float R) other, Color color) =>
            shape.Lens(At(one.X, one.Y), one.R * radius, At(other.X, other.Y), other.R * radius, color);

        public void Bar(float from, float to, float y, float width, Color color) =>
            shape.Line([At(from, y), At(to, y)], width * radius, color);

        public void Smile(float x, float y, float r, float width, Color color) =>
            shape.Arc(At(x, y), r * radius, width * radius, 136, 88, color);

        Vector2 At(float x, float y) => middle + new Vector2(x, y) * radius;
    }
}
