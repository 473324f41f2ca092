using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>A player of the red or the blue team. Its rules run on its owner's machine; the referee raises its counters.</summary>
public sealed class BattlePlayerTeam : BattlePlayer
{
    /// <summary>The results that a robot knows.</summary>
    const int Lost = 0, Won = 1, Drawn = 2;

    /// <summary>Seconds from going down until the robot may limp.</summary>
    internal const int mTotalBadJnjured = 3;

    const float RandomSkill_CD = 3;

    /// <summary>The most that one report may hold a stronghold for. Honest ones come many times a second.</summary>
    const float LongestHold = 1;

    /// <summary>Seconds until a burst of invincibility is taken back.</summary>
    const int mGoldSkillCD = 3;

    /// <summary>Seconds for which the robot lets an invincibility last: in a burst, and usually.</summary>
    const float BurstSeconds = 5, UsualInvincibleSeconds = 2;

    /// <summary>Seconds for which nobody can hit a robot that was revived.</summary>
    const float SafeSeconds = 3;

    static readonly int[] RandomSkill_Skill_IDs = [1101, 1102, 1103, 1104];

    public readonly Action CmdHoldCount;
    public readonly Action<int> CmdRobotCatchMarker;
    public readonly Action<int, float> CmdHoldStrongHold;

    readonly Synced<float> mDamageDone, mHoldCount;
    readonly Synced<int> mKillCount, mDeadCount;
    readonly Revival mRevival;
    readonly RandomSkillSlot mRandomSkill;
    readonly Turnstile mHolds;
    bool mToldResult;

    public BattlePlayerTeam()
    {
        mDamageDone = Sync(0f);
        mKillCount = Sync(0);
        mHoldCount = Sync(0f);
        mDeadCount = Sync(0);
        mRevival = new(this, SafeSeconds);
        mRandomSkill = new(this, RandomSkill_Skill_IDs, RandomSkill_CD);
        mHolds = new(this);

        CmdRobotCatchMarker = Command<int>(marker => EventMachine.SendEvent(EventID_CatchStrongholdMarker, ID, marker));
        CmdHoldStrongHold = Command<int, float>((marker, seconds) =>
        {
            Require(seconds is >= 0 and <= LongestHold);
            mHolds.Pass(seconds, () => EventMachine.SendEvent(EventID_HoldStronghold, ID, TeamID, marker, seconds));
        });
        CmdHoldCount = Command(() => mHolds.Pass(1 / Strongholds.PointsPerSecond, () =>
        {
            if (!IsGameOver) HoldCount++;
        }));
    }

    // The referee counts these: a knock-out that ends the match can't wait until the shooter claims it
    public float DamageDone { get => mDamageDone.Value; internal set => mDamageDone.Value = value; }
    public int KillCount { get => mKillCount.Value; internal set => mKillCount.Value = value; }
    public int DeadCount { get => mDeadCount.Value; internal set => mDeadCount.Value = value; }

    /// <summary>The points by which it has moved strongholds.</summary>
    public float HoldCount { get => mHoldCount.Value; internal set => mHoldCount.Value = value; }

    public int RandomSkillID => mRandomSkill.RandomSkillID;

    protected override Color NoticeColor => Teams.ColorOf(TeamID);
    protected override float SkillPause => mRandomSkill.Pause;
    protected internal override (MarkerLayout, int) Boards => (MarkerLayout.Arena, 0);

    protected internal override IEnumerable<(int, int)> RulesOfPlay =>
    [
        GameRules.Match.ArmorEnable.With(BattleData.GunType.Value != (int)ZylGunType.Infrared),
        GameRules.Match.BloodCalcEnable.With(true), GameRules.Match.StickEnable.With(true),
    ];

    /// <summary>Whether the player is out: without revival a robot that is down stays so.</summary>
    protected internal override bool HasFinished => mRevival.IsDown && !BattleData.ReviveEnable.Value;

    /// <summary>
    /// Gives the own player's robot a longer invincibility at once. <see cref="IGodSkillCD"/> brings the usual length back.
    /// </summary>
    public void SendGodSkillConfig() => Course.SendInvincibleTime(BurstSeconds, accepted =>
    {
        if (accepted) mController.SendInfraredRay(GameRules.Match.Invincible.ID);
    });

    public IEnumerator<Wait> IGodSkillCD()
    {
        yield return Wait.Seconds(mGoldSkillCD);
        SendResetGodSkillConfig();
    }

    public void SendResetGodSkillConfig() => Course.SendInvincibleTime(UsualInvincibleSeconds);

    /// <summary>
    /// Drops, on the host, what still waits to be held. On a slow host that would keep the player from the next stronghold.
    /// </summary>
    internal void EndHold() => mHolds.Clear();

    protected override void PlayerStart()
    {
        base.PlayerStart();
        this.Bus(EventID_UI2HoldStronghold, OnHoldStronghold);
        mRandomSkill.Begin();
        this.Bus(BattleEventID.EventID_StartAnimEnd, static () => Debuger.Log($"开始掉血:GunType{BattleData.GunType.Value}"));
        mController.SendDetectionEnable(ZylDetectionType.Off);
    }

    protected override void ChangeHP(float hp)
    {
        Debuger.LogWarning($"ChangeHP:{BattleText.Of(hp)} isDeading:{mRevival.IsDown}");
        if (!mRevival.GoesDown(hp)) return;
        Debuger.Log("设置死亡状态");
        if (BattleData.ReviveEnable.Value) Run(mRevival.IBadInjuredCD(mTotalBadJnjured, TellBadInjuredCD));
        EventMachine.SendEvent(EventID_RobotDead);
    }

    protected internal override void OnRobotCatchMarker(List<ZylVisionRect> markers)
    {
        foreach (var marker in markers)
        {
            if (mRevival.RevivesAt(marker)) EventMachine.SendEvent(EventID_RobotRevive, marker);
            if (mRevival.IsDown) continue;
            mRandomSkill.PickUpAt(marker);
            if (!Strongholds.IsMarker(marker.GetID())) continue;
            CmdRobotCatchMarker(marker.GetID());
            EventMachine.SendEvent(EventID_GetStrongholdMaker, marker.GetID(), marker);
        }
    }

    /// <summary>Leaving also comes as result 0, so that only means "red won" once the referee has decided.</summary>
    protected internal override void OnBattleEnd(int result)
    {
        Debuger.Log($"battle----->OnBattleEnd:{result}");
        if (mToldResult) return;
        mToldResult = true;
        if (!IsGameOver) mController.SendBattleEnd(Lost);
        else if (result == Teams.Draw) mController.SendBattleEnd(Drawn);
        else mController.SendBattleEnd(result == TeamID ? Won : Lost);
    }

    void OnHoldStronghold(int marker, float seconds) => CmdHoldStrongHold(marker, seconds);

    static void TellBadInjuredCD(int passed, int all)
    {
        EventMachine.SendEvent(EventID_BadInjuredCD, passed, all);
        if (passed == all) Debuger.Log("设置重伤");
    }
}
