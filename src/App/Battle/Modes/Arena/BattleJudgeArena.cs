/*
 * Runs a match as two coroutines. JudgePlaying starts the clock, waits for it to run out and sets
 * mIsGameOver, whose handler raises EventID_BattleEnd; JudgeSettlement then ranks once more and
 * sends the results. In between, EventID_UpdateRank leads to OnUpdateRank, which sorts the
 * players, writes each Rank and sends the list to the screens as text. CreditHit and
 * CreditKnockOut only raise what a shooter may claim; the score moves when BattlePlayerArena
 * grants the claim.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleArenaEventID;

namespace Wheelhouse.Battle;

/// <summary>Referees the Arena: all against all until the clock runs out, ranked after every change of a score.</summary>
public sealed class BattleJudgeArena : FightJudge
{
    /// <summary>The result with which every Arena match ends.</summary>
    public const int Finished = 1;

    readonly Synced<bool> mIsGameOver;
    readonly Action<int, string> RpcUpdateRankUI;
    readonly Action<IReadOnlyList<ArenaResult>> RpcSynchronousResult;

    public BattleJudgeArena() : base(timeBeforePlay: 0)
    {
        mIsGameOver = Sync(false, SetIsGameOVer);
        RpcUpdateRankUI = HostCall<int, string>(static (count, list) =>
        {
            // The count travels beside the text, so a list that does not read back as that many
            // entries is stopped before it reaches the screens.
            Require(TaggedFieldText.Read<ArenaRank>(count, list).Count == count);
            EventMachine.SendEvent(EventID_UpdateRankUI, count, list);
        });
        RpcSynchronousResult = ResultCall<ArenaResult>(() => SecondsLeft);
    }

    public override bool IsOver => mIsGameOver.Value;

    /// <summary>
    /// Cut to whole seconds just as mTotalBadJnjured in BattlePlayerArena is, so that both work
    /// with the same number.
    /// </summary>
    protected override float LyingSeconds => (int)new BattleParamEntity().DeadToInjured;

    List<BattlePlayerArena> mArenaPlayers => GetAllPlayers<BattlePlayerArena>();

    protected override void ServerStart()
    {
        base.ServerStart();
        Handlers.Bus(EventID_UpdateRank, OnUpdateRank);
        Handlers.Bus(BattleEventID.EventID_DestroyBattlePlayer, OnDestroyBattlePlayer);
    }

    protected override IEnumerator<Wait> JudgePlaying()
    {
        Run(Countdown());
        UpdateRank();
        while (SecondsLeft > 0)
        {
            yield return Wait.Seconds(0.1f);
            State = state.Playing;
        }
        // Ranks are settled before the end is told, because OnBattleEnd in BattlePlayerArena shows
        // Rank as it then stands.
        UpdateRank();
        mIsGameOver.Value = true;
        State = state.GameEnd;
    }

    protected override IEnumerator<Wait> JudgeSettlement()
    {
        UpdateRank();
        yield return Wait.Seconds(1);
        RpcSynchronousResult(mArenaPlayers.ConvertAll(static p => new ArenaResult(
            p.ID, p.TeamID, p.AvaterID, p.ColorID, p.Name, p.HP, p.DamageDone, p.KillCount, p.DeadCount, p.Score, p.Rank)));
        yield return Wait.Seconds(2);
    }

    protected override void CreditHit(BattlePlayer shooter, float damage) => ((BattlePlayerArena)shooter).Credit(damage, kills: 0);

    protected override void CreditKnockOut(BattlePlayer shooter) => ((BattlePlayerArena)shooter).Credit(damage: 0, kills: 1);

    static void SetIsGameOVer(bool over)
    {
        if (over) EventMachine.SendEvent(BattleEventID.EventID_BattleEnd, Finished);
    }

    static void OnDestroyBattlePlayer() => UpdateRank();

    static void UpdateRank() => EventMachine.SendEvent(EventID_UpdateRank);

    /// <summary>Players that are equal in everything stay in the order of their ids, so that ranking again changes nothing.</summary>
    void OnUpdateRank()
    {
        List<ArenaRank> ranks = [];
        foreach (var player in mArenaPlayers.OrderByDescending(static player => player.RankKey))
        {
            // Read before the player is added, so the first gets 1. Players with equal keys still
            // get different ranks, such as 2 and 3.
            player.Rank = ranks.Count + 1;
            ranks.Add(new(player.ID, player.TeamID, player.Rank, player.ColorID, player.Name, player.Score));
        }
        RpcUpdateRankUI(ranks.Count, TaggedFieldText.Write(ranks));
    }
}
