using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>The referee of a mode in which robots fight for a fixed time: it has the clock, and tells hits and knock-outs.</summary>
public abstract class FightJudge : BattleJudge
{
    readonly Synced<int> mTime;
    readonly Action<int, float> RpcAttackSuccess;
    readonly Action<int, int> RpcKillSuccess;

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

    protected override void ServerStart()
    {
        Handlers.Bus(EventID_RobotDamageDone, (int attacker, int target, float damage, bool isDown) =>
        {
            if (!IsOver) OnRobotDamageDone(attacker, target, damage, isDown);
        });
    }

    protected virtual void OnRobotDamageDone(int attacker, int target, float damage, bool isDown)
    {
        RpcAttackSuccess(attacker, damage);
        if (!isDown) return;
        EventMachine.SendEvent(EventID_UI2PublicScreenInfo, BattlePublicScreenInfoType.Kill, attacker, target);
        RpcKillSuccess(attacker, target);
    }

    protected IEnumerator<Wait> Countdown()
    {
        mTime.Value = Math.Max(0, MatchRules.Get("Time") / 1000);
        while (SecondsLeft > 0)
        {
            yield return Wait.Seconds(1);
            mTime.Value--;
        }
    }

    static void TimeChange(int left) => EventMachine.SendEvent(EventID_BattleTimeChange, left);
}
