using System.Numerics;
using Engine;

namespace Wheelhouse;

/// <summary>What tells the sides apart: a colour, the deck's colour and a sign that needs no colour.</summary>
public sealed record RobotPaint(Vector3 Team, Vector3 Deck, RobotSign Sign)
{
    public static readonly RobotPaint Red = new(Palette.Red, Palette.Red * 0.86f, RobotSign.Triangle);
    public static readonly RobotPaint Blue = new(Palette.Blue, Palette.Blue * 0.86f, RobotSign.Bars);
    public static readonly RobotPaint Neutral = new(Palette.Teal, Palette.DeckWood, RobotSign.Bar);
}

/// <summary>Red wears a triangle, blue two upright bars, a robot without a team one flat bar.</summary>
public enum RobotSign { Triangle, Bars, Bar }

/// <summary>The outlines that make up a sign.</summary>
public static class RobotSigns
{
    static readonly Vector2[][][] outlines =
    [
        [[new(0.5f, -0.5f), new(0, 0.5f), new(-0.5f, -0.5f)]],
        [Outline.Moved(Outline.Rectangle(0.36f, 1), -0.32f, 0), Outline.Moved(Outline.Rectangle(0.36f, 1), 0.32f, 0)],
        [Outline.Rectangle(1, 0.35f)],
    ];

    /// <summary>In a square of 1, to be scaled.</summary>
    public static Vector2[][] Outlines(this RobotSign sign) => outlines[(int)sign];
}
