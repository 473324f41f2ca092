using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Control;

/// <summary>Games, skills, programs and lights.</summary>
public abstract partial class IControl
{
    public abstract void SendBattleBegin(int teamCount, int playerID);

    /// <param name="result">0 lost, 1 won, 2 neither.</param>
    public abstract void SendBattleEnd(int result);
    public abstract void SendBattleConfigSkillTable();

    /// <summary>Gives the robot the rules, as numbers with a comma behind each.</summary>
    public abstract void SendJudgeConfiguration(string value, Action<bool>? callback = null);

    /// <summary>Tells the robot of the players' robots and skills, as numbers with a comma behind each.</summary>
    public abstract void SendBattleInfo(string value, Action<bool>? callback = null);
    public abstract void SetRobotState(RobotState robotState);
    public abstract void SendKill();
    public abstract void SendInfraredRay(int skillID);

    /// <inheritdoc cref="IDeviceLibrary.SetUpMarkers"/>
    public abstract void SetUpMarkers(MarkerLayout layout, int count = 0);
    public abstract void SendSystemSafeMode(ZylSystemSafeMode mode);
    public abstract void SendVyrmekSystemFunctionEnable(ZylFunctionEnableParamValue pFunctionEnableParam);

    /// <summary>Switches one of the robot's functions on or off.</summary>
    public void SendFunctionEnable(ZylQxEnableFunctionType function, bool enable)
    {
        var switches = new ZylFunctionEnableParamValue();
        switches.SetFunctionEnable(function, enable);
        SendVyrmekSystemFunctionEnable(switches);
    }

    public abstract void SendVyrmekSystemBarrelCoolDown();
    public abstract void VyrmekSystemResetBarrelOverheat();

    /// <summary>Starts the user's own skill, or stops it while it runs.</summary>
    public abstract void SendCustomSkill(Action<bool>? callback = null);
    public abstract void StopCustomSkill(Action<bool>? callback = null);

    /// <summary>Starts or ends a program that was sent to the robot.</summary>
    public abstract void SendRunScript(string key, string sign, bool start, Action<bool>? callback = null);

    /// <summary>The program that runs; null for none.</summary>
    public abstract string? GetRunningSkillKey();

    public abstract void SendRobotColor(Color color);
    public abstract void SendRobotHeadLightBrightness(float brightness);

    /// <summary>Has lights blink.</summary>
    /// <param name="time">Milliseconds from one flash to the next.</param>
    public abstract void SendLEDColor(ZylLEDDeviceIDMask deviceID, ushort time, Color color);
    public abstract void SendLEDClose(ZylLEDDeviceIDMask deviceID);
    public abstract void SendLEDReset();

    /// <summary>Moves the claw, each way from -1 to 1.</summary>
    public abstract void SendControlClaw(float claw, float height);
}
