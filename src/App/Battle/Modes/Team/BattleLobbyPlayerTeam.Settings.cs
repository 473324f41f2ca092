/*
 * Keeps the settings of a Team room and turns them into the rules of the match. A change on the
 * room page arrives as an event, and its handler makes the host call, which stores the synced
 * value and then runs UpdateJudgeInfo. There the host's seat passes the values to the screens,
 * BattleData and GameRules. HearSettings is called only on the host's machine.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>The room's settings, and the rules that follow from them.</summary>
public sealed partial class BattleLobbyPlayerTeam
{
    /// <summary>
    /// Time is in minutes and health in hundreds, as on the room page. OnRestore sends these same
    /// values.
    /// </summary>
    const int StartGun = (int)ZylGunType.Infrared, StartMinutes = 3, StartHealth = 8;

    readonly Synced<int> mWaterGunType, mGameTime, mMaxHp, mReviveEnable, mStronghold;
    readonly Action<int> RpcWaterGunType, RpcGameTime, RpcMaxHp, RpcReviveEnable, RpcStronghold;

    /// <summary>Declares a setting and the host call that changes it. The value itself is for those who join later.</summary>
    (Synced<int>, Action<int>) Setting(int start, int least, int most)
    {
        // Both bounds are allowed values; a game time of 1 to 10 accepts 1 and 10.
        var value = Sync(start, isValid: wanted => wanted >= least && wanted <= most);
        return (value, HostCall<int>(wanted =>
        {
            // Stored first, because UpdateJudgeInfo reads the synced values and would otherwise
            // pass on the old one.
            value.Value = wanted;
            UpdateJudgeInfo();
        }));
    }

    void HearSettings()
    {
        this.Bus(EventID_UI2ChangeGunTyp, OnChangeGuntype);
        this.Bus(EventID_UI2ChangeGameTime, OnChangeGameTime);
        this.Bus(EventID_UI2ChangeMaxHp, OnChangeMaxHP);
        this.Bus(EventID_UI2ChangeReviveEnable, OnChangeReviveEnable);
        this.Bus(EventID_UI2ChangeStronghold, OnChangeStronghold);
        this.Bus(BattleEventID.EventID_UIConfigurationRestore, OnRestore);
    }

    /// <summary>The rules of a new room again, also those that the room page shows.</summary>
    void OnRestore()
    {
        ConfigurationManager.ResetAllConfiguration();
        ConfigueRobot();
        RpcWaterGunType(StartGun);
        RpcGameTime(StartMinutes);
        RpcMaxHp(StartHealth);
    }

    void OnChangeGuntype(int gun) => RpcWaterGunType(gun);
    void OnChangeGameTime(int minutes) => RpcGameTime(minutes);
    void OnChangeMaxHP(int hundreds) => RpcMaxHp(hundreds);
    void OnChangeReviveEnable(int enabled) => RpcReviveEnable(enabled);

    void OnChangeStronghold(int mask)
    {
        Debuger.LogWarning($"OnChangeStronghold:{mask}");
        RpcStronghold(mask);
    }

    void UpdateJudgeInfo()
    {
        // Each seat carries its own copy of the settings. Without this test a guest's seat, still
        // at its start values, would overwrite the host's rules.
        if (!IsHost) return;
        int gun = mWaterGunType.Value, minutes = mGameTime.Value, health = mMaxHp.Value;
        EventMachine.SendEvent(EventID_UpdateLobbyJudgeInfo, IsMine, gun, minutes, health, mReviveEnable.Value, mStronghold.Value);
        BattleData.Write(BattleData.HostJudgeData, "localplayer",
            BattleData.ReviveEnable.With(mReviveEnable.Value == 1), BattleData.Stronghold.With(mStronghold.Value),
            BattleData.GunType.With(gun));
        GameRules.Match.Gun.Value = (ZylGunType)gun;
        // The rules count in milliseconds and single health points: 3 minutes become 180,000, and
        // a health of 8 becomes 800 below.
        GameRules.Match.Time.Value = minutes * 60_000;
        GameRules.Match.MaxHP.Value = health * 100;
    }

    static void ConfigueRobot()
    {
        // Comes before the assignments, so that the values set below are the ones that stand.
        MatchRules.SwitchOff();
        GameRules.Match.MaxSpeed.Value = SpeedLevels.Medium;
        GameRules.Match.IrEnable.Value = true;   // an Arena room leaves it off
        MatchRules.SetSkills(vertigo: 1.5f, blindness: 1.5f, speedUp: 2, invincible: 2);
    }
}
