/*
 * Sends match events straight to the screen of the second of two players and reads back its
 * ranking, health panels, clock and music. The constructor brings both to the cockpit; after that
 * each test needs only P[1] to send and Guest to look.
 */
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace App.Tests.Battle.Screens;

/// <summary>On a guest, where no referee answers what the tests tell the screen.</summary>
public sealed class MatchScreenTests : ScreenTest
{
    public MatchScreenTests() => ToCockpit(2);

    Headless Guest => P[1].App.Headless;

    [Fact]
    public void The_ranking_takes_an_unknown_colour_and_shrinks_once_for_a_leaver()
    {
        // The fourth values -1 and 9 stand for no known colour, yet their rows have to appear like
        // the third.
        ArenaRank[] ranks = [new(4, 4, 1, -1, "Ada", 30), new(2, 2, 2, 9, "Bo", 20), new(1, 1, 3, 0, "Cy", -40)];
        P[1].Send(BattleArenaEventID.EventID_UpdateRankUI, 3, TaggedFieldText.Write(ranks));
        Assert.Equal(["1 Ada 30", "2 Bo 20", "3 Cy -40"], Rows(Guest, "RankPanel"));
        Assert.True(Guest.Find("RankCell1/SelfBg").Shown && !Guest.Find("RankCell4/SelfBg").Shown);
        P[1].Send(EventID_DestroyBattlePlayer, 4);
        // Told twice on purpose: the height must fit the two rows left, not shrink again.
        P[1].Send(EventID_DestroyBattlePlayer, 4);
        Assert.Equal(["1 Bo 20", "2 Cy -40"], Rows(Guest, "RankPanel"));
        Assert.Equal(108, Guest.Find("PlayerRank").Height);
    }

    [Fact]
    public void A_limping_robot_keeps_its_view_when_its_health_is_told_again()
    {
        P[1].Send(EventID_SycnRobotInfo, 1, 1, 0f, 1200f, "P1", 0);
        Assert.True(Guest.Find("DeadPanel").Shown);
        P[1].Send(BattleArenaEventID.EventID_BadInjuredCD, 3, 3);
        // The same zero health as before, which must not bring the dead panel back over the
        // revival tips.
        P[1].Send(EventID_SycnRobotInfo, 1, 1, 0f, 1200f, "P1", 0);
        Assert.False(Guest.Find("DeadPanel").Shown);
        Assert.True(Guest.Find("ReviveTipsPanel").Shown);
    }

    [Fact]
    public void Times_and_ranks_are_written_as_people_read_them()
    {
        // 30 is the border: from there up the clock shows minutes and seconds, so 245 is 04:05,
        // and below it bare seconds with the final music.
        foreach (var (seconds, text) in ((int, string)[])[(600, "10:00"), (245, "04:05"), (30, "00:30"), (29, "29"), (0, "0")])
        {
            P[1].Send(EventID_BattleTimeChange, (long)seconds);
            Assert.Equal(text, Guest.Text("TimePanel/TimeText"));
            Assert.Equal(seconds < 30, P[1].In(() => EffectMusic.Instance!.Audio.Piece) == "battle_final");
        }
        Assert.Equal(["Not finished", "1st place", "3rd place", "5th place"], ((int[])[-1, 1, 3, 5]).Select(MatchTexts.Rank));
    }
}
