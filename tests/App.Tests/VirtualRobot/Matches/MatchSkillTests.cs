/*
 * Checks the skills: their beams, the buffs these give, their cool-downs and what ends them. The
 * constructor sets up a duel anew for every test case, with robot 0 aiming at robot 1 from 3 m.
 * Launch sends a skill and lets frames run, and the tests then read the reports of both sides.
 * Most waits are chosen to fall just before or after a time in the table of FloorTest, so changing
 * one wait or table entry shifts the steps after it.
 */
using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace App.Tests.Virtual;

public sealed class MatchSkillTests : FloorTest
{
    /// <summary>
    /// These ids must match the table in FloorTest, which links them to buffs 1502, 1501, 1503 and
    /// 1504 in this order, so the first two are crossed.
    /// </summary>
    const int Blindness = 1101, Vertigo = 1102, Invincible = 1103, SpeedUp = 1104;

    public MatchSkillTests() => Duel();

    void Launch(int robot, int skill, float seconds = 0.1f)
    {
        R[robot].Control.SendInfraredRay(skill);
        Seconds(seconds);
    }

    [Theory]
    [InlineData(Blindness, 1502, 2.5f)]
    [InlineData(Vertigo, 1501, 1.5f)]
    public void A_beam_gives_its_buff_for_the_tables_time_and_a_second_one_only_restarts_that(int skill, int buff, float seconds)
    {
        Launch(0, skill);
        Assert.Equal($"launched {skill} 0.5", R[0].Reports());
        Assert.Equal($"beamed 0 {skill} MidInfrared, buff 0 {buff} {skill} True", R[1].Reports());
        // Comes 0.1 s after the first launch, inside the cool-down of 0.5 s, so it does nothing
        // but pass the time until the next one may go.
        Launch(0, skill, 0.5f);
        Assert.Equal("", R[0].Reports());   // still cooling down
        // With Blindness, this launch goes out at 0.6 s and the wait ends at 3.0 s. The first buff
        // would have run out at 2.5 s, so the missing "False" in the report shows that its time
        // started again.
        Launch(0, skill, seconds - 0.1f);
        Assert.Equal($"beamed 0 {skill} MidInfrared", R[1].Reports());
        Seconds(0.25f);
        Assert.Equal($"buff 0 {buff} {skill} False", R[1].Reports());
    }

    [Fact]
    public void A_skill_attack_is_beamed_without_a_cool_down_of_its_own()
    {
        // Reading Control enters the application of robot 0, which matters because the next call
        // goes through a static Instance and the beam has to come from this robot.
        R[0].Control.SendCurrState(ZylAppPage.MultiPlayerPlayingArena, ZylAppScene.Gaming);
        ZylCommandController.Instance.performAction(ZylKeys.ZylVyrmekSystemAbilitiesAttack,
            new ZylAbilitiesAttackParamValue(ZylAbilitiesSendDevice.MidInfrared, 0, Blindness));
        Seconds(0.1f);
        // The sender reports no "launched", unlike after SendInfraredRay.
        Assert.Equal(("", $"beamed 0 {Blindness} MidInfrared, buff 0 1502 {Blindness} True"), (R[0].Reports(), R[1].Reports()));
    }

    [Fact]
    public void A_dizzy_robot_spins_and_ignores_sticks_and_trigger()
    {
        var place = R[1].Place;
        Launch(0, Vertigo);
        float before = R[1].Body.Attitude.Yaw;
        Seconds(0.25f, () => R[1].Control.SendPose(1, 0, 0, -1, true, true));
        // A full turn a second makes 90 degrees in 0.25 s; the remainder keeps the difference
        // right when the yaw wraps round.
        Assert.Equal(90, MathF.IEEERemainder(R[1].Body.Attitude.Yaw - before, 360), 10f);
        // Ends at about 1.35 s, still within the 1.5 s of the buff. The next count runs to 1.85 s,
        // so 0.35 s are free, room for about two shots at 6 a second.
        Assert.Equal(0, Shots(R[1], 1));
        Assert.InRange(Vector3.Distance(place, R[1].Place), 0, 0.1f);
        Assert.InRange(Shots(R[1], 0.5f), 1, 3);
    }

    [Fact]
    public void Speed_up_and_invincibility_act_on_the_sender_for_their_time()
    {
        Launch(1, Invincible);
        Assert.Equal("launched 1103 0.5, buff 1 1503 1103 True", R[1].Reports());
        Shoot(R[0]);
        // The wait carries the clock to 3.2 s, past the 3 s of invincibility. Neither the shot nor
        // this beam may show up in the report.
        Launch(0, Blindness, 2.7f);
        Assert.Equal("buff 1 1503 1103 False", R[1].Reports());
        Shoot(R[0]);
        Assert.EndsWith("health 1100", R[1].Reports());

        Launch(0, SpeedUp, 1);
        // Measured 2.5 s after the launch, while the buff of 3 s holds: one and a half times 1.5
        // m/s. The second run ends at 4 s, without it.
        Assert.Equal(2.25f, TopSpeed(R[0]), 0.15f);
        Assert.Equal(1.5f, TopSpeed(R[0]), 0.1f);
    }

    [Fact]
    public void A_beam_is_wide_but_needs_a_free_way_and_a_target_that_is_in_play()
    {
        (string What, Action Prepare, bool Acts)[] cases =
        [
            ("beside the line", () => R[1].Stand(1.5f, -5.05f, 0), true),
            ("far beside it", () => R[1].Stand(1.5f, -5.4f, 0), false),
            ("far away, under the reticle", () =>
            {
                R[0].Stand(-3.5f, -4.8f, 90);
                R[1].Stand(3.6f, -4.8f, 0);
                AimAtTheOther();
            }, true),
            ("bumper to bumper", () => R[1].Stand(-1.1f, -4.8f, -90), true),
            ("infrared off", () => SetRules((1030, 0)), false),
            ("down", () => R[1].Control.SetRobotState(RobotState.BadInjured), false),
            ("behind cover", () => AcrossCover(fromZ: -0.5f), false),
            ("right behind cover", () => AcrossCover(fromZ: 0.75f), false),
        ];
        foreach (var (what, prepare, acts) in cases)
        {
            // Takes back the rules that the case before may have changed, and empties the reports.
            SetRules();
            R[0].Stand(-1.5f, -4.8f, 90);
            R[1].Stand(1.5f, -4.8f, -90);
            prepare();
            // Longer than the cool-down of 0.5 s, so that the launch of the case before can't hold
            // back this one.
            Seconds(0.6f);
            Launch(0, Blindness);
            // Looks only for the beam, since a case may leave other reports in the same text.
            Assert.Equal((what, acts), (what, R[1].Reports().Contains("beamed")));
        }

        void AcrossCover(float fromZ)
        {
            R[0].Stand(2.35f, fromZ, 0);
            R[1].Stand(2.35f, 2.2f, 180);
        }
    }

    [Fact]
    public void No_buff_outlasts_a_knock_out_the_game_or_its_time_without_a_link()
    {
        // The end of the game comes last, because the loop never begins a new one.
        Action[] ends =
        [
            () =>
            {
                R[1].Robot.Drop();
                // Outlasts both buffs, so their ends fall into the time without a link and must be
                // reported after it.
                Seconds(3);
                R[1].Robot.Restore();
            },
            () => R[1].Control.SendKill(),
            () => R[1].Control.SendBattleEnd(1),
        ];
        foreach (var end in ends)
        {
            Seconds(0.5f);
            SetRules();
            Launch(1, SpeedUp);
            Launch(0, Blindness);
            R[1].Reports();
            end();
            Seconds(0.1f);
            // The buffs end in the order in which they were given, although by time Blindness
            // would run out first, after about 2.6 s against 3 s.
            Assert.Contains("buff 1 1504 1104 False, buff 0 1502 1101 False", R[1].Reports());
        }
    }
}
