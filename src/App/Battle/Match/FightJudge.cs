using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>The referee of a mode in which robots fight for a fixed time: it has the clock, and tells hits and knock-outs.</summary>
public abstract class FightJudge : BattleJudge
{
    readonly Synced<int> mTime;
    readonly Action<int, float> RpcAttackSuccess;
    readonly Action<int, int> RpcKillSuccess;

    readonly Dictionary<int, Fighter> mFighters = [];

    /// <summary>What the referee knows of a player's robot, by its owner's reports.</summary>
    sealed class Fighter(FightJudge judge)
    {
        /// <summary>The hits that it lands. The last one before the end must count though a bad line brings it with others.</summary>
        public readonly Turnstile Hits = new(judge, saved: IRoomLine.TimeoutSeconds);

        /// <summary>How often it can be knocked out.</summary>
        public readonly Turnstile Falls = new(judge);

        /// <summary>Whether it is down, and whether nobody was credited with that yet.</summary>
        public bool IsDown, IsUnclaimed;
    }

    /// <param name="timeBeforePlay">What the clock holds until it starts.</param>
    protected FightJudge(int timeBeforePlay)
    {
        mTime = Sync(timeBeforePlay, TimeChange, static left => left >= -1);
        RpcAttackSuccess = HostCall<int, float>(static (attacker, damage) =>
        {
            Require(BattleValues.IsPlayer(attacker) && BattleValues.IsDamage(damage));
            EventMachine.SendEvent(EventID_RobotAttackSuccess, attacker, damage);
        });
        RpcKillSuccess = HostCall<int, int>(static (killer, target) =>
        {
            Require(BattleValues.IsPlayer(killer) && BattleValues.IsPlayer(target));
            EventMachine.SendEvent(EventID_RobotKillSuccess, killer, target);
        });
    }

    public int SecondsLeft => mTime.Value;

    /// <summary>Seconds for which a robot that went down lies at least.</summary>
    protected abstract float LyingSeconds { get; }

    protected bool IsPlaying => State == state.Playing && !IsOver;

    protected override void ServerStart()
    {
        Handlers.Bus(EventID_RobotDamageDone, OnRobotDamageDone);
        Handlers.Bus(EventID_SycnRobotInfo, (int player, int _, float health) => OnHealth(player, health));
    }

    /// <summary>Gives a player its due for a hit.</summary>
    protected abstract void CreditHit(BattlePlayer shooter, float damage);

    /// <summary>Gives a player its due for a knock-out.</summary>
    protected abstract void CreditKnockOut(BattlePlayer shooter);

    /// <summary>Called in play, once each time that a player's robot goes down.</summary>
    protected virtual void OnDown(int player) { }

    Fighter FighterOf(int player) => mFighters.TryGetValue(player, out var known) ? known : mFighters[player] = new(this);

    void OnHealth(int player, float health)
    {
        var fighter = FighterOf(player);
        if (health != 0)
        {
            fighter.IsDown = false;
        }
        else if (IsPlaying && !fighter.IsDown)
        {
            fighter.IsDown = fighter.IsUnclaimed = true;
            OnDown(player);
        }
    }

    /// <summary>
    /// The player who was hit reports it, and might do another a favour: so hits come no faster and cost no more than the rules say,
    /// only one of them knocks a robot out, and the next can't before it has been up again.
    /// </summary>
    void OnRobotDamageDone(int attacker, int target, float damage, bool isDown)
    {
        if (!IsPlaying || GetPlayer<BattlePlayer>(attacker) is not { } shooter) return;
        if (shooter.TeamID == GetPlayer<BattlePlayer>(target)?.TeamID) return;
        float counted = Math.Min(damage, GameRules.Match.Hit.Value);
        FighterOf(attacker).Hits.Pass(1f / Math.Max(1, GameRules.Match.ShootingFrequency.Value), () =>
        {
            if (!IsPlaying) return;
            CreditHit(shooter, counted);
            RpcAttackSuccess(attacker, counted);
        });
        var fallen = FighterOf(target);
        if (!isDown || !fallen.IsUnclaimed) return;
        fallen.IsUnclaimed = false;
        fallen.Falls.Pass(LyingSeconds, () =>
        {
            if (!IsPlaying) return;
            CreditKnockOut(shooter);
            EventMachine.SendEvent(EventID_UI2PublicScreenInfo, BattlePublicScreenInfoType.Kill, attacker, target);
            RpcKillSuccess(attacker, target);
        });
    }

    protected IEnumerator<Wait> Countdown()
    {
        mTime.Value = Math.Max(0, GameRules.Match.Time.Value / 1000);
        while (SecondsLeft > 0)
        {
            yield return Wait.Seconds(1);
            mTime.Value--;
        }
    }

    static void TimeChange(int left) => EventMachine.SendEvent(EventID_BattleTimeChange, (long)left);
}
