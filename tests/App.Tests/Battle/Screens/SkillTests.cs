/*
 * Follows a random skill from the board where P1 fetches it, through Launch, to the screen and the
 * robot that it affects. Allow writes the parameters that leave a single skill enabled and must
 * run before Open, so that the drawn skill is known in advance. Effects reads which effect a
 * screen shows, and Acts tries out whether the skill really works, so picture and behaviour are
 * checked separately. FaceOff comes before Launch because a beam has to reach its target.
 */
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Battle.BattleEventID;

namespace App.Tests.Battle.Screens;

/// <summary>Random skills from the board to the other's screen. P1 fetches them, and P0 is its target.</summary>
public sealed class SkillTests : ModeTest
{
    /// <summary>
    /// Cuts the four digits that follow the first five characters of each child's name. No effect
    /// gives an empty string, and two at once would give eight digits, so a comparison with one
    /// number also rules out a second effect.
    /// </summary>
    static string Effects(Contestant player) =>
        string.Concat(player.App.Headless.Find("BuffEffects").Children.Select(effect => effect.Name[5..9]));

    void PlayWithOnly(string skill)
    {
        Allow(skill);
        Open("Arena");
        ToPlay();
    }

    /// <summary>
    /// The skill's name is part of the property names, so "Vertigo" sets VertigoEnable and, if
    /// seconds are given, VertigoTime. A name without such a property ends in a null reference.
    /// </summary>
    void Allow(string skill, float? seconds = null)
    {
        ToLobby(2);
        P[0].In(() =>
        {
            var parameters = new BattleParamEntity { VertigoEnable = 0, BlindnessEnable = 0, SpeedUpEnable = 0, InvincibleEnable = 0 };
            typeof(BattleParamEntity).GetProperty($"{skill}Enable")!.SetValue(parameters, 1);
            if (seconds is { } time) typeof(BattleParamEntity).GetProperty($"{skill}Time")!.SetValue(parameters, time);
            parameters.SaveToCacheAndFile();
        });
    }

    /// <summary>
    /// Places P1's robot before the board and waits for exactly one report of a skill.
    /// </summary>
    void Fetch()
    {
        Driver(P[1]).PlaceBefore(ArenaPlan.RandomSkills[1]);
        Until(() => P[1].Said(EventID_GetRandomSkillUI) is [_], seconds: 4);
        Seconds(1);
    }

    void Launch() => P[1].App.Headless.Tap(Key.E);

    /// <summary>
    /// The second value is the player whose screen shows the effect: 0 for the target of a beam, 1
    /// for the one who launches a skill that helps itself.
    /// </summary>
    [Theory]
    [InlineData("Vertigo", 0, "1501", 1.5)]
    [InlineData("Blindness", 0, "1502", 2.5)]
    [InlineData("Invincible", 1, "1503", 3)]
    [InlineData("SpeedUp", 1, "1504", 3)]
    public void A_skill_acts_for_its_time_and_shows_on_one_screen(string skill, int on, string buff, double seconds)
    {
        PlayWithOnly(skill);
        Drive(() => P[1].Said(EventID_GetRandomSkillUI) is [_], seconds: 15, (P[1], () => ArenaPlan.RandomSkills[1]));
        Seconds(1);
        Assert.All(P, player => Assert.Equal(["P1"], Notices(player)));
        FaceOff(P[1], P[0]);

        Launch();
        Until(() => Effects(P[on]) == buff, seconds: 0.5);
        double began = Use.Scene.Time;
        Assert.Equal("", Effects(P[1 - on]));
        // Acts takes up part of the effect's time, for example 1 of the 2.5 seconds of Blindness,
        // so it has to fit in before the effect ends.
        Assert.True(Acts(skill));

        Until(() => Effects(P[on]) == "", seconds);
        Assert.Equal(seconds, Use.Scene.Time - began, 0.15);
        Seconds(0.3f);
        Assert.False(Acts(skill));
    }

    /// <summary>
    /// Tests the skill by its result: Vertigo turns the target's gimbal, Blindness keeps the target
    /// from getting a skill at the board, Invincible keeps P1 at 1200 health under two shots, and
    /// SpeedUp lifts the speed above 2. The same trial must fail once the effect is over.
    /// </summary>
    bool Acts(string skill)
    {
        switch (skill)
        {
            case "Vertigo":
                Seconds(0.5f);
                return P[0].Robot.Body.GimbalSpeed.X > 300;
            case "Blindness":
                Driver(P[0]).PlaceBefore(ArenaPlan.RandomSkills[0]);
                Seconds(1);
                return P[0].Said(EventID_GetRandomSkillUI) is [];
            case "Invincible":
                Fire(P[0], times: 2);
                return P[1].Player!.HP == 1200;
            default:
                P[1].Robot.Body.PlaceAt(new("", -2.5f, 4.8f, 90));
                P[1].App.Scene.Input.Gamepad(0, PadAxis.LeftY, 1);
                Seconds(1.5f);
                return P[1].Robot.Body.Speed.X > 2;
        }
    }

    [Fact]
    public void A_beam_works_in_a_race_although_the_gun_is_locked_and_its_effect_ends_with_the_race()
    {
        // Sixty seconds are far more than the waits below add up to, about 16, so the effect can
        // only end because the race does.
        Allow("Vertigo", seconds: 60);
        Open("Race");
        P[0].Send(BattleRaceEventID.EventID_SetRoomInfo, 2, 1, 1);
        ToPlay();
        Fetch();
        FaceOff(P[1], P[0]);
        Launch();
        foreach (var board in ArenaPlan.Course[..2])
        {
            Seconds(1);
            Driver(P[1]).PlaceBefore(board);
        }
        Seconds(9);
        Assert.Equal(("1501", true), (Effects(P[0]), Acts("Vertigo")));

        Until(() => P[0].Manager.Judge!.IsOver, seconds: 4);
        Seconds(0.5f);
        Assert.Equal(("", false), (Effects(P[0]), Acts("Vertigo")));
    }

    [Fact]
    public void Cover_stops_a_beam_and_no_effect_outlasts_a_lost_link_or_a_knockout()
    {
        PlayWithOnly("Blindness");
        Fetch();
        // Both robots stand on the line x = 2.35 with the cover between them. The skill counts as
        // sent, yet no effect reaches P0.
        P[1].Robot.Body.PlaceAt(new("", 2.35f, 0, 0));
        P[0].Robot.Body.PlaceAt(new("", 2.35f, 2.2f, 0));
        Seconds(0.6f);
        Launch();
        Seconds(0.5f);
        Assert.Equal(("", 1), (Effects(P[0]), P[1].Said(EventID_SendRandomSkillUI).Length));

        Action[] ends =
        [
            () =>
            {
                P[0].Robot.Drop();
                Seconds(4);
                P[0].Robot.Restore();
                Seconds(1);
            },
            () => P[0].Control.SetRobotState(RobotState.Dead),
        ];
        foreach (var end in ends)
        {
            Fetch();
            FaceOff(P[1], P[0]);
            Launch();
            Until(() => Effects(P[0]) == "1502", seconds: 0.5);
            end();
            Until(() => Effects(P[0]) == "", seconds: 0.5);
            // Both rounds expect the same two values, so Said has to yield only what came since it
            // was last read.
            Assert.Equal(["True", "False"], P[0].Said(CommonEventID.Event_RobotInterference));
        }
    }
}
