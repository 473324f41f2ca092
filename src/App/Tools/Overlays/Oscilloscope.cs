using System.Numerics;
using Engine;

namespace Wheelhouse.Tools;

/// <summary>One line of the oscilloscope: new values come in at the right, counted from the middle of its height.</summary>
sealed class Oscilloscope(Polyline line, int maxNum)
{
    readonly Vector2 size = line.Node.Size;

    public void PushValue(float value)
    {
        var step = new Vector2(size.X / maxNum, 0);
        line.Points = [.. line.Points.TakeLast(maxNum - 1).Select(point => point - step), new(size.X, size.Y / 2 + value)];
    }
}
