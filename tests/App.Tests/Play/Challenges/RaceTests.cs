/*
 * Plays the marker race in a headless scene and checks it through what the screen shows. The first
 * test sets the judge's race clock itself before hits are given, so lap times and ranking are
 * exact. The second drives the robot round ArenaPlan.Course with the safe mode on and really aims
 * and fires at the boards. Both read the score panel through Lines, which holds one text per
 * marker hit.
 */
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using Wheelhouse.World;
using static Wheelhouse.Play.Judge;

namespace App.Tests.Play;

public sealed class RaceTests : ChallengeTest
{
    string[] Lines => [.. Headless.Find("PlayState/ScorePanel").GetAll<Text>(hidden: false).Select(line => line.Value)];

    /// <summary>
    /// The clock is set once before the hits, so numbers given in one call share the same race
    /// time.
    /// </summary>
    void HitAt(double seconds, params int[] numbers)
    {
        ((JudgeRace)Player.Judge).RaceTime = seconds;
        foreach (int number in numbers) Hit(number);
    }

    [Fact]
    public void Markers_count_once_in_any_order_and_the_quickest_race_ranks_first()
    {
        StartRace(3);
        Headless.Seconds(2);
        Assert.Equal("00:02.00", Headless.Text("PlayState/Time"));
        HitAt(42.17, 3);
        // The repeated 3 and the 4 add no line, and 59.996 is rounded up into the next minute.
        HitAt(59.996, 3, 4);
        Assert.Equal("01:00.00", Headless.Text("PlayState/Time"));
        HitAt(65.32, 1);
        Assert.Equal(["3 -  00:42.17", "1 -  01:05.32"], Lines);
        HitAt(70, 2);
        Assert.Equal((State.End, "01:10.00"), (Current, Headless.Text("ResultPanel/Score")));
        EnterName("Slow");

        Click("EndState/Again");
        Headless.Seconds(3);
        Assert.Empty(Lines);
        HitAt(50.5, 1, 2, 3);
        EnterName("Quick");
        Assert.Equal(["1 Quick 00:50.50", "2 Slow 01:10.00"], Ranking);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_whole_course_can_be_driven_in_safe_mode(bool beads)
    {
        StopListening();
        UserSettings.SafeMode.Value = true;
        StartRace(9, beads);
        var driver = new CourseDriver(Headless, Robot.Body);
        foreach (var (done, board) in ArenaPlan.Course.Index())
        {
            char number = MarkerIds.Sign(board.Id)!.Value;
            driver.DriveTo(board);
            if (beads && done == 0) MissInView();
            Player.Aim(number);
            Headless.Seconds(0.3f);
            Player.Fire();
            Headless.Seconds(0.9f);
            // After the first board (done 0) one line is expected; after the ninth the state is
            // End, so the predicate counts 0.
            Assert.Equal(done < 8 ? (State.Play, done + 1) : (State.End, 0), (Current, Lines.Count(_ => Current == State.Play)));
            if (!beads || done > 0) continue;
            Assert.Null(Player.Box(number));
            // The box is gone 0.9 seconds after the shot and back 2.5 seconds later.
            Headless.Seconds(2.5f);
            Assert.NotNull(Player.Box(number));
        }

        void MissInView()
        {
            for (int frame = 0; frame < 10; frame++)
            {
                Scene.Input.Turn(new(20, 0));
                Headless.Run();
            }
            Headless.Seconds(0.5f);
            Player.Fire();
            Headless.Seconds(3);
            Assert.Empty(Lines);
        }
    }
}
