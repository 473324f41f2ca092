using Engine;

namespace Wheelhouse.Frame;

/// <summary>Colours a text by the state of the toggle beside it, however that was set.</summary>
public abstract class ToggleLook(Color onColor, Color offColor) : Component
{
    Toggle? toggle;
    bool shown;

    public Color OnColor { get; set; } = onColor;
    public Color OffColor { get; set; } = offColor;

    public abstract void OnValueChange(bool on);

    protected override void OnCreate()
    {
        toggle = Node.Get<Toggle>();
        if (toggle is not null) Show(toggle.IsOn);
    }

    /// <summary>A toggle that is set silently raises no event.</summary>
    protected override void OnLateUpdate(float seconds)
    {
        if (toggle is not null && toggle.IsOn != shown) Show(toggle.IsOn);
    }

    void Show(bool on)
    {
        shown = on;
        OnValueChange(on);
    }
}
