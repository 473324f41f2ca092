using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools.Samples;

/// <summary>Tries out overlapping: it logs the area that its two children share whenever that changes, below 0 when apart.</summary>
public sealed class CrossArea : Component
{
    [At("First")] readonly Node first = null!;
    [At("Second")] readonly Node second = null!;
    float? logged;

    protected override void OnUpdate(float seconds)
    {
        var shared = Vector2.Min(first.Pos + first.Size / 2, second.Pos + second.Size / 2)
            - Vector2.Max(first.Pos - first.Size / 2, second.Pos - second.Size / 2);
        float area = shared is { X: > 0, Y: > 0 } ? shared.X * shared.Y : -Math.Abs(shared.X * shared.Y);
        if (area == logged) return;
        logged = area;
        Debuger.Log(area);
    }
}
