/*
 * Carries out a page's gimbal steps and tells it when a reset is over. That news comes by one of
 * two ways: at once, if the gimbal is already near its centre, or through OnResetState, which
 * watches the reported state from construction until OnDestroyAbstraction.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>Turns the gimbal for a page that sends its program step by step.</summary>
public sealed class VisualGimbalAbstraction : VirtualMessageAbstraction
{
    const int PitchAxis = 0;

    long resetState;

    public VisualGimbalAbstraction() =>
        ZylCommandController.Instance.StartListeningOnKey(ZylKeys.ZylGimbalResetPositionState, this, OnResetState, fetch: true);

    public override void OnDestroyAbstraction()
    {
        base.OnDestroyAbstraction();
        ZylCommandController.Instance.StopListening(this);
    }

    public override void OnReceivedMessage(VirtualWebMessage message)
    {
        if (Robot is not { } robot) return;
        // A missing axis counts as 0, the pitch axis, so its limits apply.
        int axis = message.Number("axis") ?? 0;
        switch (message.Path)
        {
            case "resetGimbal":
                robot.SendGimbalReset();
                // One that is already there reports no return
                if (robot.GetGimbalAttitude() is { YawOpposite: > -10 and < 10, Pitch: > -5 and < 5 }) ContinueNextStep();
                break;
            case "stopGimbal": robot.SendStopGimbal(); break;
            case "rotateSpeed": robot.SendGimbalSpeedPose(message.Number("speed") ?? 0, axis); break;
            case "rotateAngle": robot.SendGimbalAnglePose(Rotation(-60, 60), axis, message.Fraction("duration")); break;
            case "absoluteAngle": robot.SendGimbalAbsoluteAnglePose(Rotation(-25, 35), axis, message.Fraction("duration")); break;
        }

        // Only pitch is limited. A rotation of 80 becomes 60 in rotateAngle and 35 in
        // absoluteAngle, but stays 80 on another axis; a missing one is 0.
        int Rotation(int lowestPitch, int highestPitch) => message.Number("rotation") is not { } degrees ? 0
            : axis == PitchAxis ? Math.Clamp(degrees, lowestPitch, highestPitch) : degrees;
    }

    public override void Stop() => Robot?.SendStopGimbal();

    void OnResetState(ZylResult result)
    {
        if (result is not { Succeeded: true, Value.LongValue: var state }) return;
        Debuger.Log($"lab : gimbal reset state : {state}");
        // Only a change from 1 to 0 ends a reset: the reports 0, 1, 1, 0 continue the page once,
        // at the last.
        if ((resetState, state) is (1, 0)) ContinueNextStep();
        resetState = state;
    }
}
