namespace Engine;

/// <summary>Something that is on or off. Its template shows the state "on".</summary>
public sealed class Toggle : Button
{
    bool isOn;

    public event Action<bool>? Changed;

    /// <summary>The sound that answers the press that turns it off; empty for the same as on.</summary>
    public string OffSound { get; set; } = "";

    /// <summary>Whether it sounds by its place in its group, as a slider does, in place of its sound.</summary>
    public bool Steps { get; set; }

    /// <summary>Setting another value raises the change event, as a click does.</summary>
    public bool IsOn { get => isOn; set => Set(value, tell: Created); }   // not while a template is still setting it up

    public void SetSilently(bool on) => Set(on, tell: false);

    internal void Set(bool on, bool tell)
    {
        if (isOn == on) return;
        isOn = on;
        if (Node is null) return;
        ShowState("on", on);
        var group = Node.GetInParents<ToggleGroup>();
        if (on) group?.TurnOffOthers(this, tell);
        if (!tell) return;
        Changed?.Invoke(on);
        if (on) group?.Tell();
    }

    /// <summary>Plays the sound, before the toggle changes.</summary>
    protected override void PlaySound()
    {
        if (Steps && Node.GetInParents<ToggleGroup>() is { } group) Scene.PlayStep(group.PartOf(this));
        else if (isOn && OffSound.Length > 0) Scene.PlaySound(OffSound);
        else base.PlaySound();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowState("on", isOn);
    }

    protected override void OnPress()
    {
        if (!isOn || Node.GetInParents<ToggleGroup>() is null or { MayBeOff: true }) IsOn = !isOn;
    }
}
