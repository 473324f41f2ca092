using Engine;

namespace Wheelhouse.Frame;

/// <summary>Tells its page what the toggle beside it shows, also when the page itself has set it, to the same as before or not.</summary>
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

    /// <summary>Without a movement, and without telling.</summary>
    public void SetIsOnImmediately(bool on)
    {
        toggle.SetSilently(on);
        if (Node.Get<States>() is { } looks) Scene.Tweens.Finish(looks);
    }

    protected override void OnCreate() => toggle.Changed += on => ToggleEvent?.Invoke(on);
}
