using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Makes the upright slider beside it spring back to 0 when it is let go, and its fill grow from the middle.</summary>
public sealed class ClawSlider : Component
{
    [At(".")] readonly Slider m_Slider = null!;
    [At("Middle")] readonly Node m_FillRect = null!;
    [At("Knob")] readonly Node m_HandlRect = null!;

    protected override void OnCreate() => m_Slider.Released += () => m_Slider.Value = 0;

    protected override void OnLateUpdate(float seconds)
    {
        float at = m_HandlRect.AnchorMax.Y;
        m_FillRect.AnchorMin = new Vector2(m_FillRect.AnchorMin.X, Math.Min(0.5f, at));
        m_FillRect.AnchorMax = new Vector2(m_FillRect.AnchorMax.X, Math.Max(0.5f, at));
    }
}
