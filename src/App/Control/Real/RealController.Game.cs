using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

public sealed partial class RealController
{
    /// <summary>The skill that the user has written.</summary>
    const int CustomSkill = 1200;

    /// <summary>Every switch that was ever set; a new link gets them all again.</summary>
    readonly ZylFunctionEnableParamValue functions = new();

    string? runningProgram;
    bool runsCustomSkill;

    public override void SendBattleBegin(int teamCount, int playerID)
    {
        Write(ZylVyrmekSystemGameRoleConfig, new ZylGameRoleConfigParamValue { numberOfTeams = teamCount, playerID = playerID });
        Act(ZylVyrmekSystemGameStart);
    }

    public override void SendBattleEnd(int result) => Act(ZylVyrmekSystemGameEnd, result);

    public override void SendBattleConfigSkillTable()
    {
        var table = new ZylSkillTableParamValue();
        for (int player = 0; player < 10; player++)
            table.AddPlayer(new(player, 0) { SkillA = ZylSkillID.Dazzled, SkillB = ZylSkillID.MagneticStorm });
        Write(ZylVyrmekSystemConfigSkillTable, table);
    }

    public override void SendJudgeConfiguration(string value, Action<bool>? callback = null) =>
        Write(ZylVyrmekSystemGameConfigList, value, callback);
    public override void SendBattleInfo(string value, Action<bool>? callback = null) =>
        Write(ZylVyrmekSystemCarAndSkillID, value, callback);
    public override void SetRobotState(RobotState robotState) => Act(ZylVyrmekSystemRevive, (long)robotState);
    public override void SendKill() => Act(ZylVyrmekSystemKill);
    public override void SendInfraredRay(int skillID) => Act(ZylVyrmekSystemLaunchMultiPlayerSkill, skillID);
    public override void SetUpMarkers(MarkerLayout layout, int count = 0) => Outside.Current.Device?.SetUpMarkers(layout, count);
    public override void SendSystemSafeMode(ZylSystemSafeMode mode) => Write(ZylVyrmekSystemSafeMode, (long)mode);
    public override void SendVyrmekSystemBarrelCoolDown() => Act(ZylVyrmekSystemBarrelCoolDown);
    public override void VyrmekSystemResetBarrelOverheat() => Act(ZylVyrmekSystemResetBarrelOverheat);

    public override void SendVyrmekSystemFunctionEnable(ZylFunctionEnableParamValue pFunctionEnableParam)
    {
        foreach (var function in pFunctionEnableParam.list) functions.SetFunctionEnable(function.id, function.enable);
        Act(ZylVyrmekSystemFunctionEnable, pFunctionEnableParam);
    }

    public override void SendCustomSkill(Action<bool>? callback = null)
    {
        if (runsCustomSkill) StopCustomSkill();
        else Act(ZylVyrmekSystemLaunchMultiPlayerSkill, CustomSkill, callback);
    }

    public override void StopCustomSkill(Action<bool>? callback = null) => Act(ZylVyrmekSystemStopMultiPlayerSkill, CustomSkill, callback);

    public override void SendRunScript(string key, string sign, bool start, Action<bool>? callback = null)
    {
        var type = start ? ZylControlScratchType.Start : ZylControlScratchType.Exit;
        Act(ZylVyrmekSystemControlScratch, new ZylControlScratchParamValue { type = type, guid = key, sign = sign }, callback);
    }

    public override string? GetRunningSkillKey() => runningProgram;

    public override void SendRobotColor(Color color) =>
        Write(ZylVyrmekSystemGameColorConfig, new ZylGameColorConfigParamValue { R = color.R, G = color.G, B = color.B });

    public override void SendRobotHeadLightBrightness(float brightness)
    {
        Write(ZylVyrmekSystemLeftHeadlightBrightness, (long)brightness);
        Write(ZylVyrmekSystemRightHeadlightBrightness, (long)brightness);
    }

    public override void SendLEDColor(ZylLEDDeviceIDMask deviceID, ushort time, Color color) =>
        Shine(deviceID, ZylLEDFlashMode.Flash, color, (ushort)(time / 2));

    public override void SendLEDClose(ZylLEDDeviceIDMask deviceID) => Shine(deviceID, ZylLEDFlashMode.AlwaysOff, default);
    public override void SendLEDReset() => Shine(ZylLEDDeviceIDMask.All, ZylLEDFlashMode.AlwaysOn, new(0, 255, 70));

    public override void SendControlClaw(float claw, float height) =>
        Act(ZylVyrmekClawCtrl, new ZylClawControlParamValue { OpenAndClose = Channel(claw), UpAndDown = Channel(height) });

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
        foreach (string text in numbers.Split(',')[..^1])
        {
            if (int.TryParse(text, CultureInfo.InvariantCulture, out int number))
            {
                value.list.Add(number);
                continue;
            }
            Debuger.LogError($"[UC] {key}: \"{text}\" is no number");
            callback?.Invoke(false);
            return;
        }
        Write(key, value, callback);
    }

    void OnProgram(ZylScratchStateParamValue program)
    {
        runsCustomSkill = program.state == ZylScratchState.CustomSkillRunning;
        if (program.state == ZylScratchState.Idle) runningProgram = null;
        else if (program.state == ZylScratchState.Executing) runningProgram = program.key;
    }
}
