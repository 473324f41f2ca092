using System.Numerics;
using Engine;

namespace Wheelhouse.Tools;

/// <summary>One line of the oscilloscope: new values come in at the right, counted from the middle of its height.</summary>
sealed class Oscilloscope(Polyline Line, int MaxNum)
{
    readonly float Size_x = Line.Node.Size.X, Size_y = Line.Node.Size.Y;

    public void PushValue(float value)
    {
        var step = new Vector2(Size_x / MaxNum, 0);
        Line.Points = [.. Line.Points.TakeLast(MaxNum - 1).Select(point => point - step), new(Size_x, Size_y / 2 + value)];
    }
}
