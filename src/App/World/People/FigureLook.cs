/*
 * Holds the colours and hair choice that FigureModel hands to its shape; the properties can't be
 * set after creation, so figures can share the two ready looks.
 */
using System.Numerics;

namespace Wheelhouse.World;

/// <summary>The colours and the hair of a figure.</summary>
public sealed record FigureLook(Vector3 Jumper, Vector3 Trousers, Vector3 Skin, Vector3 Hair, bool HasBun)
{
    public static FigureLook Amber { get; } =
        new(Palette.Of("#F2A238"), Palette.Of("#3D5A74"), Palette.Of("#EDBE9C"), Palette.Of("#4A3122"), HasBun: false);

    public static FigureLook Teal { get; } =
        new(Palette.Of("#33B39A"), Palette.Of("#574C6B"), Palette.Of("#B67C50"), Palette.Of("#22201F"), HasBun: true);
}
