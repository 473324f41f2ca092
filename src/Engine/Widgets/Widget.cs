using System.Numerics;

namespace Engine;

/// <summary>
/// A control that people use. It lights up under the pointer, and shows its states by the looks that its template gives them:
/// "disabled", "focused", "pressed", and those of each kind of widget.
/// </summary>
public abstract class Widget : Component, IHover, IFocus
{
    const float HoverLight = 1.12f, PressedLight = 0.86f, PressedScale = 0.97f;
    const float HoverSeconds = 0.12f, PressSeconds = 0.08f, ReleaseSeconds = 0.16f;

    bool interactable = true, hovered, pressed;

    /// <summary>Where light and scale are going, and how far the scale has come.</summary>
    float light = 1, scale = 1, shownScale = 1;

    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            ShowUsable();
        }
    }

    /// <summary>The sound that answers a press; empty for none.</summary>
    public string Sound { get; set; } = "tap";

    /// <summary>Whether the focus goes here when the widget is shown.</summary>
    public bool First { get; set; }

    /// <summary>Whether it answers now: enabled, and nothing above it disabled.</summary>
    public bool Usable
    {
        get
        {
            if (!interactable || !Running) return false;
            for (var node = Node; node is not null; node = node.Parent)
                if (node.Get<CanvasGroup>() is { Interactable: false }) return false;
            return true;
        }
    }

    public virtual void HoverBegin() => ShowHovered(true);
    public virtual void HoverEnd() => ShowHovered(false);

    public virtual void FocusBegin() => ShowState("focused", true);
    public virtual void FocusEnd() => ShowState("focused", false);
    public virtual bool Take(Command command) => false;

    internal void ShowUsable()
    {
        if (!Running) return;
        ShowState("disabled", !Usable);
        SetPointer(hovered, pressed, 0);
    }

    protected void ShowState(string state, bool on) => Node.Get<States>()?.Set(state, on);

    void ShowHovered(bool on)
    {
        hovered = on;
        SetPointer(on, pressed, HoverSeconds);
    }

    protected void ShowPressed(bool on)
    {
        ShowState("pressed", on);
        pressed = on;
        SetPointer(hovered, on, on ? PressSeconds : ReleaseSeconds);
    }

    protected virtual void PlaySound()
    {
        if (Sound.Length > 0) Scene.PlaySound(Sound);
    }

    protected override void OnEnable() => ShowUsable();

    protected override void OnStart()
    {
        if (First) Scene.Focus.Offer(this);
    }

    protected override void OnDisable()
    {
        hovered = false;
        pressed = false;
        ShowState("pressed", false);
        SetPointer(false, false, 0);
    }

    void SetPointer(bool hovered, bool pressed, float seconds)
    {
        bool answers = Usable;
        float toLight = !answers ? 1
            : pressed ? PressedLight
            : hovered ? HoverLight
            : 1;
        float toScale = answers && pressed ? PressedScale : 1;
        if (toLight == light && toScale == scale) return;
        var group = Node.Get<CanvasGroup>() ?? Node.Add<CanvasGroup>();
        float fromLight = group.Light, fromScale = shownScale;
        light = toLight;
        scale = toScale;
        Scene.Tweens.Stop(this);
        if (seconds == 0) Show(1);
        else Scene.Tweens.Run(this, seconds, Show);

        void Show(float t)
        {
            group.Light = float.Lerp(fromLight, toLight, t);
            if (fromScale == toScale) return;
            shownScale = float.Lerp(fromScale, toScale, t);
            Node.Scale = new(shownScale, shownScale, 1);
        }
    }
}
