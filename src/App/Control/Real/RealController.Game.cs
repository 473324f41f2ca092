/*
 * Sends the orders of a match and its surroundings: roles, start and end, skills, scripts, lights
 * and claw. Most methods wrap their arguments in a parameter value and pass it to Write, for a
 * setting, or Act, for an action, and a callback hears whether the robot agreed. Two things are
 * remembered between calls. The switches in mFunctionEnableCache are sent again by OnConnection on
 * each new link, and the running program, which OnProgram takes from the robot's reports, decides
 * whether SendCustomSkill launches or stops.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

public sealed partial class RealController
{
    /// <summary>The skill that the user has written.</summary>
    static int CustomSkill => GameRules.Match.CustomSkill.ID;

    /// <summary>Every switch that was ever set; a new link gets them all again.</summary>
    readonly ZylFunctionEnableParamValue mFunctionEnableCache = new();

    /// <summary>
    /// Both fields follow what the robot reports through OnProgram, not what was ordered, so they
    /// change only after its next report.
    /// </summary>
    string? mRunningSkillId;
    bool mIsRunningCustomSkill;

    public override void SendBattleBegin(int teamCount, int playerID)
    {
        Debuger.LogWarning($"ZylVyrmekSystemGameRoleConfig:[{playerID}]\tTeamNUM:[{teamCount}]");
        // The robot gets its role and the number of teams before the order to start.
        Write(ZylVyrmekSystemGameRoleConfig, new ZylGameRoleConfigParamValue { numberOfTeams = teamCount, playerID = playerID });
        Act(ZylVyrmekSystemGameStart);
    }

    public override void SendBattleEnd(int result) => Act(ZylVyrmekSystemGameEnd, result);

    public override void SendBattleConfigSkillTable()
    {
        var table = new ZylSkillTableParamValue();
        // Players 0 to 9 all get the same two skills.
        for (int player = 0; player < 10; player++)
            table.AddPlayer(new(player, 0) { SkillA = ZylSkillID.Dazzled, SkillB = ZylSkillID.MagneticStorm });
        Write(ZylVyrmekSystemConfigSkillTable, table);
    }

    public override void SendJudgeConfiguration(string value, Action<bool>? callback = null)
    {
        Debuger.Log("[UC] SendJudgeConfiguration");
        // The text picks the overload of Write that parses a number list, so it needs a comma
        // behind its last number too.
        Write(ZylVyrmekSystemGameConfigList, value, LogSuccess("[RC] Send ConfigList Success", callback));
    }

    public override void SendBattleInfo(string value, Action<bool>? callback = null)
    {
        Debuger.Log("[UC] SendBattleInfo");
        Write(ZylVyrmekSystemCarAndSkillID, value, LogSuccess("[UC] Send SendBattleInfo Success", callback));
    }

    public override void SetRobotState(RobotState robotState)
    {
        Debuger.LogWarning($"设置小车状态:{robotState}");
        Act(ZylVyrmekSystemRevive, (long)robotState);
    }

    public override void SendKill() => Act(ZylVyrmekSystemKill);

    public override void SendInfraredRay(int skillID)
    {
        Act(ZylVyrmekSystemLaunchMultiPlayerSkill, skillID);
        Debuger.LogWarning($"ZylVyrmekSystemAbilitiesAttack : [{skillID}]");
    }

    /// <summary>
    /// Markers go to the outside device instead of a robot key; without a device the call does
    /// nothing.
    /// </summary>
    public override void SetUpMarkers(MarkerLayout layout, int count = 0) => Outside.Current.Device?.SetUpMarkers(layout, count);
    public override void SendSystemSafeMode(ZylSystemSafeMode mode) => Write(ZylVyrmekSystemSafeMode, (long)mode);
    public override void SendVyrmekSystemBarrelCoolDown() =>
        Act(ZylVyrmekSystemBarrelCoolDown, LogSuccess("[UC] Send VyrmekSystemBarrelCoolDown Success"));
    public override void VyrmekSystemResetBarrelOverheat() =>
        Act(ZylVyrmekSystemResetBarrelOverheat, LogSuccess("[UC] Send VyrmekSystemResetBarrelOverheat Success"));

    public override void SendVyrmekSystemFunctionEnable(ZylFunctionEnableParamValue pFunctionEnableParam)
    {
        // The cache is filled whether or not the robot accepts the order, so switches set without
        // a link still reach it once OnConnection runs. Only the switches given here are sent now.
        foreach (var function in pFunctionEnableParam.list) mFunctionEnableCache.SetFunctionEnable(function.id, function.enable);
        Keys.performAction(ZylVyrmekSystemFunctionEnable, pFunctionEnableParam, LogResult("[UC] SendVyrmekSystemFunctionEnable return:"));
    }

    public override void SendCustomSkill(Action<bool>? callback = null)
    {
        // One order works as a toggle: while the robot reports the custom skill as running it is
        // stopped, otherwise it is launched.
        if (mIsRunningCustomSkill)
        {
            Act(ZylVyrmekSystemStopMultiPlayerSkill, CustomSkill);
        }
        else
        {
            Act(ZylVyrmekSystemLaunchMultiPlayerSkill, CustomSkill, done =>
            {
                Debuger.LogWarning($"SendCustomSkill Call back:{done}");
                callback?.Invoke(done);
            });
        }
        Debuger.Log($"[UC] SendCustomSkill mAppPage[{mAppPage}]\tSkill [{CustomSkill}]");
    }

    public override void StopCustomSkill(Action<bool>? callback = null)
    {
        Act(ZylVyrmekSystemStopMultiPlayerSkill, CustomSkill, callback);
        Debuger.Log($"[UC] SendStopCustomSkill mAppPage[{mAppPage}]\tSkill [{CustomSkill}]");
    }

    public override void SendRunScript(string key, string sign, bool start, Action<bool>? callback = null)
    {
        var type = start ? ZylControlScratchType.Start : ZylControlScratchType.Exit;
        Act(ZylVyrmekSystemControlScratch, new ZylControlScratchParamValue { type = type, guid = key, sign = sign }, callback);
    }

    /// <summary>
    /// Null until the robot reports an executing program, and again once it reports idle.
    /// </summary>
    public override string? GetRunningSkillKey() => mRunningSkillId;

    public override void SendRobotColor(Color color) =>
        Write(ZylVyrmekSystemGameColorConfig, new ZylGameColorConfigParamValue { R = color.R, G = color.G, B = color.B });

    public override void SendRobotHeadLightBrightness(float brightness)
    {
        // The cast drops the fraction, so 50.9 is sent as 50, the same to both headlights.
        Write(ZylVyrmekSystemLeftHeadlightBrightness, (long)brightness);
        Write(ZylVyrmekSystemRightHeadlightBrightness, (long)brightness);
    }

    /// <summary>
    /// The time covers a whole flash cycle and Shine uses its argument for both time1 and time2,
    /// hence the half: 1000 becomes 500 and 500.
    /// </summary>
    public override void SendLEDColor(ZylLEDDeviceIDMask deviceID, ushort time, Color color) =>
        Shine(deviceID, ZylLEDFlashMode.Flash, color, (ushort)(time / 2));

    public override void SendLEDClose(ZylLEDDeviceIDMask deviceID) => Shine(deviceID, ZylLEDFlashMode.AlwaysOff, default);
    public override void SendLEDReset() => Shine(ZylLEDDeviceIDMask.All, ZylLEDFlashMode.AlwaysOn, new(0, 255, 70));

    public override void SendControlClaw(float claw, float height) =>
        Act(ZylVyrmekClawCtrl, new ZylClawControlParamValue { OpenAndClose = Channel(claw), UpAndDown = Channel(height) });

    /// <summary>
    /// Maps -1 to 364, 0 to 1024 and 1 to 1684; the clamp keeps wider input within these ends.
    /// </summary>
    static ushort Channel(float way) => (ushort)(Math.Clamp(way, -1, 1) * 660 + 1024);

    static void Shine(ZylLEDDeviceIDMask lights, ZylLEDFlashMode pattern, Color color, ushort time = 0) =>
        Write(ZylVyrmekSystemLEDColor, new ZylLEDColorParamValue
        {
            deviceID = lights,
            flashMode = pattern,
            controlMode = ZylLEDControlMode.Dynamic,
            R = color.R,
            G = color.G,
            B = color.B,
            time1 = time,
            time2 = time,
        });

    /// <summary>Writes a list from a text that has a comma behind each number.</summary>
    static void Write(ZylKeys key, string numbers, Action<bool>? callback)
    {
        var value = new ZylListParamValue();
        // The comma at the end leaves an empty last piece, which the range drops: "3,5,8," gives
        // 3, 5 and 8. Without that comma the last number would be lost, and an empty text sends an
        // empty list.
        foreach (string text in numbers.Split(',')[..^1])
        {
            // The invariant culture keeps the user's language settings from changing how a sign is
            // read.
            if (int.TryParse(text, CultureInfo.InvariantCulture, out int number))
            {
                value.list.Add(number);
                if (key == ZylVyrmekSystemCarAndSkillID) Debuger.Log($"[UC] {number}");
                continue;
            }
            // One bad piece, such as the empty one in "3,,5,", gives up the whole list: nothing is
            // sent and the callback hears false.
            Debuger.LogError($"[UC] {key}: \"{text}\" is no number");
            callback?.Invoke(false);
            return;
        }
        // The list is a ZylParamValue, so this calls the general Write and not this method again.
        Write(key, value, callback);
    }

    void OnProgram(ZylScratchStateParamValue program)
    {
        // The flag is worked out anew from each report, but the id changes only on Idle and
        // Executing. If Executing is followed by CustomSkillRunning, the flag goes up and the id
        // stays.
        mIsRunningCustomSkill = program.state == ZylScratchState.CustomSkillRunning;
        if (program.state == ZylScratchState.Idle) mRunningSkillId = null;
        else if (program.state == ZylScratchState.Executing) mRunningSkillId = program.key;
    }
}
