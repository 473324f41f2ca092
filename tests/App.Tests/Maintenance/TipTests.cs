/*
 * Checks when the tutorial's tips appear, what they hold back and how they are closed. Enter goes
 * from the menu into a module, Send raises the events that bring tips, and Tips reads the names of
 * those showing from the view's nodes. Each tip has a statistic that is 0 until it was seen and 1
 * afterwards, and the constructor resets them before every test. Events and input take effect only
 * in later frames, so checks come after Headless has run some.
 */
using System.Numerics;
using App.Tests.Lab;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using Wheelhouse.Play;
using Wheelhouse.Workbench;
using static Wheelhouse.Frame.StatisticType;

namespace App.Tests.Maintenance;

public class TipTests : CareTest
{
    /// <summary>The tips that are showing, the lowest first.</summary>
    static string Tips => string.Join(' ', UIViewRoot.Find<ViewTutorial>()?.Node.Children.Where(static tip => tip.Active)
        .Select(static tip => tip.Name["TutorialView".Length..]) ?? []);

    /// <summary>
    /// Without the reset, tips that count as seen would stay away and the tests would find none.
    /// </summary>
    public TipTests() => EventMachine.SendEvent(CommonEventID.Event_ResetTutorial);

    /// <summary>Every tip that shows explains something, besides its headline and its button.</summary>
    void Enter(string module)
    {
        // The five seconds let the module open and its tip appear. Without a tutorial view the
        // loop has nothing to check, which is no failure: a tip may rightly be missing, as with a
        // dropped robot.
        Headless.Click($"ButtonEnter{module}");
        Headless.Seconds(5);
        foreach (var tip in UIViewRoot.Find<ViewTutorial>()?.Node.Children ?? [])
            Assert.Contains(tip.GetAll<Text>(hidden: false), text => !text.Node.Path.StartsWith($"{tip.Path}/TipPanel"));
    }

    void Send<TKey>(TKey key, params object?[] values) where TKey : struct, Enum
    {
        // The event is sent within a frame, and three more frames let the views follow it before
        // the caller looks.
        Headless.InFrame(() => EventMachine.SendEvent(key, values));
        Headless.Run(3);
    }

    [Fact]
    public void Each_tip_of_the_cockpit_comes_once_and_holds_the_robot_until_it_is_closed()
    {
        Enter("SinglePlayer");
        (Action Trigger, StatisticType Tip, Key Closes)[] cases =
        [
            (static () => { }, SingleMoveAndControl, Key.Escape),
            (() => Send(CommonEventID.Event_RobotFire, 1), SingleShootInfrared, Key.Return),
            (() =>
            {
                // Set inside the trigger because the cases run in order: changed any earlier, the
                // gun would spoil the infrared case above.
                GameRules.Alone.Gun.Value = ZylGunType.WaterGun;
                Send(CommonEventID.Event_RobotFire, 1);
            }, SingleShootWaterGun, Key.Return),
            (() => Send(SPEventID.Event_UI2RobotCustomSkill, true, null), SingleCustomSkill, Key.Escape),
            (() => Send(GamePadEventID.Event_UIOpenStatusType, GamePadStatusType.GamePadConnected), GamePadConnect, Key.Return),
            (() => Send(SPEventID.Event_UI2AutoFollow, true), SingleTracking, Key.Return),
        ];
        // The first trigger is empty since entering has already brought the driving tip. Each
        // trigger runs twice, and the second time must bring nothing.
        foreach (var (trigger, tip, closes) in cases)
        {
            trigger();
            // An enum value prints as its member name, which is also the node's name after
            // "TutorialView", so the two can be compared as text.
            Assert.Equal(($"{tip}", true), (Tips, ControllerFactory.Current.GunLock));
            Headless.Tap(closes);
            Headless.Run(3);
            trigger();
            // Escape closes some of these tips, and the hidden pause panel proves that the same
            // key press did not also pause the game.
            Assert.Equal(("", false, false), (Tips, ControllerFactory.Current.ControlLock, Shows("PausePanel")));
        }
    }

    [Fact]
    public void The_driving_tip_waits_for_the_robot_and_shots_of_a_skill_bring_no_tip()
    {
        Robot.Drop();
        Enter("SinglePlayer");
        Assert.Equal("", Tips);
        Robot.Restore();
        Headless.Seconds(1);
        // The buff must come before the shot to mark it as part of a skill. If the shot counted, a
        // second name would follow the driving tip's.
        Send(SPEventID.Event_RobotBuff, 1600, true, 0);
        Send(CommonEventID.Event_RobotFire, 1);
        Assert.Equal($"{SingleMoveAndControl}", Tips);
    }

    [Fact]
    public void A_closed_tip_fades_away()
    {
        Enter("SinglePlayer");
        var tip = Scene.All<TutorialViewItem>().Single();
        // Fetched before closing, because the node is gone by the time Destroyed is read.
        var group = tip.Node.Get<CanvasGroup>()!;
        Headless.InFrame(tip.OnCloseButtonClick);
        Headless.Run(2);
        // Two frames after closing, the tip must be partly transparent, neither untouched nor
        // gone; ten frames later it is destroyed.
        Assert.InRange(group.Alpha, 0.3f, 0.9f);
        Headless.Run(10);
        Assert.True(group.Destroyed);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_first_run_of_ones_own_skill_shows_through_its_tip_and_can_be_stopped_there(bool byKey)
    {
        Scene.Input.GamepadFound(0, "Pad");
        // The program loops forever, so it can end only by being stopped, never by running out
        // during the waits.
        Programs.Install("while True: robot.wait(1)");
        Enter("SinglePlayer");
        Headless.Tap(Key.Escape);
        Headless.Tap(Key.Q);
        Headless.Seconds(1);
        Assert.Equal(($"{SingleCustomSkill}", true), (Tips, Shows("CustomSkillPanel")));
        if (byKey) Headless.Tap(Key.Q);
        else Scene.Input.Gamepad(0, PadButton.Y, down: true);
        Headless.Seconds(1);
        Assert.Equal(("", false, false), (Tips, Shows("CustomSkillPanel"), ControllerFactory.Current.GunLock));
    }

    [Fact]
    public void Tips_that_are_brought_back_in_the_cockpits_settings_dont_come_there()
    {
        // Marks all tips as seen, so that the cockpit opens without one and only the later reset
        // could bring any.
        foreach (var tip in Enum.GetValues<StatisticType>()) StatisticManager.Set(tip, 1);
        StartLinked();
        Enter("SinglePlayer");
        Headless.Choose("SettingButton", "ViewSetting/Tabs/System");
        EventMachine.SendEvent(CommonEventID.Event_ResetTutorial);
        Headless.Choose("ViewSetting/Tabs/Control");
        Headless.Seconds(1);
        // A returning link normally brings the driving tip. Here the settings are open, so it must
        // stay away, and its statistic must remain 0 or the tip would be lost for the next visit.
        Robot.Drop();
        Headless.Seconds(0.6f);
        Robot.Restore();
        Headless.Seconds(2);
        Assert.Equal(("", 0), (Tips, StatisticManager.GetStatisticValue(SingleMoveAndControl)));
    }

    [Fact]
    public void No_tip_holds_the_robot_in_a_challenge_and_none_is_lost_by_that()
    {
        Enter("SinglePlayer");
        Headless.Tap(Key.Escape);
        // Both rounds send the same shot and skill. The challenge shows neither tip, and the round
        // after it shows both, which proves that they were not counted as seen meanwhile. The cast
        // gives the tuples in the brackets their type.
        foreach (var (mode, tips) in ((ChallengerEventID, string)[])
            [(ChallengerEventID.StartChallengerMode, ""), (ChallengerEventID.EndChallengerMode, "SingleShootInfrared SingleCustomSkill")])
        {
            Send(mode);
            Send(CommonEventID.Event_RobotFire, 1);
            Send(SPEventID.Event_UI2RobotCustomSkill, true, null);
            Assert.Equal(tips, Tips);
        }
    }

    [Fact]
    public void A_thumb_in_the_hole_of_the_touch_tip_drives_at_once()
    {
        UserSettings.Controller.Value = ControllerType.CT_Touchscreen;
        // Entered by event, as a click would count as the mouse's and switch the controller away
        // from touch.
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_SinglePlayer);
        Headless.Seconds(5);
        var hole = Headless.Find("TutorialViewSingleMoveAndControl/TipLeft").WorldPosition;
        Scene.Input.Pointer(1, PointerPhase.Down, new(hole.X, hole.Y));
        // A frame between the two pointer calls lets the touch begin in the hole before it moves
        // up by 120.
        Headless.Run();
        Scene.Input.Pointer(1, PointerPhase.Move, new Vector2(hole.X, hole.Y + 120));
        Headless.Seconds(0.7f);
        Assert.Equal("", Tips);
        Assert.True(Robot.Body.Speed.X > 0.3f);
    }

    [Fact]
    public void Whoever_drives_by_gamepad_is_told_how_only_once()
    {
        Scene.Input.GamepadFound(0, "Pad");
        Headless.Click("ButtonEnterSinglePlayer");
        UserSettings.Controller.Value = ControllerType.CT_BluetoothJoystick;   // the click was the mouse's
        Headless.Seconds(5);
        Scene.Input.Gamepad(0, PadButton.A, down: true);
        Headless.Seconds(0.7f);
        // This event brings the gamepad's tip elsewhere. Here the driving tip has already been
        // shown for the gamepad, so nothing may follow.
        Send(GamePadEventID.Event_UIOpenStatusType, GamePadStatusType.GamePadConnected);
        Assert.Equal("", Tips);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_gamepad_closes_the_driving_tip_by_its_button_or_by_driving_off(bool byStick)
    {
        Scene.Input.GamepadFound(0, "Pad");
        Enter("SinglePlayer");
        Assert.Equal($"{SingleMoveAndControl}", Tips);
        if (byStick) Scene.Input.Gamepad(0, PadAxis.LeftY, 1);
        else Scene.Input.Gamepad(0, PadButton.A, down: true);
        Headless.Seconds(0.7f);
        // Either way closes the tip, but only the stick also moves the robot, so the flag doubles
        // as the expected result.
        Assert.Equal(("", byStick), (Tips, Robot.Body.Speed.X > 0.3f));
    }

    [Fact]
    public void Tips_lie_on_each_other_and_the_last_one_closed_gives_the_page_back()
    {
        Enter("Battle");
        Send(GamePadEventID.Event_UIOpenStatusType, GamePadStatusType.GamePadConnected);
        Assert.Equal("EnterBattle GamePadConnect", Tips);
        // Escape takes only the topmost tip; the one beneath stays and keeps the tutorial view
        // open.
        Headless.Tap(Key.Escape);
        Assert.Equal("EnterBattle", Tips);
        Headless.Choose("TutorialViewEnterBattle/TipPanel/Close");
        Assert.False(IsViewOpen(ModuleType.MT_Tutorial));
    }

    [Fact]
    public void The_menus_tutorial_button_shows_its_tip_every_time()
    {
        // The second round matters: unlike tips that come by themselves, this one must return
        // after it was closed.
        for (int i = 0; i < 2; i++)
        {
            Headless.Choose("More/Tutorial");
            Assert.Equal($"{EnterMenu}", Tips);
            Headless.Tap(Key.Return);
            Assert.False(IsViewOpen(ModuleType.MT_Tutorial));
        }
    }
}
