/*
 * Holds the four settings of an Arena room and turns them into the rules of the match.
 * EventID_SetRoomInfo brings new numbers from the host's page and OnChangeRoomInfo takes them; the
 * handler of each setting calls WriteJudgeInfo. ConfigueRobot writes the settings, together with
 * values from BattleParamEntity, into GameRules.Match. Those rules outlive the seat, so stop puts
 * back the ones that mRulesBefore remembers.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleArenaEventID;

namespace Wheelhouse.Battle;

/// <summary>A seat in an Arena room.</summary>
public sealed class BattleLobbyPlayerArena : ColoredSeat
{
    public readonly Action<int> CmdSetTime, CmdSetArmor, CmdSetWaterGunType, CmdSetSpeedLevel;
    readonly Synced<int> mTime, mArmor, mWaterGunType, mSpeedLevel;

    /// <summary>The rules that no other mode's room sets, as they were before this one.</summary>
    readonly (GameRule<int> Rule, int Value)[] mRulesBefore =
    [
        .. ((GameRule<int>[])[
            GameRules.Match.ShootingFrequency,
            GameRules.Match.OverheatIncrease, GameRules.Match.OverheatCool1, GameRules.Match.OverheatCool2,
        ]).Select(static rule => (rule, rule.Value)),
    ];

    public BattleLobbyPlayerArena()
    {
        (mTime, CmdSetTime) = Setting("Time", start: 3, least: 1, most: 10, SetTime);
        (mArmor, CmdSetArmor) = Setting("Armor", start: 12, least: 1, most: 20, SetArmor);
        (mWaterGunType, CmdSetWaterGunType) =
            Setting("WaterGunType", start: (int)ZylGunType.Infrared, least: 0, most: 1, SetWaterGunType);
        (mSpeedLevel, CmdSetSpeedLevel) = Setting("SpeedLevel", start: 1, least: 0, most: 2, SetSpeedLevel);
        DeclareColor();
    }

    /// <summary>How long a match lasts, in minutes.</summary>
    public int GetTime => mTime.Value;

    /// <summary>The health with which a robot begins, in hundreds.</summary>
    public int GetArmor => mArmor.Value;
    public int GetWaterGunType => mWaterGunType.Value;

    /// <summary>The robots' speed, from 0, slow, to 2.</summary>
    public int SpeedLevel => mSpeedLevel.Value;

    public int GetColorID => ColorID;

    protected override void start()
    {
        this.Bus(EventID_SomeOneEnterRoom, OnEnterRoom);
        // The numbers are handed on as a bare list, in the order in which the constructor declares
        // the settings; only their position tells them apart.
        this.Bus(EventID_SetRoomInfo, (int minutes, int armor, int gun, int speed) => OnChangeRoomInfo([minutes, armor, gun, speed]));
        base.start();
    }

    protected override void stop()
    {
        // The values were read while the seat was being constructed, before ConfigueRobot could
        // overwrite them.
        foreach (var (rule, value) in mRulesBefore) rule.Value = value;
    }

    protected override void ConfigueRobot()
    {
        var parameters = new BattleParamEntity();
        // Minutes become milliseconds, so the starting value 3 gives 180,000. Armor below is in
        // hundreds, so 12 gives 1200.
        GameRules.Match.Time.Value = GetTime * 60_000;
        GameRules.Match.MaxHP.Value = GetArmor * 100;
        GameRules.Match.Gun.Value = (ZylGunType)GetWaterGunType;
        GameRules.Match.MaxSpeed.Value = SpeedLevels.OfRoom(SpeedLevel);
        GameRules.Match.IrEnable.Value = false;
        MatchRules.SwitchOff();
        MatchRules.SetSkills(parameters.VertigoTime, parameters.BlindnessTime, parameters.SpeedUpTime, parameters.InvincibleTime);
        GameRules.Match.OverheatIncrease.Value = parameters.OverheatIncrease;
        GameRules.Match.OverheatCool1.Value = parameters.OverheatCool1;
        GameRules.Match.OverheatCool2.Value = parameters.OverheatCool2;
        // Reads the Gun rule back, so it has to follow the line that sets it. A GunSpeed of 10
        // becomes 12 with WaterGun and stays 10 with Infrared.
        GameRules.Match.ShootingFrequency.Value = parameters.GunSpeed + (GameRules.Match.Gun.Value == ZylGunType.WaterGun ? 2 : 0);
    }

    protected override void TellSettings() =>
        EventMachine.SendEvent(EventID_UpdateRoomUI, IsOnHost, GetTime, GetArmor, GetWaterGunType, SpeedLevel);

    /// <summary>
    /// This handler and the next three ignore the new value they are given; a change of any setting
    /// leads to the same WriteJudgeInfo.
    /// </summary>
    void SetTime(int minutes) => WriteJudgeInfo();
    void SetArmor(int hundreds) => WriteJudgeInfo();
    void SetWaterGunType(int gun) => WriteJudgeInfo();
    void SetSpeedLevel(int level) => WriteJudgeInfo();
}
