namespace Engine;

/// <summary>Does something when it is clicked, or pressed with Enter, Space or the gamepad's A.</summary>
public class Button : Widget, IPress, IClick, ILongPress
{
    bool held;

    public event Action? Click;

    /// <summary>A pointer went down on it.</summary>
    public event Action? Pressed;

    /// <summary>The pointer that had pressed the button was let go, wherever it was.</summary>
    public event Action? Released;

    /// <summary>A pointer has rested on it for half a second. Where somebody listens, the release after it is no click.</summary>
    public event Action? LongPressed;

    /// <summary>Pressed by Escape and the gamepad's B while no other page lies above.</summary>
    public bool Cancels { get; set; }

    public void PointerDown(PointerEvent e)
    {
        if (!Usable) return;
        held = true;
        ShowPressed(true);
        Pressed?.Invoke();
    }

    public void PointerUp(PointerEvent e)
    {
        if (!held) return;
        held = false;
        ShowPressed(false);
        Released?.Invoke();
    }

    void IClick.Click(PointerEvent e) => Press();

    bool ILongPress.LongPress()
    {
        if (!Usable || LongPressed is null) return false;
        LongPressed();
        return true;
    }

    /// <summary>Clicks the button, as a pointer would.</summary>
    public void Press()
    {
        if (!Usable) return;
        PlaySound();
        OnPress();
        Click?.Invoke();
    }

    public override bool Take(Command command)
    {
        if (command != Command.Submit) return false;
        Press();
        return true;
    }

    protected virtual void OnPress() { }
}
