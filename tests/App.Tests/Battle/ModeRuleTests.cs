/*
 * Checks race and team rules by calling them directly with small tables of cases, without an
 * application or a network. Orders of players and holders of strongholds are written as strings of
 * digits, which Ids turns into numbers. The cases sit at the edges: the end of a lap, a tie, a
 * full stronghold, a player who has gone.
 */
using Wheelhouse.Battle;

namespace App.Tests.Battle;

/// <summary>The rules of Race and Team that need no match.</summary>
public sealed class ModeRuleTests
{
    /// <summary>
    /// One digit is one id, so "201" gives 2, 0, 1 and an empty string gives no ids.
    /// </summary>
    static int[] Ids(string digits) => [.. digits.Select(digit => digit - '0')];

    /// <summary>
    /// With 5 checkpoints to a lap, 14 passed means the fifth of lap 3 is next. The fifteenth ends
    /// the race, and the lap then reads 4.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1, false)]
    [InlineData(4, 5, 1, false)]
    [InlineData(5, 1, 2, false)]
    [InlineData(14, 5, 3, false)]
    [InlineData(15, 1, 4, true)]
    public void Checkpoints_count_lap_after_lap(int passed, int expected, int lap, bool finished)
    {
        var progress = new RaceProgress(PerLap: 5, Laps: 3, passed);
        Assert.Equal((expected, lap, finished), (progress.Expected, progress.Lap, progress.IsFinished));
    }

    /// <summary>
    /// The leader stands first. From "012" to "201" player 2 passes 0 and 1; in "12" player 0 is
    /// missing, which is no overtake.
    /// </summary>
    [Theory]
    [InlineData("012", "012", "")]
    [InlineData("012", "201", "2>0 2>1")]
    [InlineData("012", "210", "2>0 2>1 1>0")]
    [InlineData("012", "12", "")]
    [InlineData("012", "21", "2>1")]
    [InlineData("", "10", "")]
    public void An_overtake_is_passing_somebody_who_is_still_there(string before, string now, string notices) =>
        Assert.Equal(notices, string.Join(' ', RaceOrder.Overtakes(Ids(before), Ids(now)).Select(pass => $"{pass.Player}>{pass.Passed}")));

    [Fact]
    public void Results_list_finishers_then_the_others_by_time_then_those_without_a_checkpoint()
    {
        (int Rank, int Time)[] racers = [(-2, 0), (-2, 45_210), (2, 83_456), (-2, 30_000), (1, 70_000)];
        var results = racers.Select((racer, id) => new RaceResult(id, id, 0, "", 0, 0, racer.Rank, racer.Time, 0));
        // Finishers 4 and 2 come by rank, then 3 and 1 by time. Player 0 has time 0, which would
        // sort first as a number but means no checkpoint.
        Assert.Equal([4, 2, 3, 1, 0], results.OrderBy(result => result.SortKey()).Select(result => result.ID));
        // Hundredths are cut off, not rounded, and minutes run on past 59.
        Assert.Equal(["01:23:45", "60:00:00"], new long[] { 83_456, 3_600_000 }.Select(MatchTexts.RaceClock));
        // Entries with an empty name, a rank that is no number or too few fields are left out, and
        // the rest is still read.
        Assert.Equal([new("P1", 2, 1, 3)], RaceStanding.Read("P1,2,1,3/,1,0,4/P3,x,0,5/P4,1/"));
    }

    [Theory]
    [InlineData(Teams.Blue, 20, 0.3f, 100, 5)]
    [InlineData(Teams.Red, 20, 5, -5, 100)]
    [InlineData(Teams.Red, 21, 1, -20, 20)]
    [InlineData(Teams.Blue, 22, 1, 0, 0)]
    [InlineData(Teams.Blue, 30, 1, 0, 0)]
    public void A_hold_earns_what_it_moves_on_a_stronghold_in_play(int team, int marker, float seconds, float progress, float points)
    {
        var strongholds = new Strongholds(mask: 3);
        // 4.75 seconds at 20 a second bring Blue to 95. Another 0.3 earns only the 5 up to the
        // limit of 100, while 5 seconds of Red earn 100 and end at -5. Mask 3 leaves marker 22 out
        // of play.
        strongholds.Hold(Teams.Blue, 20, 4.75f);
        Assert.Equal((points, progress), (strongholds.Hold(team, marker, seconds), strongholds.ProgressOf(marker)));
    }

    /// <param name="holders">Of A, B and so on; 2 is nobody.</param>
    [Theory]
    [InlineData(3, "11", true)]
    [InlineData(3, "10", false)]
    [InlineData(7, "002", false)]
    [InlineData(5, "020", true)]
    [InlineData(0, "00", false)]
    public void One_team_must_hold_all_strongholds_in_play(int mask, string holders, bool ends)
    {
        var strongholds = new Strongholds(mask);
        // Five seconds take a stronghold fully. Mask 5 has the first and third in play, so "020"
        // ends the match though nobody holds the second.
        foreach (var (marker, team) in Strongholds.Markers.Zip(Ids(holders)).Where(hold => hold.Second != 2))
            strongholds.Hold(team, marker, 5);
        Assert.Equal(ends, strongholds.StrongHoldAllHold);
    }

    /// <param name="players">A letter for each, by its team; small ones are down.</param>
    [Theory]
    [InlineData("RrB", -1)]
    [InlineData("rrB", 1)]
    [InlineData("rb", 2)]
    [InlineData("RR", 0)]
    [InlineData("R", -1)]
    [InlineData("b", 0)]
    public void A_team_is_wiped_out_when_none_of_it_plays(string players, int survivor) =>
        Assert.Equal(survivor, Teams.JudgeTeamDead([.. players.Select(robot => (robot is 'R' or 'r' ? 0 : 1, char.IsUpper(robot)))]));

    /// <summary>
    /// Nine knockouts lose to one stronghold; they decide only when the strongholds are equal.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 9, Teams.Red)]
    [InlineData(1, 2, 1, 3, Teams.Blue)]
    [InlineData(1, 2, 1, 2, Teams.Draw)]
    public void Strongholds_win_before_knockouts(int redHolds, int redKills, int blueHolds, int blueKills, int winner) =>
        Assert.Equal(winner, Teams.Winner((redHolds, redKills), (blueHolds, blueKills)));

    /// <summary>
    /// One knockout outweighs 900 damage, and 50 holds outweigh one knockout. With a knockout each,
    /// a death costs the first player the badge, but five deaths with nothing else do not.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 5, 0, 0)]
    [InlineData(900, 0, 0, 0, 1, 1)]
    [InlineData(0, 50, 0, 0, 1, 0)]
    [InlineData(0, 0, 1, 1, 1, 1)]
    public void The_first_of_the_best_gets_the_badge(float damage, int holds, int kills, int deaths, int killsOfSecond, int best) =>
        Assert.Equal(best, TeamResult.Best(
            [new(0, 0, 0, damage, "", 0, kills, deaths, holds), new(1, 1, 0, 0, "", 0, killsOfSecond, 0, 0)])!.ID);
}
