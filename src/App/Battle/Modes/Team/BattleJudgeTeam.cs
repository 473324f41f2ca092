/*
 * Referees the match on the host and passes its decisions to the screens. ServerStart sets up the
 * strongholds and hears the two events that players' commands raise there: a marker seen and a
 * marker held. Each is answered by a host call that becomes an event for the screens. JudgePlaying
 * runs the clock and tests for an end, then writes mWinTeamID, whose change handler raises
 * EventID_BattleEnd; JudgeSettlement sends the players' results after that. Progress moves only in
 * OnHoldStronghold, so elsewhere mStrongholds serves just to tell which markers are played for.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>Referees a Team match, until the clock runs out, a team is wiped out or one holds all strongholds.</summary>
public sealed class BattleJudgeTeam : FightJudge
{
    /// <summary>
    /// Must differ from the team ids and from Teams.Draw (-1), because a draw is a decision too and
    /// has to end the match.
    /// </summary>
    const int Undecided = -1000;

    /// <summary>What became of a hold: the stronghold moved, it could not, or there is none.</summary>
    const int Moved = 1, Full = 0, Unknown = -1;

    /// <summary>
    /// Pause between two tests for an end, so a match can run on for about this long after its last
    /// stronghold falls.
    /// </summary>
    const float TestSeconds = 0.25f;

    readonly Synced<int> mWinTeamID;
    readonly Action<int, int, int> RpcStrongHoldState;
    readonly Action<int, int, string, int, float, int> RpcHoldStrongholdResult;
    readonly Action<IReadOnlyList<TeamResult>> RpcSynchronousResult;
    readonly Action RpcInitStrongHoldState;
    /// <summary>
    /// Until InitStrongHoldState replaces it, the mask 0 enables no marker: nothing can be taken,
    /// and StrongHoldAllHold stays false.
    /// </summary>
    Strongholds mStrongholds = new(0);

    public BattleJudgeTeam() : base(timeBeforePlay: -1)
    {
        mWinTeamID = Sync(Undecided, BattleEnd, static team => team is Undecided or Teams.Draw or Teams.Red or Teams.Blue);
        RpcStrongHoldState = HostCall<int, int, int>(static (player, marker, mayHold) =>
            EventMachine.SendEvent(EventID_StrongholdMarkerState, player, marker, mayHold));
        RpcHoldStrongholdResult = HostCall<int, int, string, int, float, int>(static (player, team, name, marker, progress, result) =>
        {
            Require(BattleValues.IsName(name) && Math.Abs(progress) <= Strongholds.Full);
            EventMachine.SendEvent(EventID_HoldStrongholdResult, player, team, name, marker, progress, result);
        });
        RpcSynchronousResult = ResultCall<TeamResult>(() => SecondsLeft, () => mWinTeamID.Value);
        RpcInitStrongHoldState = HostCall(() =>
        {
            // The host has built its state in ServerStart. Other machines build theirs here,
            // before the event below reads which markers are enabled.
            if (!IsOnHost) InitStrongHoldState();
            EventMachine.SendEvent(
                EventID_InitStrongholdStatus, [.. Strongholds.Markers.Select(marker => mStrongholds.IsEnabled(marker) ? 1 : 0)]);
        });
    }

    public override bool IsOver => mWinTeamID.Value != Undecided;

    /// <summary>
    /// Without revival the wait is endless, so a robot that is down stays down.
    /// </summary>
    protected override float LyingSeconds => BattleData.ReviveEnable.Value ? BattlePlayerTeam.mTotalBadJnjured : float.PositiveInfinity;

    static int Mask => BattleData.Stronghold.Value;

    /// <summary>The team that is left when the other has no robot in play. With revival the strongholds decide, if there are any.</summary>
    int Survivor => BattleData.ReviveEnable.Value && Mask != 0 ? Teams.BothSurvive
        : Teams.JudgeTeamDead(GetAllPlayers<BattlePlayerTeam>().ConvertAll(static player => (player.TeamID, player.HP != 0)));

    protected override void ServerStart()
    {
        base.ServerStart();
        InitStrongHoldState();
        Handlers.Bus(EventID_CatchStrongholdMarker, OnCatchStrongholdMarker);
        Handlers.Bus(EventID_HoldStronghold, OnHoldStronghold);
    }

    protected override IEnumerator<Wait> JudgePlaying()
    {
        RpcInitStrongHoldState();
        var clock = Run(Countdown());
        // The loop below ends on the first of three: no time left, a Survivor other than
        // BothSurvive, or one team holding all strongholds. With revival on and a mask above 0,
        // Survivor can't end it.
        State = state.Playing;
        while (SecondsLeft > 0 && Survivor == Teams.BothSurvive && !mStrongholds.StrongHoldAllHold) yield return Wait.Seconds(TestSeconds);
        if (Survivor != Teams.BothSurvive) Debuger.LogWarning($"JudgeTeamDead:{Survivor}");
        if (mStrongholds.StrongHoldAllHold) Debuger.Log("全部据点 被抢占");
        Debuger.LogWarning($"Time:{SecondsLeft} Judge:{Survivor} StrongHoldAllHold:{mStrongholds.StrongHoldAllHold}");
        // The clock stops before the settlement, because the result call reads SecondsLeft later
        // and should report the time at which play ended.
        clock.Stop();
        State = state.GameEnd;
        // What ended the match plays no part. Strongholds are compared first and knock-outs only
        // on a tie: red with 2 and 1 beats blue with 1 and 9, and equal pairs give Draw.
        mWinTeamID.Value = Teams.Winner(ScoreOf(Teams.Red), ScoreOf(Teams.Blue));
    }

    protected override IEnumerator<Wait> JudgeSettlement()
    {
        // HoldCount adds up fractions of points; the cast drops the rest, so 59.8 is reported as
        // 59.
        RpcSynchronousResult(GetAllPlayers<BattlePlayerTeam>().ConvertAll(static p => new TeamResult(
            p.ID, p.TeamID, p.HP, p.DamageDone, p.Name, p.AvaterID, p.KillCount, p.DeadCount, (int)p.HoldCount)));
        yield return Wait.Seconds(3);
    }

    protected override void CreditHit(BattlePlayer shooter, float damage) => ((BattlePlayerTeam)shooter).DamageDone += damage;

    protected override void CreditKnockOut(BattlePlayer shooter) => ((BattlePlayerTeam)shooter).KillCount++;

    /// <summary>
    /// A player who can't be found any more is passed over.
    /// </summary>
    protected override void OnDown(int player) => GetPlayer<BattlePlayerTeam>(player)?.DeadCount += 1;

    static void BattleEnd(int winner)
    {
        Debuger.LogWarning("BattleEnd");
        if (winner != Undecided) EventMachine.SendEvent(BattleEventID.EventID_BattleEnd, winner);
    }

    void InitStrongHoldState()
    {
        mStrongholds = new(Mask);
        Debuger.LogWarning($"InitStrongHoldState:{Mask}");
        Debuger.LogWarning($"NeedHoldHum:{mStrongholds.mNeedHoldNum}");
    }

    (int Strongholds, int Kills) ScoreOf(int team) =>
        (mStrongholds.HeldBy(team), Room.All<BattlePlayerTeam>().Where(p => p.TeamID == team).Sum(static p => p.KillCount));

    /// <summary>
    /// A stronghold in the opponent's full possession can be taken; one that the player's own team
    /// already holds in full can't.
    /// </summary>
    bool CanTake(BattlePlayerTeam player, int marker) => IsPlaying && player.HP != 0 && mStrongholds.CanTake(player.TeamID, marker);

    void OnCatchStrongholdMarker(int id, int marker)
    {
        if (Strongholds.IsMarker(marker) && GetPlayer<BattlePlayerTeam>(id) is { } player)
            RpcStrongHoldState(id, marker, CanTake(player, marker) ? 1 : 0);
    }

    /// <summary>
    /// Answers each report of a known player, even when nothing moved, so that the screens can show
    /// why.
    /// </summary>
    void OnHoldStronghold(int id, int team, int marker, float seconds)
    {
        if (GetPlayer<BattlePlayerTeam>(id) is not { } player) return;
        int result = Unknown;
        if (CanTake(player, marker))
        {
            result = Moved;
            // Credits only the points really moved: blue holding for 0.5 seconds at 95 would gain
            // 10, but stops at 100 and earns 5.
            player.HoldCount += mStrongholds.Hold(team, marker, seconds);
        }
        else if (Strongholds.IsMarker(marker))
        {
            // Also the answer when play isn't running, the player is down or the stronghold isn't
            // played for. Unknown is left for markers that are no stronghold.
            result = Full;
        }
        RpcHoldStrongholdResult(id, team, player.Name, marker, mStrongholds.ProgressOf(marker), result);
        // Tested again because the hold above may just have filled the stronghold.
        if (!CanTake(player, marker)) player.EndHold();
    }
}
