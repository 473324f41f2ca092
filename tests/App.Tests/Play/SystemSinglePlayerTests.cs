/*
 * Checks what the single player module tells the robot and the rest of the application when it is
 * entered, when the link is lost or comes back, and when it is left. Enter starts the module by
 * its event and waits; Robot.Drop and Robot.Restore play the link. Told returns the commands that
 * reached the robot and Said the events that were sent, both as text in their order. Each looks
 * only at what came since it was last asked, so the order of the checks is part of the tests.
 */
using App.Tests.Connection;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Play;

public sealed class SystemSinglePlayerTests : LinkedTest
{
    /// <summary>
    /// Narrows Told to the commands that set up or end the game, so that other traffic doesn't
    /// disturb the exact lists.
    /// </summary>
    static readonly string[] commands =
    [
        "ZylVyrmekSystemSafeMode", "ZylVyrmekSystemGameConfigList", "ZylVyrmekSystemAppStatus", "ZylVyrmekSystemRevive",
        "ZylCameraDigitalZoomFactor",
    ];

    const string Safe = """ZylVyrmekSystemSafeMode {"value":0}""", Free = """ZylVyrmekSystemSafeMode {"value":2}""";
    const string Revive = """ZylVyrmekSystemRevive {"value":1}""", Whole = """ZylCameraDigitalZoomFactor {"value":100}""";

    static string Page(int page, int scene) =>
        $$"""ZylVyrmekSystemAppStatus {"currentPage":{{page}},"deviceName":1,"currentScene":{{scene}}}""";

    /// <summary>
    /// The table ends its entries with a comma; the last one is cut off, as JSON allows none before
    /// the closing bracket.
    /// </summary>
    static string Rules =>
        "ZylVyrmekSystemGameConfigList "
        + $$"""{"list":[{{ConfigurationManager.GetConfigurationTable(ConfigurationType.SinglePlayer).TrimEnd(',')}}]}""";

    static (bool, bool) Locks => (ControllerFactory.Current.ControlLock, ControllerFactory.Current.GunLock);

    /// <summary>
    /// Two seconds are as long as the ReadyTimmer checked below, so the module has gone from ready
    /// to play when this returns.
    /// </summary>
    void Enter()
    {
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_SinglePlayer);
        Headless.Seconds(2);
    }

    [Fact]
    public void Every_linked_robot_learns_that_one_player_plays()
    {
        Enter();
        // The rules and the page are sent twice: on entering and again once play begins, when the
        // robot is also revived. The safe mode is lifted between the two.
        Assert.Equal([Rules, Page(1, 1), Whole, Free, Rules, Page(1, 1), Revive], Told(commands));
        Assert.Equal(["Event_StateReady", "Event_AssistedDrivingEnable False", "Event_StatePlay"],
            Said("Event_StateReady", "Event_AssistedDrivingEnable", "Event_StatePlay"));
        Assert.Equal(2f, DataPool.FindChild("SinglePlayerModul", "ReadyTimmer")!.Value);
        Assert.Equal((false, false), Locks);
        Robot.Drop();
        Headless.Run(2);
        Robot.Restore();
        Headless.Run(2);
        // A robot that returns gets the whole setup again, since it may have forgotten it; only
        // the rules at the very beginning are missing compared with entering.
        Assert.Equal([Page(1, 1), Whole, Free, Rules, Page(1, 1), Revive], Told(commands));

        // Another gun changes the rules for the robot, so they are sent again. The two settings
        // below are only announced inside the application.
        GameRules.Alone.Gun.Value = ZylGunType.WaterGun;
        Assert.Equal([Rules, Page(1, 1)], Told(commands));
        Forget();
        GameRules.Alone.BloodCalcEnable.Value = false;
        UserSettings.AssistedDriving.Value = true;
        Assert.Equal(["Event_BloodEnable 0", "Event_AssistedDrivingEnable True"], Said("Event_BloodEnable", "Event_AssistedDrivingEnable"));
        Assert.Empty(Told(commands));
    }

    /// <summary>By the page's button, to another state of the application, and by closing the window.</summary>
    [Theory]
    [InlineData("page"), InlineData("firmware"), InlineData("window")]
    public void Whichever_way_one_leaves_everything_is_as_before(string way)
    {
        int frameRate = Window.FrameRate;
        // Switched off beforehand, so that the check below shows that entering turns it on.
        Scene.Input.MultiTouch = false;
        Enter();
        Assert.Equal((60, true), (Window.FrameRate, Scene.Input.MultiTouch));
        // Kept because the check after leaving is about the controller that was in use during the
        // game, whichever is current by then.
        var control = ControllerFactory.Current;
        Forget();
        if (way == "page") EventMachine.SendEvent(SPEventID.Event_UIEnd);
        else if (way == "firmware") EventMachine.SendEvent(CommonEventID.Event_Logic_FirmwareUpgrade, true);
        else Scene.Close();
        // Only the first three commands are compared; more may follow, depending on the way out.
        Assert.Equal([Page(0, 0), Safe, Whole], Told(commands)[..3]);
        Assert.Equal((true, true), (control.ControlLock, control.GunLock));
        Assert.Equal(frameRate, Window.FrameRate);
        if (way == "window") return;
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_SinglePlayer));
        Assert.Null(DataPool.FindChild("SinglePlayerModul"));
        // The end of a pause that arrives after the module has gone must not open the locks.
        EventMachine.SendEvent(SPEventID.Event_UI2Pause, false);
        Assert.Equal((true, true), Locks);
    }

    [Fact]
    public void A_robot_that_was_lost_is_made_safe_when_it_returns()
    {
        Enter();
        Robot.Drop();
        Headless.Run(2);
        EventMachine.SendEvent(SPEventID.Event_UIEnd);
        Headless.Seconds(3);
        Forget();
        // The robot was out of reach when the module ended, so safe mode and zoom are made up for
        // at the first return. At the second nothing is owed any more, and only the page is sent.
        for (int i = 0; i < 2; i++)
        {
            Robot.Restore();
            Headless.Run(2);
            Assert.Equal(i == 0 ? [Page(0, 0), Safe, Whole] : [Page(0, 0)], Told(commands));
            Robot.Drop();
            Headless.Run(2);
        }
    }

    [Fact]
    public void Without_a_robot_the_way_to_one_is_offered_and_the_module_waits_for_it()
    {
        Robot.Drop();
        Headless.Run();
        Enter();
        Headless.Click("OKButton");
        Assert.True(UIViewRoot.ViewIsExist(ModuleType.MT_QXConnection));
        // Entering without a robot is counted as not connected, and the link that comes later
        // finds the module still waiting.
        Assert.Equal((1, 0), (StatisticManager.GetStatisticValue(StatisticType.SinglePlayerNotConnected),
            StatisticManager.GetStatisticValue(StatisticType.SinglePlayerConnected)));
        Forget();
        Robot.Restore();
        Headless.Run(2);
        Assert.Equal([Page(1, 1), Whole, Free, Rules, Page(1, 1), Revive], Told(commands));
    }

    [Fact]
    public void The_offer_to_connect_closes_when_the_link_comes()
    {
        // Here the offer is left unanswered, so the link alone has to close it.
        Robot.Drop();
        Headless.Run();
        Enter();
        Assert.True(UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow));
        Robot.Restore();
        Headless.Seconds(1);
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow) || UIViewRoot.ViewIsExist(ModuleType.MT_QXConnection));
    }

    [Fact]
    public void Page_and_robot_hear_of_each_other()
    {
        Lab.Programs.Install("robot.wait(100)");
        Forget();
        Enter();
        Forget();
        string[] reports = ["Event_RobotHPChange", "Event_RobotBeHited", "Event_RobotInfraredRayHited", "Event_RobotBuff"];
        // The new total arrives first, so the old 1200 is reported against 500. The 740 is then
        // cut to the total of 500, and 0.7 becomes 0.
        Push(ZylVyrmekSystemTotalHP, "500.0");
        Push(ZylVyrmekSystemCurrentHP, "740.0");
        Push(ZylVyrmekSystemCurrentHP, "0.7");
        Push(ZylArmorUnderAttack, """{"index":2,"damage":10,"playerID":1}""");
        Push(ZylVyrmekSystemUnderAbilitiesAttack, """{"playerID":3,"skillID":1102,"deviceID":2}""");
        Push(ZylVyrmekSystemBuffs, """{"Buffs":[{"buffID":1600,"fromPlayer":3,"fromSkill":1200}]}""");
        // The empty list ends the buff. The report still names player 3, who is no longer in the
        // message and must have been remembered.
        Push(ZylVyrmekSystemBuffs, """{"Buffs":[]}""");
        Assert.Equal(
        [
            "Event_RobotHPChange 1200 500", "Event_RobotHPChange 500 500", "Event_RobotHPChange 0 500",
            "Event_RobotBeHited 2 10 1 Bullet", "Event_RobotInfraredRayHited 3 1102 2",
            "Event_RobotBuff 1600 True 3", "Event_RobotBuff 1600 False 3",
        ], Said(reports));

        Forget();
        List<bool> answers = [];
        EventMachine.SendEvent(SPEventID.Event_UIControl, true);
        EventMachine.SendEvent(SPEventID.Event_RobotRevied);
        // The two inputs travel in one number: -1 becomes 364 in the lower 16 bits and 0.5 becomes
        // 1354 above them. Both fit 1024 + 660 times the input.
        EventMachine.SendEvent(SPEventID.Event_UI2RobotControlClaw, -1f, 0.5f);
        EventMachine.SendEvent(SPEventID.Event_UI2RobotCustomSkill, true, (Action<bool>)answers.Add);
        EventMachine.SendEvent(SPEventID.Event_UI2RobotCustomSkill, false, (Action<bool>)answers.Add);
        Assert.Equal(
        [
            "ZylVyrmekWaterGunWaterGunFire 1", """ZylVyrmekSystemRevive {"value":2}""", $"ZylVyrmekClawCtrl {364 | 1354 << 16}",
            """ZylVyrmekSystemLaunchMultiPlayerSkill {"value":1200}""", """ZylVyrmekSystemStopMultiPlayerSkill {"value":1200}""",
        ], Told());
        // The answers to the skill commands come only after frames have run, so they are checked
        // apart from the commands.
        Headless.Run(2);
        Assert.Equal([true, true], answers);

        EventMachine.SendEvent(SPEventID.Event_UI2Pause, true);
        EventMachine.SendEvent(SPEventID.Event_UI2ManualSafety, true);
        Assert.Equal((true, true), Locks);
        EventMachine.SendEvent(SPEventID.Event_UI2RobotCameraDigitalZoom, 400);
        Headless.Seconds(1);
        // Only the last command counts, as the zoom may pass through other values on its way to
        // 400.
        Assert.Equal("""ZylCameraDigitalZoomFactor {"value":400}""", Told("ZylCameraDigitalZoomFactor")[^1]);
    }

    [Fact]
    public void A_simulated_robot_is_waited_for()
    {
        // Has to be set before entering, because the module then starts the game with a virtual
        // robot instead of the linked one.
        GlobeValue.IsSimulator = true;
        Forget();
        Enter();
        Assert.Equal((false, false), Locks);
        Assert.Equal("Event_RobotHPChange 800 800", Said("Event_RobotHPChange")[^1]);
        UnRealController.Instance!.GetVirtualRobot()!.HP = 40;
        // The health changed on the virtual robot itself must reach the page as an event, with the
        // total of 800 unchanged.
        Assert.Equal(["Event_RobotHPChange 40 800"], Said("Event_RobotHPChange"));
    }
}
