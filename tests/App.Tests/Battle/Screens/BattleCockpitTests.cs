/*
 * Checks the match screen of one player: locking the controls, leaving, zoom, aim assist, skills
 * and notices. The constructor brings each test to a running match, after which input comes from
 * keys, the mouse, buttons or events sent to P[0]. Results are read in two places, the nodes that
 * are shown on the screen and the events that the screen has sent out. Checks on events often
 * count them, since a request sent twice would be as wrong as none.
 */
using App.Tests.Lab;
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Frame.CommonEventID;
using static Wheelhouse.Frame.ModuleType;

namespace App.Tests.Battle.Screens;

public sealed class BattleCockpitTests : ScreenTest
{
    public BattleCockpitTests() => ToCockpit();

    /// <summary>
    /// Runs the screen once after the event, so that a check on the next line already sees its
    /// effect.
    /// </summary>
    void Send<TKey>(TKey key, params object?[] values) where TKey : struct, Enum
    {
        P[0].Send(key, values);
        Use.Run();
    }

    [Fact]
    public void The_robot_is_locked_while_any_view_covers_the_match_and_after_its_end()
    {
        (Action Step, bool Locked)[] steps =
        [
            (() => Toast.MakeMessage("Hello", ToastSheme.Normal), false),
            (() => CommonEvents.OpenView(MT_QXConnection), true),
            (() => InfoShow.ShowPrompt("Hello"), true),
            (() => CommonEvents.CloseView(MT_QXConnection), true),
            (InfoShow.ClosePrompt, false),
            (() => InfoShow.ShowPrompt("Hello"), true),
            (() => EventMachine.SendEvent(BattleArenaEventID.EventID_ShowFinalRankUI, 1), true),
            (InfoShow.ClosePrompt, true),
        ];
        foreach (var (step, locked) in steps)
        {
            P[0].In(step);
            Seconds(0.5f);
            Assert.Equal((locked, !locked), (P[0].Control.ControlLock, Shown("JoystickPanel/JoystickPanel")));
        }
    }

    [Fact]
    public void Leaving_asks_first_and_the_first_button_stays()
    {
        Use.Tap(Key.Escape);
        Seconds(0.5f);
        Assert.Equal("Stay", Use.Text("CancelButton/Content/Label"));
        Choose("InfoShowNode/Card/Panel/CancelButton");
        Assert.True(P[0].Plays);
        Use.Tap(Key.Escape);
        Seconds(0.5f);
        Choose("InfoShowNode/Card/Panel/OKButton");
        // Back in the lobby, the nodes of the match must be hidden and the robot must have been
        // told to leave its first-person view.
        Assert.Equal(["LobbyPanel", "RobotInfoNode", "Panels"],
            Use.Find("ViewBattle").Children.Where(node => node.Shown).Select(node => node.Name));
        Assert.Equal(["True", "False"], P[0].Said(Event_RobotEnterFPV));
    }

    [Fact]
    public void Keys_buttons_and_the_robots_gamepad_ask_for_zoom_aim_and_skills()
    {
        Use.Tap(Key.MouseRight);
        Send(Event_GamePadMouseRightButton, true);
        Send(Event_GamePadMouseRightButton, false);
        // Three inputs give two requests: the key zooms in, the gamepad's press zooms back out,
        // and its release does nothing.
        Assert.Equal(["400", "100"], P[0].Said(EventID_UI2RobotCameraDigitalZoom));

        foreach (string name in (string[])["ButtonSkillB", "ButtonSkillA"])
        {
            Use.Find(name).Active = true;
            Use.Find(name).Get<Button>()!.Press();
        }
        Assert.Equal(["1", "0"], P[0].Said(EventID_UI2RobotInfraredRay));

        // Going down ends the aim assist, without having the robot look for markers
        Use.Tap(Key.F);
        Send(BattleArenaEventID.EventID_RobotDead);
        Use.Tap(Key.F);
        Send(BattleArenaEventID.EventID_RobotRevive, new Wheelhouse.Bridge.ZylVisionRect());
        Use.Tap(Key.F);
        // Two requests for three presses: the one while the robot is down is ignored, and the one
        // after the revival switches on again instead of off, since going down had ended the
        // assist.
        Assert.Equal(["True", "True"], P[0].Said(EventID_UI2RobotAutoAimed));
    }

    [Fact]
    public void Aiming_with_the_mouse_ends_the_aim_assist_and_its_button_shows_it()
    {
        Use.Tap(Key.F);
        Seconds(1);
        Assert.True(Use.Find("ButtonAutoAimed").Get<States>()!.IsActive("on"));
        // Small turns over thirty frames, as a hand on the mouse would make, have to add up to
        // taking over the aim.
        for (int i = 0; i < 30; i++)
        {
            Use.Scene.Input.Turn(new(10, 0));
            Use.Run();
        }
        Assert.False(Use.Find("ButtonAutoAimed").Get<States>()!.IsActive("on"));
        Assert.Equal(["True"], P[0].Said(EventID_MarkerEnable).TakeLast(1));
    }

    [Fact]
    public void A_random_skill_flies_to_its_button_is_sent_once_and_cools_down()
    {
        // With no skill in hand, neither the key nor the gamepad may send anything.
        Use.Tap(Key.E);
        Send(Event_GamePadC2, true);
        Assert.Empty(P[0].Said(EventID_SendRandomSkill));

        P[0].See(47);
        Seconds(1);
        var held = Assert.Single(Use.Find("ButtonRandomSkill").Children, child => child.Shown);
        // The node is named after the last four characters of the event's text, so this ties the
        // picture on the button to the skill that was drawn.
        Assert.Equal($"Skill{P[0].Said(EventID_GetRandomSkillUI).Single()[^4..]}", held.Name);
        Assert.Single(Use.Find("SkillPanel").Children);

        Send(Event_GamePadC2, true);
        Assert.Single(Use.Find("SendSkillEffectPanel").Children);
        Seconds(1.5f);
        // The cool-down is 3 s: half is left after 1.5 s, and 1.6 s later it is over and the empty
        // button returns.
        Assert.Equal("1.5", held.Get<Text>("LoadingBg/Time").Value);
        Assert.Empty(Use.Find("SendSkillEffectPanel").Children);
        Seconds(1.6f);
        Assert.True(Shown("ButtonRandomSkill/DefaultImage") && !held.Shown);
    }

    [Fact]
    public void The_custom_skill_runs_as_long_as_the_robot_reports_it_and_leaves_the_camera_as_it_was()
    {
        P[0].In(() => Programs.Install("robot.wait(60)"));
        Seconds(1);
        Send(EventID_RobotBuff, 1600, true, 5, 5, 5);
        // While buff 1501 is reported the skill key must ask for nothing; the report that it has
        // ended, further down, frees the key.
        Send(EventID_RobotBuff, 1501, true, 0, 0, 5);
        Use.Tap(Key.Q);
        Assert.Empty(P[0].Said(EventID_UI2RobotCustomSkill));
        Assert.False(Shown("CustomSkillPanel"));

        Send(EventID_RobotBuff, 1501, false, 0, 0, 5);
        Use.Tap(Key.MouseRight);
        Use.Tap(Key.Q);
        Seconds(1);
        Assert.Equal((true, false, false), (Shown("CustomSkillPanel"), Shown("QuitButton"), Shown("ButtonDigitalZoom")));
        // The result is dropped on purpose: reading here leaves the later check to count just the
        // events that come after this point.
        P[0].Said(EventID_MarkerEnable);
        Send(Event_GamePadFn, true);
        Seconds(1);
        Assert.Equal((false, true, true), (Shown("CustomSkillPanel"), Shown("QuitButton"), Shown("ButtonDigitalZoom")));
        Assert.Equal(["400", "100 False"], P[0].Said(EventID_UI2RobotCameraDigitalZoom));
        Assert.Single(P[0].Said(EventID_MarkerEnable));

        Use.Tap(Key.Q);
        Seconds(1);
        Assert.True(Shown("CustomSkillPanel"));
        // A robot that is gone can't report the end of the skill, so losing it must close the
        // panel as well.
        P[0].Robot.Drop();
        Seconds(1);
        Assert.False(Shown("CustomSkillPanel"));
    }

    [Fact]
    public void The_three_newest_notices_stay()
    {
        // Goes through the kinds from the highest value down and ends with a kill, so the last
        // three sent are GetSkillB, GetSkillA and the kill, shown from oldest to newest. Kinds
        // below SkillAHit carry one text, the others two names.
        foreach (var kind in Enum.GetValues<BattlePublicScreenInfoType>().Reverse().Append(BattlePublicScreenInfoType.Kill))
        {
            if (kind < BattlePublicScreenInfoType.SkillAHit) Send(EventID_PublicScreenInfo, kind, $"{kind}", Color.White);
            else Send(EventID_PublicScreenInfo, kind, "Ada", Color.White, "Bo", Color.White);
        }
        Seconds(5);
        Assert.Equal(["GetSkillB", "GetSkillA", "Ada Bo"], Rows("PublicScreen"));
    }
}
