/*
 * Keeps the last reported rectangle as fractions of the picture and lays the outline out from them
 * in each late update, so it also follows a change of the picture's size. Only the colour is
 * applied as soon as a report comes.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Frames, in the live picture, the rectangle that the robot's vision reports for debugging.</summary>
public sealed class ViewDrawRect : SceneSingleton<ViewDrawRect>
{
    [At("Rect")] readonly Image mImage = null!;
    Vector2 mPos = new(0.5f), mSize = new(0.05f);

    Node mRect => mImage.Node;
    Color mColor { set => mImage.OutlineColor = value; }

    protected override void OnStart() => this.Listen(ZylVisionDebugRect, (ZylVisionDebugRectParamValue rect) =>
    {
        mPos = new(rect.X, rect.Y);
        mSize = new(rect.Width, rect.Height);
        mColor = new(Full(rect.R), Full(rect.G), Full(rect.B), Full(rect.A));
        Debuger.Log(FormattableString.Invariant($"Center : ({rect.X},{rect.Y})\tRect : ({rect.Width},{rect.Height})"));
    });

    protected override void OnLateUpdate(float seconds)
    {
        // The fractions count downward while the node's y grows upward, hence the flipped sign:
        // (0.5, 0.5) in a node of 1280 by 720 gives (640, -360).
        mRect.Pos = mPos * Node.Size * new Vector2(1, -1);
        mRect.Size = mSize * Node.Size;
    }

    /// <summary>Any channel above 0 shows at full strength.</summary>
    static byte Full(byte channel) => channel == 0 ? byte.MinValue : byte.MaxValue;
}
