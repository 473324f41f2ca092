using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

/// <summary>What the robot tells, and who hears it.</summary>
public sealed partial class RealController
{
    /// <summary>Moments: who comes later must not take the last one for new.</summary>
    static readonly ZylKeys[] moments =
    [
        ZylVyrmekMainControllerIMUCalibrationState, ZylVyrmekMainControllerIMUCalibrationFinishFlag, ZylVisionMarkerRunningStatus,
        ZylArmorUnderAttack, ZylVyrmekWaterGunShootFrequency, ZylVyrmekGamePadBatteryWarning,
    ];

    /// <summary>What a developer wants to read in the log.</summary>
    static readonly ZylKeys[] noted =
    [
        ZylCameraConnection, ZylCameraSDCardHasError, ZylCameraSDCardIsInserted, ZylVyrmekMainControllerIMUCalibrationState,
        ZylVyrmekMainControllerIMUCalibrationCurrSide, ZylVyrmekMainControllerIMUCalibrationFailCode,
        ZylVyrmekMainControllerIMUCalibrationFinishFlag,
        ZylGimbalCalibrationStatus, ZylVyrmekSystemCurrentHP, ZylVyrmekSystemTaskStatus, ZylVyrmekSystemLowPowerConsumption,
        ZylVyrmekSystemIsLowPowerConsumption, ZylVisionDetectionEnable, ZylWiFiLinkMode, ZylWiFiLinkChannelSelectionMode,
        ZylArmorUnderAttack,
    ];

    /// <summary>What a single question is answered with as handlers hear it; other answers come whole.</summary>
    static readonly ZylKeys[] pulled =
    [
        ZylCameraAntiFlicker, ZylGimbalAttitude, ZylVyrmekSystemConnection, ZylVyrmekSystemFirmwareVersion, ZylVyrmekSystemGameColorConfig,
        ZylVyrmekSystemSoundEnabled, ZylVyrmekSystemLeftHeadlightBrightness, ZylVyrmekSystemSightBeadPosition, ZylVyrmekSystemIsGameRunning,
    ];

    LinkMode linkMode = LinkMode.None;
    GimbalAttitude attitude;
    List<ZylBuffInfoParamValue> buffs = [];

    public RobotListener Listener { get; } = new();

    public override void AddListener(ZylKeys key, Delegate handler)
    {
        Listener.Add(key, handler);
        if (RobotValues.Knows(key)) Keys.StartListeningOnKey(key, handler, OnValue, fetch: !moments.Contains(key) && !always.Contains(key));
    }

    public override void RemoveListener(ZylKeys key, Delegate handler)
    {
        Listener.Remove(key, handler);
        Keys.StopListening(key, handler);
    }

    public override void GetAvailableValue(ZylKeys key, BaseEventMachine.OnEvent handler)
    {
        if (key is ZylVyrmekSystemCurrentHP or ZylVyrmekSystemTotalHP && Keys.GetAvailableValueForKey(key) is { Succeeded: true } result)
            handler([result.Value.FloatValue]);
    }

    public override void PullValue(ZylKeys key, BaseEventMachine.OnEvent handler) => Keys.GetValueForKey(key, result =>
    {
        if (!result.Succeeded) return;
        if (result.Value is ZylGimbalAttitudeParamValue gimbal) OnAttitude(gimbal);
        handler(pulled.Contains(result.Key) ? RobotValues.Read(result.Key, result.Value) : [result]);
    });

    void OnValue(ZylResult result)
    {
        if (!result.Succeeded) return;
        switch (result.Key, result.Value)
        {
            case (ZylGimbalConnection or ZylMainControllerConnection, { BoolValue: true }):
                Act(ZylVyrmekOpenChassisSpeedUpdates);
                Act(ZylGimbalOpenAttitudeUpdates);
                break;
            case (ZylVyrmekSystemConnection, var value): OnConnection(value.BoolValue); break;
            case (ZylWiFiLinkMode, var value): linkMode = (LinkMode)value.IntValue; break;
            case (ZylVyrmekSystemExceptions, ZylListParamValue faults): Faults.Set(faults.list); break;
            case (ZylVyrmekSystemWorkingDevices, ZylListParamValue modules): devices = [.. modules.list.Cast<ZylRobotDeviceType>()]; break;
            case (_, ZylGimbalAttitudeParamValue gimbal): OnAttitude(gimbal); break;
            case (_, ZylTaskStatusParamValue { taskId: ZylTaskType.ChassisPosition } task):
                drivesToPlace &= task.status == ZylTaskStatus.Runing;
                break;
            case (_, ZylScratchStateParamValue program): OnProgram(program); break;
            case (_, ZylGameBuffsParamValue all): OnBuffs(all.Buffs ?? buffs); return;
            case (_, ZylSkillStatusParamValue skills):
                foreach (var skill in skills.skillStatus) Listener.Send(result.Key, skill.skillID, skill.skillCD / 1000f);
                return;
        }
        if (!RobotValues.Knows(result.Key)) return;
        object?[] values = RobotValues.Read(result.Key, result.Value);
        if (noted.Contains(result.Key)) Debuger.Log($"[UC] {result.Key}:{string.Join(",", values)}");
        Listener.Send(result.Key, values);
    }

    void OnAttitude(ZylGimbalAttitudeParamValue gimbal) => attitude = new(gimbal.pitch, gimbal.yaw, gimbal.yawOpposite);

    /// <summary>The robot tells all buffs that act on it; handlers hear which ended and which are new.</summary>
    void OnBuffs(List<ZylBuffInfoParamValue> now)
    {
        var before = buffs;
        buffs = now;
        Tell(before, now, added: false);
        Tell(now, before, added: true);

        void Tell(List<ZylBuffInfoParamValue> some, List<ZylBuffInfoParamValue> others, bool added)
        {
            foreach (var buff in some)
                if (buff.buffID != 0 && !others.Exists(other => Same(other, buff)))
                    Listener.Send(ZylVyrmekSystemBuffs, (int)buff.fromPlayer, (int)buff.buffID, (int)buff.fromSkill, added);
        }
    }

    static bool Same(ZylBuffInfoParamValue one, ZylBuffInfoParamValue other) =>
        (one.buffID, one.fromPlayer, one.fromSkill) == (other.buffID, other.fromPlayer, other.fromSkill);
}
