/*
 * Turns the page's chassis and light messages into robot commands, dropping them while no robot is
 * linked. Only movePosition has an end to wait for: it adds OnTaskStatus as a listener, which
 * tells the page to go on with its next step.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace Wheelhouse.Lab.Web;

/// <summary>Drives the chassis and lights the armour for a page that sends its program step by step.</summary>
public sealed class VirtualUnderpanAbstraction : VirtualMessageAbstraction
{
    const int MoveTask = 1, AllLights = 255;

    public override void OnDestroyAbstraction()
    {
        base.OnDestroyAbstraction();
        // Uses mControl, not Robot, which is null once the link is lost and would leave the
        // listener attached.
        mControl?.RemoveListener(ZylKeys.ZylVyrmekSystemTaskStatus, OnTaskStatus);
    }

    public override void OnReceivedMessage(VirtualWebMessage message)
    {
        if (Robot is not { } robot) return;
        switch (message.Path)
        {
            case "move": robot.SendUnderpanMove(message.Fraction("speedX"), message.Fraction("speedY"), 0); break;
            case "rotate": robot.SendUnderpanMove(0, 0, message.Fraction("speedZ")); break;
            case "moveStop": robot.SendUnderpanStop(); break;
            case "movePosition":
                robot.SendUnderpanPosition(message.Fraction("positionX"), message.Fraction("positionY"), 0);
                robot.AddListener(ZylKeys.ZylVyrmekSystemTaskStatus, OnTaskStatus);
                break;
            case "setMode":
                robot.SendUnderpanMode(message.Number("mode") == 1 ? UnderpanMode.UnderpanModeYawFollow
                    : UnderpanMode.UnderpanModeAngularVelocity);
                break;
            case "openLED":
                // Turns a rate into whole milliseconds: 4 gives 250, 3 gives 333. A missing, zero
                // or negative rate gives 0.
                int milliseconds = message.Number("flashRate") is > 0 and var rate ? 1000 / rate : 0;
                robot.SendLEDColor(Lights(message), (ushort)milliseconds, ColorOf(message));
                break;
            case "closeLED": robot.SendLEDClose(Lights(message)); break;
        }
    }

    public override void Stop() => Robot?.SendUnderpanStop();

    /// <summary>
    /// Subtraction binds tighter than the shift, so "armorplate_3" gives 1 &lt;&lt; 2, which is 4.
    /// Any other text, or none, selects all lights.
    /// </summary>
    static ZylLEDDeviceIDMask Lights(VirtualWebMessage message) => (ZylLEDDeviceIDMask)(
        message["direction"]?.Split('_') is ["armorplate", [>= '1' and <= '6' and var plate]] ? 1 << plate - '1' : AllLights);

    void OnTaskStatus(int task, int percent, int status)
    {
        if (task == MoveTask && status != 0) ContinueNextStep();
    }
}
