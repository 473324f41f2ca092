/*
 * Takes in the robot's reports, keeps the controller's own state up to date and passes the values
 * on to handlers. The bridge calls OnValue, which logs the report, updates fields such as
 * mLinkMode and mGimbalAttitude, and then sends the values that RobotValues reads from it to
 * Listener. AddListener enters a handler both in Listener and at the bridge, and RemoveListener
 * undoes both. PullValue and GetAvailableValue bypass Listener and answer just the handler that
 * asked.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

/// <summary>What the robot tells, and who hears it.</summary>
public sealed partial class RealController
{
    /// <summary>The keys of one-off events: a listener that comes later must not get the last one as if it were new.</summary>
    static readonly ZylKeys[] moments =
    [
        ZylVyrmekMainControllerIMUCalibrationState, ZylVyrmekMainControllerIMUCalibrationFinishFlag, ZylVisionMarkerRunningStatus,
        ZylArmorUnderAttack, ZylVyrmekWaterGunShootFrequency, ZylVyrmekGamePadBatteryWarning,
    ];

    /// <summary>What a single question is answered with as handlers hear it; other answers come whole.</summary>
    static readonly ZylKeys[] pulled =
    [
        ZylCameraAntiFlicker, ZylGimbalAttitude, ZylVyrmekSystemConnection, ZylVyrmekSystemFirmwareVersion, ZylVyrmekSystemGameColorConfig,
        ZylVyrmekSystemSoundEnabled, ZylVyrmekSystemLeftHeadlightBrightness, ZylVyrmekSystemSightBeadPosition, ZylVyrmekSystemIsGameRunning,
    ];

    LinkMode mLinkMode = LinkMode.None;
    GimbalAttitude mGimbalAttitude;
    List<ZylBuffInfoParamValue> mOldBuffs = [];

    public RobotListener Listener { get; } = new();

    public override void AddListener(ZylKeys key, Delegate handler, object? owner = null)
    {
        Listener.Add(key, handler);
        // A key that RobotValues does not know is not asked of the bridge, but its handler still
        // hears what the controller itself sends through Listener.
        if (!RobotValues.Knows(key)) return;
        // The keys in always were already fetched by OnStart, so they are not fetched again.
        bool fetch = !moments.Contains(key) && !always.Contains(key);
        Keys.StartListeningOnKey(key, new ZylRegistration(owner ?? this, handler), OnValue, fetch);
    }

    public override void RemoveListener(ZylKeys key, Delegate handler, object? owner = null)
    {
        Listener.Remove(key, handler);
        // The registration is built again from owner and handler, so pass the same two as to
        // AddListener.
        Keys.StopListening(key, new ZylRegistration(owner ?? this, handler));
        RobotValueLog.StopListening(key);
    }

    public override void GetAvailableValue(ZylKeys key, BaseEventMachine.OnEvent handler)
    {
        // Only the two HP keys are answered, at once and from a value already at hand; otherwise
        // the handler is not called.
        if (key is ZylVyrmekSystemCurrentHP or ZylVyrmekSystemTotalHP && Keys.GetAvailableValueForKey(key) is { Succeeded: true } result)
            handler([result.Value.FloatValue]);
    }

    public override void PullValue(ZylKeys key, BaseEventMachine.OnEvent handler) => Keys.GetValueForKey(key, result =>
    {
        if (!result.Succeeded) return;
        // The attitude is stored first, so a handler that calls GetGimbalAttitude gets the new
        // one. A failed answer reaches no handler.
        if (result.Value is ZylGimbalAttitudeParamValue gimbal) OnAttitude(gimbal);
        handler(pulled.Contains(result.Key) ? RobotValues.Read(result.Key, result.Value) : [result]);
    });

    void OnValue(ZylResult result)
    {
        RobotValueLog.Write(result);
        if (!result.Succeeded) return;
        // State is set before handlers are told, so they can ask the controller and find it
        // current. A case that ends in break goes on to the general sending below; one that ends
        // in return has told the handlers itself.
        switch (result.Key, result.Value)
        {
            case (ZylGimbalConnection or ZylMainControllerConnection, { BoolValue: true }):
                Act(ZylVyrmekOpenChassisSpeedUpdates);
                Act(ZylGimbalOpenAttitudeUpdates);
                break;
            case (ZylVyrmekSystemConnection, var value): OnConnection(value.BoolValue); break;
            case (ZylWiFiLinkMode, var value): mLinkMode = (LinkMode)value.IntValue; break;
            case (ZylVyrmekSystemExceptions, ZylListParamValue faults): SetFaults(faults.list); break;
            case (ZylVyrmekSystemWorkingDevices, ZylListParamValue modules):
                WorkingDeviceList = [.. modules.list.Cast<ZylRobotDeviceType>()];
                break;
            case (_, ZylGimbalAttitudeParamValue gimbal): OnAttitude(gimbal); break;
            case (_, ZylTaskStatusParamValue { taskId: ZylTaskType.ChassisPosition } task):
                // The &= can only lower the flag: a running task leaves it as it is, and any other
                // status ends the move.
                isUnderpanPositionMove &= task.status == ZylTaskStatus.Runing;
                break;
            case (_, ZylScratchStateParamValue program): OnProgram(program); break;
            // A report without a list compares the old buffs with themselves, so nothing is told.
            case (_, ZylGameBuffsParamValue all): OnBuffs(all.Buffs ?? mOldBuffs); return;
            case (_, ZylSkillStatusParamValue skills):
                // Handlers get one call per skill, with the cooldown in seconds: 2500 becomes 2.5.
                foreach (var skill in skills.skillStatus) Listener.Send(result.Key, skill.skillID, skill.skillCD / 1000f);
                return;
        }
        if (!RobotValues.Knows(result.Key)) return;
        object?[] values = RobotValues.Read(result.Key, result.Value);
        Listener.Send(result.Key, values);
        RobotValueLog.Delivered(result.Key, result.Value);
    }

    void OnAttitude(ZylGimbalAttitudeParamValue gimbal) => mGimbalAttitude = new(gimbal.pitch, gimbal.yaw, gimbal.yawOpposite);

    /// <summary>The robot tells all buffs that act on it; handlers hear which ended and which are new.</summary>
    void OnBuffs(List<ZylBuffInfoParamValue> now)
    {
        var before = mOldBuffs;
        // The new list is stored before anyone is told, while before keeps the old one for
        // comparison. If buffs 3 and 5 become 5 and 8, handlers hear first that 3 ended, then that
        // 8 is new, and nothing about 5.
        mOldBuffs = now;
        foreach (var buff in before) Tell(buff, now, added: false);
        for (int i = 0; i < now.Count; i++)
        {
            Debuger.Log($"currBuff:[{i}]{now[i]}");
            Tell(now[i], before, added: true);
        }

        void Tell(ZylBuffInfoParamValue buff, List<ZylBuffInfoParamValue> unlessIn, bool added)
        {
            // A buff with id 0 is passed over, as is one that stands in both lists.
            if (buff.buffID == 0 || unlessIn.Exists(other => Same(other, buff))) return;
            Listener.Send(ZylVyrmekSystemBuffs, (int)buff.fromPlayer, (int)buff.buffID, (int)buff.fromSkill, added);
            RobotValueLog.Buff(buff, added);
        }
    }

    /// <summary>
    /// Id, player and skill make a buff the same; a change in its other values is not told as a new
    /// one.
    /// </summary>
    static bool Same(ZylBuffInfoParamValue one, ZylBuffInfoParamValue other) =>
        (one.buffID, one.fromPlayer, one.fromSkill) == (other.buffID, other.fromPlayer, other.fromSkill);
}
