using System.Numerics;

namespace Wheelhouse;

/// <summary>What tells the sides apart: a colour, the deck's colour and a sign that needs no colour.</summary>
public sealed class RobotPaint
{
    public static readonly RobotPaint Red = new(Palette.Red, Palette.Red * 0.86f, RobotSign.Triangle);
    public static readonly RobotPaint Blue = new(Palette.Blue, Palette.Blue * 0.86f, RobotSign.Bars);
    public static readonly RobotPaint Neutral = new(Palette.Teal, Palette.DeckWood, RobotSign.Bar);

    readonly Lazy<RobotShape> near;
    readonly Lazy<FarRobotShape> far;

    RobotPaint(Vector3 team, Vector3 deck, RobotSign sign)
    {
        (Team, Deck, Sign) = (team, deck, sign);
        near = new(() => new(this));
        far = new(() => new(this));
    }

    public Vector3 Team { get; }
    public Vector3 Deck { get; }
    public RobotSign Sign { get; }

    /// <summary>The robot's bodies in this paint, built when they are first seen.</summary>
    internal RobotShape Near => near.Value;

    internal FarRobotShape Far => far.Value;
}
