using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Makes the upright slider beside it spring back to 0 when it is let go, and its fill grow from the middle.</summary>
public sealed class ClawSlider : Component
{
    [At(".")] readonly Slider slider = null!;
    [At("Middle")] readonly Node fill = null!;
    [At("Knob")] readonly Node knob = null!;

    protected override void OnCreate() => slider.Released += () => slider.Value = 0;

    protected override void OnLateUpdate(float seconds)
    {
        float at = knob.AnchorMax.Y;
        fill.AnchorMin = new Vector2(fill.AnchorMin.X, Math.Min(0.5f, at));
        fill.AnchorMax = new Vector2(fill.AnchorMax.X, Math.Max(0.5f, at));
    }
}
