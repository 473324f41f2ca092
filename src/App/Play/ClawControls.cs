using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>Opens, closes, lifts and lowers a claw.</summary>
public sealed class ClawControls : Component
{
    [At("ClawToggle")] readonly Toggle toggle = null!;
    [At("RightClawSlider")] readonly Slider height = null!;

    float Claw => toggle.IsOn ? 1 : -1;

    /// <summary>A claw that is being lifted when its controls go away comes to rest.</summary>
    protected override void OnDisable() => height.Value = 0;

    static void Send(float claw, float height) => EventMachine.SendEvent(SPEventID.Event_UI2RobotControlClaw, claw, height);

    void OnControlClaw() => Send(Claw, height.Value);

    /// <summary>The claw stops for a moment before it goes the other way.</summary>
    void OnControlClawToggle()
    {
        var (claw, lift) = (Claw, height.Value);
        Send(0, lift);
        ClockMachine.It.CreateClock(0.1f, () => Send(claw, lift));
    }
}
