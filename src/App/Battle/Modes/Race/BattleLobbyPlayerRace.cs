/*
 * Holds the checkpoints, laps and speed of a Race room. New numbers arrive by EventID_SetRoomInfo
 * or by RpcUpdateClientRoomInfo, and both end in OnChangeCheckPointNumAndLAPNum. BattlePlayerRace
 * copies the course from here in Prepare, while ConfigueRobot writes the speed and the skill times
 * into the match rules.
 */
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleRaceEventID;

namespace Wheelhouse.Battle;

/// <summary>A seat in a Race room.</summary>
public sealed class BattleLobbyPlayerRace : ColoredSeat
{
    /// <summary>
    /// BattlePlayerRace limits its own synced values by these. It skips markers above 9, and the
    /// last checkpoint of a lap bears the number CheckPointNum, so a tenth could never be taken.
    /// </summary>
    public const int MostCheckpoints = 9, MostLaps = 10;

    public readonly Action<int> CmdSetCheckPointNum, CmdSetLAPNum, CmdSetSpeedLevel;
    public readonly Action<int, int, int> RpcUpdateClientRoomInfo;

    readonly Synced<int> mCheckPointNum, mLAPNum, mSpeedLevel;

    public BattleLobbyPlayerRace()
    {
        (mCheckPointNum, CmdSetCheckPointNum) = Setting("CheckPointNum", start: 5, least: 2, most: MostCheckpoints, SetCheckPointNum);
        (mLAPNum, CmdSetLAPNum) = Setting("LAPNum", start: 3, least: 1, most: MostLaps, SetLAPNum);
        (mSpeedLevel, CmdSetSpeedLevel) = Setting("SpeedLevel", start: 1, least: 0, most: 2, SetSpeedLevel);
        DeclareColor();
        RpcUpdateClientRoomInfo = HostCall<int, int, int>(OnChangeCheckPointNumAndLAPNum);
    }

    public int CheckPointNum => mCheckPointNum.Value;
    public int LAPNum => mLAPNum.Value;

    /// <summary>The robots' speed, from 0, slow, to 2.</summary>
    public int SpeedLevel => mSpeedLevel.Value;

    protected override void start()
    {
        this.Bus(EventID_SetRoomInfo, OnChangeCheckPointNumAndLAPNum);
        this.Bus(EventID_SomeOneEnterRoom, OnEnterRoom);
        base.start();
    }

    protected override void ConfigueRobot()
    {
        var parameters = new BattleParamEntity();
        GameRules.Match.MaxSpeed.Value = SpeedLevels.OfRoom(SpeedLevel);
        GameRules.Match.IrEnable.Value = true;
        MatchRules.SwitchOff();
        MatchRules.SetSkills(parameters.VertigoTime, parameters.BlindnessTime, parameters.SpeedUpTime, parameters.InvincibleTime);
    }

    protected override void TellSettings() => EventMachine.SendEvent(EventID_UpdateRoomUI, IsOnHost, CheckPointNum, LAPNum, SpeedLevel);

    /// <summary>
    /// Passed on as a bare list in the order of the constructor's settings, so the three must keep
    /// their positions.
    /// </summary>
    void OnChangeCheckPointNumAndLAPNum(int checkpoints, int laps, int speed) => OnChangeRoomInfo([checkpoints, laps, speed]);

    /// <summary>
    /// As with the two handlers below, the argument goes unused, and every change leads to
    /// WriteJudgeInfo.
    /// </summary>
    void SetCheckPointNum(int count) => WriteJudgeInfo();
    void SetLAPNum(int laps) => WriteJudgeInfo();
    void SetSpeedLevel(int level) => WriteJudgeInfo();
}
