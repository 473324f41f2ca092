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

    /// <summary>How each player's robot went down last.</summary>
    readonly Dictionary<int, Fall> mFalls = [];

    /// <summary>The pace of each player's hits. A bad line may report many of them at once.</summary>
    readonly Dictionary<int, Pace> mShots = [];

    /// <param name="RisesAt">The time before which the robot can't be up again, whatever its player says.</param>
    /// <param name="HasRisen">Whether its player has said that it is up again.</param>
    /// <param name="IsCredited">Whether somebody was credited with it.</param>
    readonly record struct Fall(double RisesAt, bool HasRisen = false, bool IsCredited = false);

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
    protected abstract void Credit(BattlePlayer shooter, float damage, bool knocksOut);

    /// <summary>Called in play, once each time that a player's robot goes down.</summary>
    protected virtual void OnDown(int player) { }

    void OnHealth(int player, float health)
    {
        bool hasFallen = mFalls.TryGetValue(player, out var last);
        if (health != 0)
        {
            if (hasFallen) mFalls[player] = last with { HasRisen = true };
        }
        else if (IsPlaying && (!hasFallen || last.HasRisen && Scene.Time >= last.RisesAt))
        {
            mFalls[player] = new(Scene.Time + LyingSeconds);
            OnDown(player);
        }
    }

    /// <summary>
    /// The player who was hit reports it, and might do another a favour: so hits come no faster and cost no more than the rules say,
    /// and only one of them knocks a robot out.
    /// </summary>
    void OnRobotDamageDone(int attacker, int target, float damage, bool isDown)
    {
        if (!IsPlaying || GetPlayer<BattlePlayer>(attacker) is not { } shooter) return;
        if (shooter.TeamID == GetPlayer<BattlePlayer>(target)?.TeamID) return;
        mShots.TryAdd(attacker, new(IRoomLine.TimeoutSeconds));
        if (!mShots[attacker].Takes(Scene.Time, 1f / Math.Max(1, GameRules.Match.ShootingFrequency.Value))) return;
        float counted = Math.Min(damage, GameRules.Match.Hit.Value);
        bool knocksOut = mFalls.TryGetValue(target, out var fall) && isDown && !fall.IsCredited;
        Credit(shooter, counted, knocksOut);
        RpcAttackSuccess(attacker, counted);
        if (!knocksOut) return;
        mFalls[target] = fall with { IsCredited = true };
        EventMachine.SendEvent(EventID_UI2PublicScreenInfo, BattlePublicScreenInfoType.Kill, attacker, target);
        RpcKillSuccess(attacker, target);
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
