using Engine;

namespace Wheelhouse.Frame;

/// <summary>Tells its page each time the toggle beside it is set, by the user or by the page, also to the value that it had.</summary>
public sealed class ButtonSwitch : Component
{
    [At(".")] readonly Toggle toggle = null!;

    public event Action<bool>? ToggleEvent;

    public bool isOn
    {
        get => toggle.IsOn;
        set
        {
            toggle.SetSilently(value);
            ToggleEvent?.Invoke(value);
        }
    }

    /// <summary>Shows on or off without a movement and without telling the page.</summary>
    public void SetIsOnImmediately(bool on)
    {
        toggle.SetSilently(on);
        if (Node.Get<States>() is { } looks) Scene.Tweens.Finish(looks);
    }

    protected override void OnCreate() => toggle.Changed += on => ToggleEvent?.Invoke(on);
}
