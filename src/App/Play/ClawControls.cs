using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>Opens, closes, lifts and lowers a claw.</summary>
public sealed class ClawControls : Component
{
    [At("ClawToggle")] readonly Toggle toggle = null!;
    [At("RightClawSlider")] readonly Slider height = null!;

    /// <summary>What keys or a gamepad ask for: 1 lifts, -1 lowers, 0 leaves the slider to the pointer.</summary>
    int heldWay;

    float Claw => toggle.IsOn ? 1 : -1;

    /// <summary>Lets keys and gamepad lift and lower the claw for as long as they are held, as a finger on the slider does.</summary>
    protected override void OnUpdate(float seconds)
    {
        int way = 0;
        if (IsHeld(Key.X, PadButton.RightStick)) way++;
        if (IsHeld(Key.Z, PadButton.LeftStick)) way--;
        if (way != 0 && !Scene.Focus.IsReachable(height.Node)) way = 0;
        if (way == heldWay) return;
        heldWay = way;
        height.Value = way;
    }

    /// <summary>A claw that is being lifted when its controls go away comes to rest.</summary>
    protected override void OnDisable()
    {
        heldWay = 0;
        height.Value = 0;
    }

    static void Send(float claw, float height) => EventMachine.SendEvent(SPEventID.Event_UI2RobotControlClaw, claw, height);

    /// <param name="place">The key's place, named as on an American keyboard.</param>
    bool IsHeld(Key place, PadButton button)
    {
        foreach (var pad in Scene.Input.Gamepads)
            if (pad[button]) return true;
        return Scene.Input.IsHeld(Scene.Input.KeyAt(place));
    }

    void OnControlClaw() => Send(Claw, height.Value);

    /// <summary>The claw stops for a moment before it goes the other way.</summary>
    void OnControlClawToggle()
    {
        float claw = Claw, lift = height.Value;
        Send(0, lift);
        ClockMachine.It.CreateClock(0.1f, () => Send(claw, lift));
    }
}
