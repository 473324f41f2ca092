/*
 * Referees a race by looking at all players every PassSeconds. Each look of JudgePlaying sorts
 * them, sends the ranking if it changed and gives ranks to new finishers. Countdown runs beside it
 * and hands the clock to every player, and the first finisher starts FinalCount, which sets
 * mIsTimeUp. Setting mIsRaceOver ends both, after which JudgeSettlement sends the results.
 * LastPlayersRank carries the order from one look to the next.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleRaceEventID;

namespace Wheelhouse.Battle;

/// <summary>Referees a race. It ends when all who are present have finished, or by the countdown that the first finisher starts.</summary>
public sealed class BattleJudgeRace : BattleJudge
{
    const int ClockStepMilliseconds = 40, FinalSeconds = 10;
    const float PassSeconds = 0.1f;

    readonly Synced<long> mTime;
    readonly Synced<bool> mIsRaceOver;
    readonly Action<string> RpcInitRealTimeRankUI, RpcUpdateRealTimeRankUI;
    readonly Action<int> RpcFinalCountDown;
    readonly Action<IReadOnlyList<RaceResult>> RpcSynchronousResult;

    /// <summary>The players who have finished, in the order of their ranks. The rank of one who has left stays taken.</summary>
    readonly List<BattlePlayerRace> passPlayers = [];

    /// <summary>The players' ids in the race order of the last look.</summary>
    int[] LastPlayersRank = [];
    bool mIsTimeUp;

    public BattleJudgeRace()
    {
        mTime = Sync(0L, TimeChange, static time => time >= 0);
        mIsRaceOver = Sync(false, SetIsRaceOVer);
        RpcInitRealTimeRankUI = HostCall<string>(static text => EventMachine.SendEvent(EventID_InitRealTimeRankUI, text));
        RpcUpdateRealTimeRankUI = HostCall<string>(static text => EventMachine.SendEvent(EventID_UpdateRealTimeRankUI, text));
        RpcFinalCountDown = HostCall<int>(static left =>
        {
            // FinalCount tells exactly these numbers, from FinalSeconds down to 0.
            Require(left is >= 0 and <= FinalSeconds);
            EventMachine.SendEvent(EventID_FinalCountDown, left);
        });
        RpcSynchronousResult = ResultCall<RaceResult>(() => Time);
    }

    /// <summary>The race clock, in milliseconds.</summary>
    public long Time => mTime.Value;

    public override bool IsOver => mIsRaceOver.Value;

    List<BattlePlayerRace> battlePlayers => GetAllPlayers<BattlePlayerRace>();
    bool isAnyPlayerGetFinal => passPlayers.Count > 0;

    protected override void ServerStart() { }

    protected override IEnumerator<Wait> JudgePlaying()
    {
        // Before the first checkpoint nobody differs in checkpoints, so the places 0, 1, 2 stand
        // in as times and give the starting order. This has to precede the first InRaceOrder.
        foreach (var (place, player) in battlePlayers.Index()) player.CurrentCheckPointTime = place;
        Run(Countdown());
        var players = InRaceOrder();
        LastPlayersRank = IdsOf(players);
        RpcInitRealTimeRankUI(RankText(players));
        State = state.Playing;
        // The end is judged on the list of the look just made. An empty list ends the race too,
        // since TrueForAll is true for it.
        do
        {
            yield return Wait.Seconds(PassSeconds);
            players = InRaceOrder();
            TellRanking(players);
            // Goes through the players in race order, so of two who finish within the same look
            // the one ahead gets the better rank.
            foreach (var player in players) RankIfFinished(player);
        }
        while (!mIsTimeUp && !players.TrueForAll(static player => player.IsRaceOver));

        // Countdown and FinalCount watch IsOver and stop on this; the handler of the value raises
        // EventID_BattleEnd.
        mIsRaceOver.Value = true;
        if (players is [.., { IsRaceOver: true } last]) last.CurrentCheckPointTime = Time;
        foreach (var player in players.Where(static player => !player.IsRaceOver)) player.FinalRank = BattlePlayerRace.NotFinished;
        State = state.GameEnd;
    }

    protected override IEnumerator<Wait> JudgeSettlement()
    {
        yield return Wait.Seconds(0.1f);
        RpcSynchronousResult(battlePlayers.ConvertAll(static p => new RaceResult(
            p.ID, p.TeamID, p.HP, p.Name, p.AvaterID, p.ColorID, p.FinalRank, (int)p.CurrentCheckPointTime, p.CurrentCheckPointID)));
        yield return Wait.Seconds(3);
    }

    static void TimeChange(long time) => EventMachine.SendEvent(BattleEventID.EventID_BattleTimeChange, time);

    static void SetIsRaceOVer(bool over)
    {
        if (over) EventMachine.SendEvent(BattleEventID.EventID_BattleEnd, BattlePlayerRace.NotFinished);
    }

    static int[] IdsOf(List<BattlePlayerRace> players) => [.. players.Select(static player => player.ID)];

    static string RankText(List<BattlePlayerRace> players) =>
        RaceStanding.RealTimeRankText(players.Select(static p => new RaceStanding(p.Name, p.CurrentCheckPointID, p.ColorID, p.ID)));

    List<BattlePlayerRace> InRaceOrder()
    {
        // Of two who are equal, the one that was ahead stays ahead
        var players = battlePlayers.OrderBy(static p => RaceOrder.Key(p.CurrentCheckPointID, p.CurrentCheckPointTime));
        // A player missing from the last look has index -1 and so comes before its equals. At the
        // first call this holds for all, and the stable sort keeps them as they were.
        return [.. players.ThenBy(player => Array.IndexOf(LastPlayersRank, player.ID))];
    }

    void TellRanking(List<BattlePlayerRace> players)
    {
        int[] CurrentPlayersRank = IdsOf(players);
        var moved = players.FindAll(static player => player.CurrentCheckPointIDChange);
        // A checkpoint can leave the order as it was and still change the text, which contains the
        // checkpoint counts; hence both tests.
        bool isRankUpdate = moved.Count > 0 || !CurrentPlayersRank.SequenceEqual(LastPlayersRank);
        if (!isRankUpdate) return;
        // Cleared so that the next look finds only checkpoints taken since this one.
        foreach (var player in moved) player.CurrentCheckPointIDChange = false;
        RpcUpdateRealTimeRankUI(RankText(players));
        foreach (var (player, passed) in RaceOrder.Overtakes(LastPlayersRank, CurrentPlayersRank))
        {
            // The two places come from different lists. If [4, 7] has become [7, 4] and 7 passed
            // 4, now is 0, the new place of 7, and before is 0, the old place of 4.
            int now = Array.IndexOf(CurrentPlayersRank, player), before = Array.IndexOf(LastPlayersRank, passed);
            Debuger.Log($"Surpass: i:{now} id:{player}---> j:{before}  id:{passed}");
            EventMachine.SendEvent(BattleEventID.EventID_UI2PublicScreenInfo, BattlePublicScreenInfoType.Surpass, player, passed);
        }
        // Replaced last, because the overtakes above are found against the old order. The early
        // return may skip this, as the order is then the same.
        LastPlayersRank = CurrentPlayersRank;
    }

    void RankIfFinished(BattlePlayerRace player)
    {
        // A player who already has a rank keeps it, though each later look finds it finished
        // again.
        if (!player.IsRaceOver || player.FinalRank != BattlePlayerRace.Unranked) return;
        // Asked before the player is added, so only the first finisher starts the final count.
        if (!isAnyPlayerGetFinal) Run(FinalCount());
        passPlayers.Add(player);
        player.FinalRank = passPlayers.Count;
    }

    /// <summary>The race clock counts frames, because waits of 40 ms would each last 50.</summary>
    IEnumerator<Wait> Countdown()
    {
        long first = Scene.Frame;
        SetTime(0);
        while (!IsOver)
        {
            // Whole-number division rounds down to steps of 40 ms, at 60 frames a second: 7 frames
            // give 116 ms, then 2 steps, so 80. The clock is written only when a new step is
            // reached.
            long time = (Scene.Frame - first) * 1000 / 60 / ClockStepMilliseconds * ClockStepMilliseconds;
            if (time != Time) SetTime(time);
            yield return Wait.Frame;
        }
    }

    void SetTime(long time)
    {
        mTime.Value = time;
        // Players need the copy because BattlePlayerRace takes its checkpoint times from RaceTime,
        // and the host accepts none that lies beyond it.
        foreach (var player in Room.All<BattlePlayerRace>()) player.RaceTime = time;
    }

    IEnumerator<Wait> FinalCount()
    {
        // The wait comes before each number, so 10 is told after one second and 0 after eleven;
        // only then is the time up.
        for (int left = FinalSeconds; left >= 0; left--)
        {
            yield return Wait.Seconds(1);
            if (IsOver) yield break;
            RpcFinalCountDown(left);
        }
        mIsTimeUp = true;
    }
}
