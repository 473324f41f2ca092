/*
 * Sends the gimbal's modes, reset and calibrations to the robot, and redraws two curves when their
 * settings change. Mode choices go out directly, while both calibrations pass through Calibrate,
 * which makes sure that progress is followed before the action starts.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>The gimbal's modes and calibrations, and two response curves to look at.</summary>
public sealed class ViewGimbal : UITool
{
    /// <summary>
    /// Set at the first calibration and kept, so that a second one doesn't register OnProgress
    /// again and handle each report twice.
    /// </summary>
    bool followsProgress;

    public override string GetName() => "云台";

    /// <summary>
    /// Takes only the first report, to preset the toggles, and then stops listening. Later reports
    /// therefore don't move the group under the user's hand.
    /// </summary>
    protected override void OnStart() => Listen(ZylGimbalWorkMode, mode =>
    {
        Debuger.Log($"##### ZylGimbalWorkMode{mode}");
        In<ToggleGroup>("GimbalModeNode").SetSilently(mode.IntValue);
        StopListening(ZylGimbalWorkMode);
    });

    void OnGimbalMode(int id)
    {
        Debuger.Log($"GimbalMode\t:{id}");
        Set(ZylGimbalWorkMode, id);
    }

    void OnGimbalControlMode(int id)
    {
        Debuger.Log($"GimbalControlMode\t:{id}");
        Set(ZylGimbalControlMode, id);
    }

    void OnResetGimbal()
    {
        Debuger.Log("ResetGimbal");
        Perform(ZylGimbalResetPosition);
    }

    void OnGimbalCalibrationButtonClicked()
    {
        Debuger.Log("QX: OnGimbalCalibrationButtonClicked");
        Calibrate(ZylGimbalCalibration);
    }

    void OnEXPYawChangeValue() => In<ResponseCurve>("EXPFrameYaw").Draw();

    void OnEXPPitchChangeValue() => In<ResponseCurve>("EXPFramePitch").Draw();

    void OnAutoCalibrate() => Calibrate(ZylGimbalAutoCalibrate);

    void Calibrate(ZylKeys action)
    {
        // Both calibrations report under the same progress key. Listening comes before Perform, so
        // that early progress isn't missed.
        if (!followsProgress) Listen(ZylGimbalCalibrationProgress, OnProgress);
        followsProgress = true;
        Perform(action);
    }

    void OnProgress(ZylParamValue percent)
    {
        Debuger.Log($"##### ZylGimbalCalibrationProgress: {percent}");
        Show("GimbalAutoCalibration", $"{percent.LongValue}%");
        // The scale runs from 0 to 1: a report of 45 shows "45%" and sets 0.45.
        In<TickScale>("Progress").Value = percent.LongValue / 100f;
    }
}
