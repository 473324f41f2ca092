/*
 * Chooses which of the robot's reports get a line in the log, and at what level. OnValue calls
 * Write before it touches any state and Delivered after the handlers have run, so the two frame
 * whatever handlers log themselves. Buff changes and the end of listening have their own methods,
 * called from OnBuffs and RemoveListener. The class keeps no state, so a line depends only on the
 * arguments.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

/// <summary>What the log says about the robot's reports. Those that come all the time get no line, and cost nothing here.</summary>
static class RobotValueLog
{
    public static void Write(ZylResult report)
    {
        // This stands before the check for success, so a failed report of this key leaves a line
        // too.
        if (report.Key == ZylVyrmekSystemScratchExecuteState) Debuger.Log("did receive scratch log");
        // From here on the value is read, which is done only for a report that succeeded.
        if (!report.Succeeded) return;
        // Lost health and hits are logged as warnings and do not reach Line; for the rest, null
        // from Line means no entry.
        if (report.Key == ZylVyrmekSystemCurrentHP) Debuger.LogWarning($"ZylVyrmekSystemCurrentHP{report.Value.FloatValue}");
        else if (report.Value is ZylArmorUnderAttackParamValue hit)
            Debuger.LogWarning($"ZylArmorUnderAttackParamValue index: {hit.index}\tPlayer: {hit.playerID}");
        else if (Line(report.Key, report.Value) is { } line) Debuger.Log(line);
    }

    /// <summary>The lines that follow what the handlers log.</summary>
    public static void Delivered(ZylKeys key, ZylParamValue value)
    {
        // OnValue gets here only for keys that RobotValues knows, and not for buffs or skill
        // states, which return earlier.
        if (key == ZylVyrmekSystemConnection) Debuger.Log($"RealController----->ZylVyrmekSystemConnection mIsConnect: {value.BoolValue}");
        else if (key == ZylWiFiLinkMode) Debuger.Log($"RealController----->ZylWiFiLinkMode mLinkMode: {(LinkMode)value.IntValue}");
        else if (value is ZylDetectionEnableParamValue detection) Debuger.Log($"RealController:-----> 当前的视觉功能为：{detection.type}");
    }

    /// <summary>
    /// Called once for each change that handlers were told of, so a buff that merely goes on adds
    /// no line.
    /// </summary>
    public static void Buff(ZylBuffInfoParamValue buff, bool added) => Debuger.Log(
        (added ? "ZylVyrmekSystemBuffs----->Add Buff[" : "ZylVyrmekSystemBuffs----->Remove Buff[")
        + $"{buff.buffID}]\tfromPlayer[{buff.fromPlayer}]\tfromSkill[{buff.fromSkill}");

    /// <summary>Logs the end of listening, but only for calibration, channels and low power, which a page listens to for a while.</summary>
    public static void StopListening(ZylKeys key)
    {
        // The first pattern is a range over the enum's numeric order: a key placed between these
        // two is logged as well, and moving either end changes what is covered.
        if (key is >= ZylVyrmekMainControllerIMUCalibrationState and <= ZylVyrmekMainControllerIMUCalibrationFinishFlag
            or ZylGimbalCalibrationStatus or ZylGimbalCalibrationProgress or ZylWiFiLinkSNR or ZylWiFiLinkChannelSelectionMode
            or ZylVyrmekSystemLowPowerConsumption or ZylVyrmekSystemIsLowPowerConsumption)
        {
            Debuger.Log($"[UC] StopListening {key}");
        }
    }

    /// <summary>
    /// The arms are tried from the top, some by key and some by the type of the value, and only the
    /// text of the matching arm is built. Photo and recording match only while true; their false
    /// falls through to null. A new report stays silent until it gets an arm here, and one that
    /// comes in every frame should stay without.
    /// </summary>
    static string? Line(ZylKeys key, ZylParamValue value) => (key, value) switch
    {
        (ZylCameraConnection, _) => $"----->ZylCameraConnection:{value.BoolValue}",
        (ZylCameraSDCardHasError, _) => $"----->ZylCameraSDCardHasError:{value.BoolValue}",
        (ZylCameraSDCardIsInserted, _) => $"----->ZylCameraSDCardIsInserted:{value.BoolValue}",
        (ZylCameraIsShootingPhoto, _) when value.BoolValue => "----->ZylCameraIsShootingPhoto:True",
        (ZylCameraIsRecording, _) when value.BoolValue => "----->ZylCameraIsRecording:True",
        (_, ZylIMUCalibrateStatusParamValue imu) => $"[UC] ZylMainControllerIMUCalibrationStatus:{imu.status}",
        (_, ZylIMUCalibrateCurrSideParamValue imu) => $"[UC] ZylMainControllerIMUCalibrationCurrSide:{imu.curr_side}",
        (ZylVyrmekMainControllerIMUCalibrationProgress, _) => $"[UC] ZylMainControllerIMUCalibrationProgress:{value.LongValue}",
        (ZylVyrmekMainControllerIMUCalibrationFailCode, _) => $"[UC] ZylMainControllerIMUCalibrationFailCode:{value.LongValue}",
        (ZylVyrmekMainControllerIMUCalibrationFinishFlag, _) => $"[UC] ZylMainControllerIMUCalibrationFinishFlag:{value.LongValue}",
        (_, ZylGimbalCalibrateStatusParamValue gimbal) => $"[UC] ZylGimbalCalibrationStatus:{gimbal.status}",
        (ZylGimbalCalibrationProgress, _) => $"[UC] ZylGimbalCalibrationProgress:{value.LongValue}",
        (ZylWiFiLinkChannelSelectionMode, _) => $"[UC] ZylWiFiLinkChannelSelectionMode:{value.LongValue}",
        (_, ZylWiFiSNRParamValue noise) => $"[UC] ZylWiFiLinkSNR:{noise.channels?.Count}",
        (_, ZylLowPowerConsumptionParamValue saving) => $"[UC] ZylVyrmekSystemLowPowerConsumption:{saving.enable},{saving.time}",
        (ZylVyrmekSystemIsLowPowerConsumption, _) => $"[UC] ZylVyrmekSystemIsLowPowerConsumption:{value.BoolValue}",
        (_, ZylTaskStatusParamValue task) =>
            $"ZylVyrmekSystemTaskStatus task: {task.taskId} percent: {task.percent} status: {task.status}",
        _ => null,
    };
}
