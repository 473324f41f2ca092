using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Frames, in the live picture, the rectangle that the robot's vision reports for debugging.</summary>
public sealed class ViewDrawRect : SceneSingleton<ViewDrawRect>
{
    [At("Rect")] readonly Image frame = null!;
    Vector2 center = new(0.5f), size = new(0.05f);

    protected override void OnStart() => this.Listen(ZylVisionDebugRect, (ZylVisionDebugRectParamValue rect) =>
    {
        (center, size) = (new(rect.X, rect.Y), new(rect.Width, rect.Height));
        frame.OutlineColor = new(Full(rect.R), Full(rect.G), Full(rect.B), Full(rect.A));
        Debuger.Log(FormattableString.Invariant($"Center : ({rect.X},{rect.Y})\tRect : ({rect.Width},{rect.Height})"));
    });

    protected override void OnLateUpdate(float seconds) =>
        (frame.Node.Pos, frame.Node.Size) = (center * Node.Size * new Vector2(1, -1), size * Node.Size);

    /// <summary>Any channel above 0 shows at full strength.</summary>
    static byte Full(byte channel) => channel == 0 ? byte.MinValue : byte.MaxValue;
}
