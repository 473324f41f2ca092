/*
 * Drives the single-player cockpit page from outside and checks what it shows, which State it is
 * in and which orders go to the robot. Input enters through Tap, Scene.Input and EventMachine, the
 * robot's values through Push and the link through SetLink; the results are read from Shown,
 * Current, Told, Said and Toasts. Each test is one continuous session: a step starts from the
 * state that the step before it left, so steps can't be reordered. Headless.Run and
 * Headless.Seconds let time pass wherever the page or the robot needs it to react.
 */
using App.Tests.Frame;
using App.Tests.Lab;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using static Wheelhouse.Bridge.ZylKeys;
using State = Wheelhouse.Play.ViewSinglePlayer.State;

namespace App.Tests.Play;

public sealed class ViewSinglePlayerTests : PlayTest
{
    /// <summary>
    /// Looks the page up at each call, so it speaks for the page that is there now; without one it
    /// throws.
    /// </summary>
    static State Current => UIViewRoot.Find<ViewSinglePlayer>()!.Current;

    /// <summary>
    /// Takes the last zoom order, keeps what follows its last colon and cuts off the brace: an
    /// order that ends in {"value":400} gives "400". If no zoom order was given, the index throws.
    /// </summary>
    string Zoom() => Told(nameof(ZylCameraDigitalZoomFactor))[^1].Split(':')[^1].TrimEnd('}');

    void SetLink(bool up)
    {
        if (up) Robot.Restore();
        else Robot.Drop();
        // The wait belongs to both directions, so a caller finds the page already settled on the
        // new link. A test that wants to look sooner calls Robot.Restore itself.
        Headless.Seconds(1.5f);
    }

    [Fact]
    public void A_lost_robot_stops_and_drives_on_when_it_is_back()
    {
        // W stays down for the whole test. The robot must therefore stop and drive on because of
        // the link alone, without a new key press.
        Scene.Input.Press(Key.W);
        Headless.Seconds(0.5f);
        Assert.True(Robot.Body.Speed.X > 0.3f);
        SetLink(false);
        Assert.InRange(Robot.Body.Speed.Length(), 0, 0.02f);
        Assert.True(Shown($"{Page}/Notices/Unlinked") && Shown($"{Page}/Top/RobotInfoNode/Disconnected"));
        var picture = Headless.Find($"{Page}/FPVScreen/Screen").Get<ScreenLooks>()!;
        Assert.Equal(1, picture.Noise);
        // Losing the link is told by the notice and the noisy picture, not by a toast; the one
        // toast expected below is for the return.
        Assert.Empty(Toasts);

        Robot.Restore();
        Headless.Seconds(0.5f);
        Assert.True(Robot.Body.Speed.X > 0.3f);
        Assert.InRange(picture.Noise, 0, 0.02f);
        Assert.Equal(["Robot connected"], Toasts);
        Assert.False(Shown($"{Page}/Notices/Unlinked"));
        // The two values lie on either side of the alarm's limit: 19 must show "19%" with the
        // alarm, 20 must show "20%" without it.
        foreach (int percent in (int[])[19, 20])
        {
            Push(ZylVyrmekBatteryPowerPercent, $"{percent}");
            Assert.Equal(($"{percent}%", percent < 20),
                (Headless.Text("RobotInfoNode/Connecting/Battery/Text"), Shown("RobotInfoNode/Alarm")));
        }
    }

    [Fact]
    public void Zoom_answers_mouse_and_both_gamepads_and_needs_a_robot()
    {
        Tap(Key.MouseRight);
        Headless.Seconds(1);
        Assert.Equal("400", Zoom());
        Assert.False(Shown("SettingButton"));
        // Q is ignored while zoomed. In the Safe state the same key with an empty skill slot would
        // raise a toast, so an empty list proves that it went nowhere.
        Tap(Key.Q);
        Assert.Empty(Toasts);
        // Press and release are sent as a pair, and together they must count as one toggle, from
        // 400 back to 100.
        EventMachine.SendEvent(CommonEventID.Event_GamePadMouseRightButton, true);
        EventMachine.SendEvent(CommonEventID.Event_GamePadMouseRightButton, false);
        Headless.Seconds(1);
        Assert.Equal("100", Zoom());

        Scene.Input.GamepadFound(0, "Pad");
        Scene.Input.Gamepad(0, PadButton.LeftShoulder, true);
        Headless.Seconds(1);
        Assert.Equal("400", Zoom());
        // Losing the link ends the zoom, and a new one is refused with a toast. Once the link is
        // back the last order must be 100, or the camera would stay at 400.
        SetLink(false);
        Tap(Key.MouseRight);
        Assert.Equal(State.Safe, Current);
        Assert.Equal(["No robot is connected"], Toasts);
        SetLink(true);
        Assert.Equal("100", Zoom());
    }

    [Fact]
    public void Pause_stops_the_robot_and_its_safety_switch_outlasts_it()
    {
        Scene.Input.Press(Key.W);
        Headless.Seconds(0.5f);
        // Escape opens the pause first, so the other two keys must do nothing. W is still held,
        // and the robot has to stand all the same.
        Tap(Key.Escape, Key.MouseRight, Key.Q);
        Assert.InRange(Robot.Body.Speed.Length(), 0, 0.02f);
        Assert.Equal((PointerMode.Free, State.Safe, 0), (Window.Pointer, Current, Toasts.Count));
        Scene.Input.Release(Key.W);

        Click("ManualSafetyButton");
        Assert.True(Shown("Text_ON") && !Shown("Text_OFF"));
        Tap(Key.Escape);
        Assert.False(Shown("PausePanel"));
        Assert.Equal(PointerMode.Locked, Window.Pointer);
        // Try gives a pair, and the safety switch turns only its second half false. A robot that
        // is out gives (false, false), a ready one (true, true).
        Assert.Equal((true, false), Try());
        Assert.True(Shown("Notices/Safety"));
        Tap(Key.F);
        Assert.False(Shown("Notices/Safety"));   // the hints for choosing a person stand there
        Tap(Key.Escape);

        // Keys alone open the pause, switch the safety off and go back to driving; that Try gives
        // (true, true) again shows that the whole sequence worked.
        Tap(Key.Escape, Key.Down, Key.Return, Key.Up, Key.Return);
        Assert.Equal((true, true), Try());
    }

    [Fact]
    public void A_robot_that_is_out_waits_until_the_user_revives_it()
    {
        Tap(Key.MouseRight);
        // Zero health arrives twice, as a repeated report would. It must end the zoom begun above
        // and leave the page in Safe with the panel for reviving.
        Push(ZylVyrmekSystemCurrentHP, "0");
        Push(ZylVyrmekSystemCurrentHP, "0");
        Assert.Equal((State.Safe, true), (Current, Shown("RevivedPanel")));
        Assert.Equal((false, false), Try());

        // The end of a pause is not the end of being out
        Tap(Key.Escape);
        Assert.True(Shown("PausePanel"));
        Tap(Key.Escape);
        // The pause is closed, yet the pointer stays free and the joystick hidden, because the
        // robot is still out.
        Assert.Equal((PointerMode.Free, false), (Window.Pointer, Shown("JoystickPanel")));

        // Clears the orders noted so far, so that the list below can be compared as a whole and
        // must hold just one revive.
        Forget();
        Tap(Key.Return);
        Assert.Equal(["""ZylVyrmekSystemRevive {"value":2}"""], Told(nameof(ZylVyrmekSystemRevive)));
        Assert.Equal((PointerMode.Locked, false), (Window.Pointer, Shown("RevivedPanel")));
        Assert.Equal((true, true), Try());

        // Also one that was knocked out while another page lay over the cockpit
        Click("RobotInfoNode");
        Push(ZylVyrmekSystemCurrentHP, "0");
        // Escape leaves the other page and Return revives. That works only if the page took note
        // of the knock-out while it was covered.
        Tap(Key.Escape, Key.Return);
        Assert.Equal((true, true), Try());
    }

    [Fact]
    public void Health_shows_only_while_it_counts_whatever_was_locked_meanwhile()
    {
        foreach (int counts in (int[])[0, 1])
        {
            GameRules.Alone.BloodCalcEnable.Value = counts == 1;
            // Opening and closing the pause locks the page and unlocks it again, after which the
            // health must follow the rule and not simply come back. Running 0 before 1 checks
            // hiding and showing in one session.
            Tap(Key.Escape, Key.Escape);
            Assert.Equal(counts == 1, Headless.Find($"{Page}/HPPanel").GetAll<Text>(hidden: false).Any());
        }
    }

    [Fact]
    public void What_shows_only_now_and_then_can_be_read_in_every_language_and_reached()
    {
        // A knock-out with the pause on top brings up the rare panels; the parts that can't appear
        // at the same time are then switched on by hand.
        Push(ZylVyrmekSystemCurrentHP, "0");
        Tap(Key.Escape);
        var page = Headless.Find(Page);
        foreach (string part in (string[])["Notices/Unlinked", "Notices/Safety", "CustomSkillPanel", "Text_ON"])
            Headless.Find(part).Active = true;
        // Parts forced on together cover each other, so that fault is let pass, except on the
        // pause panel, which has to be reachable. Other kinds of fault count everywhere on the
        // page.
        Assert.DoesNotContain(PageWalk.Faults(Headless, page), fault => fault.Contains("PausePanel") || !fault.EndsWith("is covered"));
    }

    [Fact]
    public void A_claw_brings_its_controls_and_rests_before_it_turns_round()
    {
        const string claw = "Event_UI2RobotControlClaw";
        // No claw is connected yet, so this E must not move anything: the list below holds only
        // two moves, 1 and -1, for the two taps after the connection.
        Tap(Key.E);
        Push(ZylVyrmekClawConnection, "true");
        Headless.Run();
        Headless.Tap(Key.E);
        Headless.Tap(Key.E);
        Headless.Seconds(0.2f);
        Assert.Equal([$"{claw} 0 0", $"{claw} 0 0", $"{claw} 1 0", $"{claw} -1 0"], Said(claw));

        Scene.Input.Press(Key.X);
        Headless.Seconds(0.2f);
        Scene.Input.Release(Key.X);
        Headless.Run();
        Scene.Input.GamepadFound(0, "Pad");
        Tap(PadButton.LeftStick);
        // The first number keeps the last toggle, the second follows what is held: X gives 1 and
        // its release 0, the stick gives -1 and then 0. The four earlier orders are not listed
        // again, as Said tells only what is new.
        Assert.Equal([$"{claw} -1 1", $"{claw} -1 0", $"{claw} -1 -1", $"{claw} -1 0"], Said(claw));

        Headless.Press("RightClawSlider");
        Forget();
        Headless.Move(0, new(0, 400));
        // The claw goes away while its slider is still held. The order "-1 0" must follow
        // nevertheless, or the movement would have no end.
        Push(ZylVyrmekClawConnection, "false");
        Assert.Equal([$"{claw} -1 1", $"{claw} -1 0"], Said(claw));
        Assert.False(Shown("ClawToggle"));
    }

    [Fact]
    public void The_own_skill_runs_until_the_robot_says_that_it_has_ended()
    {
        string[] orders = [nameof(ZylVyrmekSystemLaunchMultiPlayerSkill), nameof(ZylVyrmekSystemStopMultiPlayerSkill)];
        // Cuts each order at its first space, so that only the names are compared and the
        // arguments don't matter.
        string[] Ordered() => [.. Told(orders).Select(line => line.Split(' ')[0])];
        Tap(Key.Q);
        Assert.Equal(["No program in this skill slot"], Toasts);
        Assert.Empty(Ordered());

        Programs.Install("robot.wait(100)");
        Tap(Key.Q);
        Push(ZylVyrmekSystemBuffs, """{"Buffs":[{"buffID":1600,"fromSkill":1200},{"buffID":7}]}""");
        // Only buff 7, which names no skill, has gone; the one from skill 1200 is still there, so
        // the skill must go on running.
        Push(ZylVyrmekSystemBuffs, """{"Buffs":[{"buffID":1600,"fromSkill":1200}]}""");
        Assert.Equal((State.CustomSkill, false), (Current, Shown("ButtonDigitalZoom")));
        EventMachine.SendEvent(CommonEventID.Event_GamePadFn, true);
        // A second press while the stop is under way must not order another stop; the list holds
        // one launch and one stop.
        EventMachine.SendEvent(CommonEventID.Event_GamePadFn, true);
        Assert.Equal(orders, Ordered());
        Assert.True(Shown("CustomSkillPanel/Loading"));
        Headless.Run(2);
        Assert.Equal((State.Safe, false), (Current, Shown("CustomSkillPanel")));

        // A stop that never reached the robot leaves no spinner, and the robot ends the skill by itself
        Tap(Key.Q);
        SetLink(false);
        // The spinner's own Active is asked as well, because one left on inside a hidden panel
        // would turn up again with the next skill.
        Assert.False(Headless.Find("CustomSkillPanel/Loading").Active || Shown("CustomSkillPanel"));
        SetLink(true);
        Forget();
        Tap(Key.Q);
        Assert.Equal(orders[..1], Ordered());
    }

    [Fact]
    public void A_knock_out_hides_the_skill_and_only_the_current_health_decides_on_it()
    {
        Programs.Install("robot.wait(100)");
        Tap(Key.Q);
        // The knock-out hides the panel but doesn't end the skill, which still counts as running
        // until the robot reports otherwise.
        EventMachine.SendEvent(CommonEventID.Event_RobotHPChange, 0f, 1200f);
        Assert.False(Shown("CustomSkillPanel"));
        Assert.True(Headless.Find("CustomSkillPanel").Get<CustomSkillPanel>()!.IsCustomSkillRuning);

        // A total health of zero is no knock-out: "0.0" and then "1200.0" must not bring up the
        // panel for reviving.
        foreach (string total in (string[])["0.0", "1200.0"]) Push(ZylVyrmekSystemTotalHP, total);
        Assert.False(Shown("RevivedPanel"));
    }

    [Fact]
    public void Following_and_challenges_take_the_page_and_give_it_back()
    {
        Tap(Key.F);
        Assert.True(Shown("FollowPanel/FollowPanel") && !Shown("ReticlePanel"));
        EventMachine.SendEvent(ChallengerEventID.StartChallengerMode);
        // The challenge was started while following was on. When following ends, the page must be
        // whole again, with the settings button and nothing left in FollowPanel.
        EventMachine.SendEvent(SPEventID.Event_UI2AutoFollow, false);
        Assert.True(Shown("ReticlePanel") && Shown("SettingButton"));
        Assert.Empty(Headless.Find("FollowPanel").Children);

        // Without following, the same event does take the page: zoom is refused until
        // ReadyAnimaEnd, and the settings button stays away until EndChallengerMode.
        EventMachine.SendEvent(ChallengerEventID.StartChallengerMode);
        Tap(Key.MouseRight);
        Assert.Equal(State.Safe, Current);
        EventMachine.SendEvent(ChallengerEventID.ReadyAnimaEnd);
        Tap(Key.MouseRight);
        Assert.Equal(State.Zoom, Current);
        Tap(Key.MouseRight, Key.F);
        Assert.Equal((State.Safe, false), (Current, Shown("SettingButton")));
        EventMachine.SendEvent(ChallengerEventID.EndChallengerMode);
        Assert.True(Shown("SettingButton"));
    }
}
