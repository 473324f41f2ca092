using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// A switch whose page hears of every change in one place. Unlike a toggle's own event, <see cref="ToggleEvent"/> also comes when the
/// page itself sets <see cref="isOn"/>, even to what it was; a page that must not hear of that uses <see cref="SetIsOnImmediately"/>.
/// </summary>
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
