/*
 * Holds the colours shared by robot, lights and figures, parsed once from hex text into vectors
 * that can be scaled and blended.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>The colours of the robot and its arena.</summary>
public static class Palette
{
    public static readonly Vector3 Cream = Of("#F4EAD9"), Ink = Of("#27323C"), Glass = Of("#141C24"), Rubber = Of("#323D47");
    public static readonly Vector3 Plywood = Of("#DDAA6C"), PlywoodEdge = Of("#9C6C3E"), DeckWood = Of("#D8A361"), Steel = Of("#93A0A8");
    public static readonly Vector3 Red = Of("#F2503C"), Blue = Of("#2C86F2"), Teal = Of("#19C8B9"), Amber = Of("#F5B83D");

    /// <summary>
    /// Only red, green and blue survive; a vector has no opacity.
    /// </summary>
    public static Vector3 Of(string text) => Color.Parse(text).Rgb;
}
