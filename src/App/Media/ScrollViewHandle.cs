using Engine;

namespace Wheelhouse.Media;

/// <summary>Tells how fast the list on its node moves, whether by a finger, the wheel or its bar.</summary>
public sealed class ScrollViewHandle : Component
{
    const float MinV = 20;

    [At(".")] readonly ScrollRect scroll = null!;
    float before;

    /// <summary>Units a second, up or down.</summary>
    public float Speed { get; private set; }

    public bool isScroll => Speed > MinV;

    protected override void OnLateUpdate(float seconds)
    {
        Speed = Math.Abs(scroll.Offset.Y - before) / seconds;
        before = scroll.Offset.Y;
    }
}
