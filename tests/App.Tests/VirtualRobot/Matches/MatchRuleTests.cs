/*
 * Checks what the judge's table, the robot's state and the link do to hits, speed and shots, and
 * which marker boards can be read. Each test sets up with Begin or Duel, changes rules with
 * SetRules, acts through Shoot, TopSpeed or Shots, and then compares the text from Reports.
 * Reading the reports empties them, so each assertion covers only what came since the last one,
 * and the order of the steps is part of the test.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;

namespace App.Tests.Virtual;

public sealed class MatchRuleTests : FloorTest
{
    [Fact]
    public void The_rules_decide_which_hits_cost_health_and_no_other_is_reported()
    {
        Duel();
        // Closes the gap from 3 m to 1.2 m (from -1.5 to -0.3), so the gimbal has to be aimed
        // anew.
        R[1].Stand(-0.3f, -4.8f, -90);
        AimAtTheOther(height: 0.12f);
        R[1].Control.SendFunctionEnable(ZylQxEnableFunctionType.Blooded, false);
        (ZylGunType Gun, int Infrared, int Armor, int HealthLoss, int Damage, bool Costs)[] cases =
        [
            (ZylGunType.Infrared, 1, 0, 1, 200, true), (ZylGunType.Infrared, 0, 1, 1, 100, false),
            (ZylGunType.Infrared, 1, 1, 0, 100, false), (ZylGunType.Infrared, 1, 1, 1, 0, false),
            (ZylGunType.WaterGun, 0, 1, 1, 100, true), (ZylGunType.WaterGun, 1, 0, 1, 100, false),
        ];
        // Each case sends a whole new table, and the expected health counts from 1200 again: 1000
        // after the hit of 200, yet 1100 after the later one of 100. The infrared gun needs rule
        // 1030 and the water gun rule 1031; both need 1032 and a damage above zero.
        foreach (var (gun, infrared, armor, healthLoss, damage, costs) in cases)
        {
            SetRules((1002, (int)gun), (1030, infrared), (1031, armor), (1032, healthLoss), (1005, damage));
            Shoot(R[0]);
            Assert.Matches(costs ? $"^hit . {damage} 0 Bullet, health {1200 - damage}$" : "^$", R[1].Reports());
        }
    }

    [Fact]
    public void The_rules_limit_speed_and_shots_only_on_the_matchs_page()
    {
        Begin(1);
        // Levels 1 and 3 stand for fixed speeds, 0 gives the 1.5 m/s that also holds outside the
        // match, and 500 gives 0.5 m/s.
        foreach (var (level, speed) in new[] { (1, 2.5f), (3, 0.8f), (0, 1.5f), (500, 0.5f) })
        {
            SetRules((1006, level));
            Assert.Equal(speed, TopSpeed(R[0]), 0.15f);
        }
        // Three shots a second make 6 in 2 seconds, whether the trigger is held or tapped.
        SetRules((1007, 3));
        Assert.Equal((6, 6), (Shots(R[0], 2), Shots(R[0], 2, taps: true)));
        // The speed and rate given here would allow both driving and shooting, so it is 1033 at 0
        // that stops them.
        SetRules((1033, 0), (1006, 3), (1007, 1));
        Assert.Equal(0, TopSpeed(R[0]), 0.05f);
        Assert.Equal(0, Shots(R[0], 0.5f));

        // The table is still the one that forbids everything; only the page changes. The trigger
        // goes down on every other frame, so at 60 frames a second each of the 30 taps is a shot.
        R[0].Control.SendCurrState(ZylAppPage.SinglePlayer, ZylAppScene.Normal);
        Assert.Equal(1.5f, TopSpeed(R[0]), 0.1f);
        Assert.Equal(30, Shots(R[0], 1, taps: true));
    }

    [Fact]
    public void A_robot_goes_down_limps_to_a_heart_and_is_safe_for_as_long_as_the_table_says()
    {
        Duel();
        // Health equals the damage of one hit, so a single shot knocks the robot out.
        SetRules((1004, 100));
        Shoot(R[0]);
        Assert.EndsWith("health 0", R[1].Reports());
        Assert.True(R[0].Others[0].Node["Explosion"].Active);
        Assert.Equal(0, TopSpeed(R[1]), 0.05f);

        R[1].Control.SetRobotState(RobotState.BadInjured);
        // Half of the 1.5 m/s that the table's level 2 gives.
        Assert.Equal(0.75f, TopSpeed(R[1]), 0.1f);
        Assert.Equal(0, Shots(R[1], 0.5f));
        // TopSpeed has moved the robot to its own stretch, so it must go back into the line of
        // fire.
        R[1].Stand(1.5f, -4.8f, -90);
        AimAtTheOther();
        Shoot(R[0]);
        // The text holds no hit, so a shot at a robot in this state is neither counted nor
        // reported.
        Assert.Equal("health 0", R[1].Reports());

        R[1].Control.SetRobotState(RobotState.ReviveWithWudi);
        // Buff 1503 lasts 3 s in the table. This shot leaves after 2.7 s and is held off; Shoot
        // itself takes 0.4 s, so the next one leaves after 3.1 s and counts.
        Seconds(2.7f);
        Shoot(R[0]);
        Assert.Equal("health 100", R[1].Reports());
        Shoot(R[0]);
        Assert.EndsWith("health 0", R[1].Reports());

        // No rules, one buff of 1000 ms and no skills. The shots leave about 0.5 s and 1.1 s after
        // the revival, on either side of that second.
        R[1].Control.SendJudgeConfiguration("0,1,1503,1000,0,");
        R[1].Control.SetRobotState(RobotState.ReviveWithWudi);
        R[1].Control.SendJudgeConfiguration("0,1,1503,100,0,");   // the next one's time doesn't shorten it
        Seconds(0.5f);
        R[1].Reports();
        Shoot(R[0]);
        Assert.Equal("", R[1].Reports());
        Seconds(0.2f);
        Shoot(R[0]);
        Assert.EndsWith("health 0", R[1].Reports());
    }

    [Fact]
    public void The_game_runs_from_start_to_end_through_a_lost_link()
    {
        Duel();
        R[1].Robot.Drop();
        Shoot(R[0]);
        R[1].Robot.Restore();
        // IsRunning also runs 0.2 s of frames, which gives the restored link time to deliver the
        // health. The hit itself, which fell into the gap, isn't made up for.
        Assert.True(IsRunning());
        Assert.Equal("health 1100", R[1].Reports());
        R[1].Control.SendBattleEnd(1);
        Assert.False(IsRunning());
        Shoot(R[0]);
        Assert.Equal("", R[1].Reports());

        bool? IsRunning()
        {
            // Stays null if no answer comes, which fails both Assert.True and Assert.False.
            bool? running = null;
            Seconds(0.1f);
            R[1].Control.PullValue(ZylKeys.ZylVyrmekSystemIsGameRunning, (bool value) => running = value);
            Seconds(0.1f);
            return running;
        }
    }

    [Theory]
    [InlineData(MarkerLayout.Arena, "8 8 11 12 13 14 20 21 22 23 47 47")]
    [InlineData(MarkerLayout.BattleRace, "11 12 13 14 15 16 17 18 19 47 47")]
    public void Boards_but_letters_are_read_only_from_near_by_and_beads_leave_them_standing(MarkerLayout layout, string ids)
    {
        Begin(1);
        SetRules((1002, (int)ZylGunType.WaterGun));
        var robot = R[0];
        robot.Control.SetUpMarkers(layout, 9);
        robot.Control.SendDetectionEnable(ZylDetectionType.Marker);
        var arena = robot.Body.Scene.Root.Get<Arena>("Arena");
        Assert.Equal(ids, string.Join(' ', arena.Layout.Select(board => board.Id).Order()));
        foreach (var (spot, board) in arena.Layout.Zip(arena.Boards))
        {
            bool isLetter = MarkerIds.IsLetter(spot.Id);
            // Letters must be read from 1.7 m and all boards from 1.1 m. The id is in the tuple
            // only so that a failure names the board.
            Assert.Equal((spot.Id, isLetter, true), (spot.Id, Reads(spot, distance: 1.7f), Reads(spot, distance: 1.1f)));
            board.Hit(VirtualBullet.Speed, null);
            Assert.True(board.IsStanding);
        }

        // Cover stands right before some boards
        bool Reads(BoardSpot spot, float distance) => Array.Exists([spot.Turn, spot.Turn - 45, spot.Turn + 45], turn =>
        {
            // Steps back from the board against the direction of view: with a turn of 90 the robot
            // stands at X - distance, looking along +X.
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
            robot.Stand(spot.X - distance * sin, spot.Z - distance * cos, turn);
            // Seen keeps the last report, so frames must pass before it can belong to the new
            // place.
            Seconds(0.15f);
            return robot.Seen.Exists(box => box.GetID() == spot.Id);
        });
    }
}
