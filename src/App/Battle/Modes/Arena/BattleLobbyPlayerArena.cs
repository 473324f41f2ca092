using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleArenaEventID;

namespace Wheelhouse.Battle;

/// <summary>A seat in an Arena room.</summary>
public sealed class BattleLobbyPlayerArena : ColoredSeat
{
    public const int WaterGun = 0, InfraredGun = 1;

    public readonly Action<int> CmdSetTime, CmdSetArmor, CmdSetWaterGunType, CmdSetSpeedLevel;
    readonly Synced<int> mTime, mArmor, mWaterGunType, mSpeedLevel;

    public BattleLobbyPlayerArena()
    {
        (mTime, CmdSetTime) = Setting("Time", start: 3, least: 1, most: 10);
        (mArmor, CmdSetArmor) = Setting("Armor", start: 12, least: 1, most: 20);
        (mWaterGunType, CmdSetWaterGunType) = Setting("WaterGunType", start: InfraredGun, least: WaterGun, most: InfraredGun);
        (mSpeedLevel, CmdSetSpeedLevel) = Setting("SpeedLevel", start: 1, least: 0, most: 2);
        DeclareColor();
    }

    /// <summary>In minutes.</summary>
    public int GetTime => mTime.Value;

    /// <summary>In hundreds of health.</summary>
    public int GetArmor => mArmor.Value;
    public int GetWaterGunType => mWaterGunType.Value;

    /// <summary>From 0, slow, to 2.</summary>
    public int SpeedLevel => mSpeedLevel.Value;

    protected override void start()
    {
        this.Bus(EventID_SomeOneEnterRoom, UpdateJudgeInfo);
        this.Bus(EventID_SetRoomInfo, OnChangeRoomInfo);
        base.start();
    }

    protected override void ConfigueRobot()
    {
        var parameters = new BattleParamEntity();
        MatchRules.Set("Time", GetTime * 60_000);
        MatchRules.Set("MaxHP", GetArmor * 100);
        MatchRules.Set("Gun", GetWaterGunType);
        MatchRules.Set("MaxSpeed", 3 - SpeedLevel);
        MatchRules.Set("IrEnable", 0);
        MatchRules.SwitchOff();
        MatchRules.SetSkills(parameters.VertigoTime, parameters.BlindnessTime, parameters.SpeedUpTime, parameters.InvincibleTime);
        MatchRules.Set("OverheatIncrease", parameters.OverheatIncrease);
        MatchRules.Set("OverheatCool1", parameters.OverheatCool1);
        MatchRules.Set("OverheatCool2", parameters.OverheatCool2);
        MatchRules.Set("ShootingFrequency", parameters.GunSpeed + (GetWaterGunType == WaterGun ? 2 : 0));
    }

    protected override void TellSettings() =>
        EventMachine.SendEvent(EventID_UpdateRoomUI, IsOnHost, GetTime, GetArmor, GetWaterGunType, SpeedLevel);
}
