/*
 * Keeps one player's counters and handles its robot's going down, revival and markers. When the
 * owner's robot scores, a bus event leads to a command and a sound; on the host, ClaimDamage and
 * ClaimKill grant the command only as far as the referee has called Credit before. Count then
 * raises the synced counter and sends EventID_UpdateRank, on which BattleJudgeArena ranks everyone
 * by RankKey. Deaths need no credit: ChangeHP sends CmdDead itself.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleArenaEventID;

namespace Wheelhouse.Battle;

/// <summary>A player in the Arena. Its rules run on its owner's machine; its counters are raised on the host.</summary>
public sealed class BattlePlayerArena : BattlePlayer
{
    public readonly Action CmdDead;
    public readonly Action<int> CmdRobotKilled;
    public readonly Action<float> CmdDamageDone;

    /// <summary>The room's parameters. Every copy has them, because the host scores all players by them.</summary>
    readonly BattleParamEntity mParameters = new();
    readonly Synced<float> mDamageDone;
    readonly Synced<int> mKillCount, mDeadCount, mRank, mWaterGunType;
    readonly Revival mRevival;
    readonly PlayerColor mColor;
    readonly RandomSkillSlot mRandomSkill;

    /// <summary>On the host: what the referee has credited and the player has not claimed yet.</summary>
    float mDueDamage;
    int mDueKills;

    public BattlePlayerArena()
    {
        mDamageDone = Sync(0f);
        mKillCount = Sync(0);
        mDeadCount = Sync(0);
        mRevival = new(this, mParameters.ReviveGodTime);
        // Stays -1 until the referee first ranks the players; its ranks begin at 1.
        mRank = Sync(-1, isValid: static rank => rank is >= -1 and <= AutoNetworkManager.PlayerSlots);
        mColor = new(this);
        mRandomSkill = new(this, mParameters);
        mWaterGunType = Sync((int)ZylGunType.Infrared);

        CmdDead = Command(() => Count(mDeadCount, DeadCount + 1));
        // The target's id is dropped, because only the number of credited knock-outs decides
        // whether the claim counts.
        CmdRobotKilled = Command<int>(_ => ClaimKill());
        CmdDamageDone = Command<float>(ClaimDamage);
    }

    public float DamageDone => mDamageDone.Value;
    public int KillCount => mKillCount.Value;
    public int DeadCount => mDeadCount.Value;
    public int Rank { get => mRank.Value; internal set => mRank.Value = value; }
    public int ColorID => mColor.ColorID;
    public Action<int> CmdSetColorID => mColor.CmdSetColorID;
    public int WaterGunType => mWaterGunType.Value;
    public int RandomSkillID => mRandomSkill.RandomSkillID;
    /// <summary>
    /// Worked out anew from the three synced counters at each call, so it needs no synced value of
    /// its own and cannot disagree with them.
    /// </summary>
    public int Score => Achieved.Points(mParameters);

    /// <summary>
    /// Tuples compare item by item from the left, and the referee sorts them in descending order,
    /// so a later item matters only when all before it are equal.
    /// </summary>
    internal (int, int, int, float) RankKey => Achieved.RankKey(mParameters);

    protected override float SkillPause => mRandomSkill.Pause;
    protected internal override (MarkerLayout, int) Boards => (MarkerLayout.Arena, 0);

    /// <summary>
    /// ArmorEnable depends on the gun that Prepare copied from the seat: true for WaterGun, false
    /// for Infrared. The other three are true with either gun.
    /// </summary>
    protected internal override IEnumerable<(int, int)> RulesOfPlay =>
    [
        GameRules.Match.ArmorEnable.With(WaterGunType == (int)ZylGunType.WaterGun),
        GameRules.Match.IrEnable.With(true), GameRules.Match.BloodCalcEnable.With(true), GameRules.Match.StickEnable.With(true),
    ];

    ArenaScore Achieved => new(KillCount, DeadCount, DamageDone);

    /// <summary>Seconds from going down until the robot may limp.</summary>
    int mTotalBadJnjured => (int)mParameters.DeadToInjured;

    protected internal override void Prepare(AutoLobbyPlayer seat)
    {
        base.Prepare(seat);
        var arena = (BattleLobbyPlayerArena)seat;
        mColor.ColorID = arena.GetColorID;
        mWaterGunType.Value = arena.GetWaterGunType;
    }

    /// <summary>Credits the player with hits and knock-outs, on the host. No more of what the player claims counts.</summary>
    internal void Credit(float damage, int kills)
    {
        // Nothing visible changes yet. Two hits of 20 leave 40 to be claimed, and DamageDone rises
        // only when ClaimDamage runs.
        mDueDamage += damage;
        mDueKills += kills;
    }

    protected override void PlayerStart()
    {
        base.PlayerStart();
        mColor.Show();
        mRandomSkill.Begin();
        this.Bus(BattleEventID.EventID_RobotAttackSuccess, OnRobotAttackSuccess);
        this.Bus(BattleEventID.EventID_RobotKillSuccess, OnRobotKillSuccess);
    }

    protected override void ChangeHP(float hp)
    {
        // Other changes of health end here, so the death count, the wait and the sound belong to
        // going down and not to each hit.
        if (!mRevival.GoesDown(hp)) return;
        CmdDead();
        Run(mRevival.IBadInjuredCD(mTotalBadJnjured,
            static (passed, all) => EventMachine.SendEvent(EventID_BadInjuredCD, passed, all)));
        EventMachine.SendEvent(EventID_RobotDead);
        PlaySound("sfx_battle_death");
    }

    protected internal override void OnRobotCatchMarker(List<ZylVisionRect> markers)
    {
        foreach (var marker in markers)
        {
            if (mRevival.RevivesAt(marker))
            {
                EventMachine.SendEvent(EventID_RobotRevive, marker);
                PlaySound("sfx_battle_revive");
            }
            // IsDown is read after RevivesAt has seen the same marker, so the answer already takes
            // a revival by it into account. A robot that is down picks up no skill.
            if (!mRevival.IsDown) mRandomSkill.PickUpAt(marker);
        }
    }

    protected internal override void OnBattleEnd(int result)
    {
        mController.SendBattleEnd(result);
        if (result == BattleJudgeArena.Finished) EventMachine.SendEvent(EventID_ShowFinalRankUI, Rank);
    }

    void OnRobotAttackSuccess(int attacker, float damage)
    {
        // The event names its attacker, and a hit by someone else must not be claimed for this
        // player.
        if (attacker != ID) return;
        CmdDamageDone(damage);
        PlaySound("sfx_battle_hit_sucess");
    }

    void OnRobotKillSuccess(int killer, int target)
    {
        if (killer != ID) return;
        CmdRobotKilled(target);
        PlaySound("sfx_battle_kill_sucess");
        EventMachine.SendEvent(EventID_KillUI);
    }

    void ClaimDamage(float damage)
    {
        Require(BattleValues.IsDamage(damage));
        // With 50 due, a claim of 30 counts in full and leaves 20; a second claim of 30 counts as
        // 20 and leaves 0; a third counts nothing and causes no new ranking. The part of a claim
        // above what is due is not kept for later.
        float due = Math.Min(damage, mDueDamage);
        mDueDamage -= due;
        if (due > 0) Count(mDamageDone, DamageDone + due);
    }

    void ClaimKill()
    {
        // One claim uses up one credited knock-out, and a claim without credit is passed over
        // silently.
        if (mDueKills == 0) return;
        mDueKills--;
        Count(mKillCount, KillCount + 1);
    }

    void Count<T>(Synced<T> counter, T value)
    {
        // Once the game is over the counters stand still, so late commands cannot change the final
        // ranking.
        if (IsGameOver) return;
        counter.Value = value;
        EventMachine.SendEvent(EventID_UpdateRank);
    }

    static void PlaySound(string name) => EventMachine.SendEvent(EventID_PlaySound, name);
}
