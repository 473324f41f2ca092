using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>What tells the sides apart: a colour, the deck's colour and a sign that needs no colour.</summary>
public sealed record RobotPaint(Vector3 TeamColor, Vector3 DeckColor, RobotSign Sign)
{
    public static readonly RobotPaint Red = new(Palette.Red, Palette.Red * 0.86f, RobotSign.Triangle);
    public static readonly RobotPaint Blue = new(Palette.Blue, Palette.Blue * 0.86f, RobotSign.Bars);
    public static readonly RobotPaint Neutral = new(Palette.Teal, Palette.DeckWood, RobotSign.Bar);

    /// <summary>Stand in unpainted parts for the colours of a side.</summary>
    internal static readonly Vector3 Team = new(1, 0, 1), Deck = new(0, 1, 0);

    /// <summary>Paints a part; a mark colours all of it and keeps only how bright it was.</summary>
    internal Mesh On(Mesh part, Color? mark) => part.Paint((color, _) =>
    {
        if (color == Team) color = TeamColor;
        else if (color == Deck) color = DeckColor;
        return mark is { } tone ? tone.Rgb * (0.5f + 0.75f * Vector3.Dot(color, new(0.30f, 0.59f, 0.11f))) : color;
    });
}
