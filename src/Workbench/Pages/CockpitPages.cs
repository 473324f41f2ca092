/*
 * Lists the cockpit's pages as recipes: each entry pairs a name with a delegate that drives a
 * Headless user from the start to one state of the screen. Most go through ToCockpit, which is
 * ToMenu followed by EnterCockpit, then push robot values, press keys or change static settings.
 * Circle comes last where the picture should be moving, since it leaves its keys held.
 * CockpitBoard stays outside this path and opens its scene on an empty canvas.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Workbench;

/// <summary>The cockpit with each control device, and in the states that change its look.</summary>
sealed class CockpitPages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("Cockpit", use =>
        {
            ToCockpit(use);
            Circle(use);
        }) { InShortBench = true },
        new("CockpitThumbs", use =>
        {
            ToCockpit(use);
            use.Press("LeftJoystick", 0);
            use.Press("RightJoystick", 1);
            use.Move(0, new(90, 120));
            for (int i = 0; i < 10; i++) use.Move(1, new(12, 3));
        }) { InShortBench = true },
        new("CockpitGamepad", use =>
        {
            ToCockpit(use);
            use.Scene.Input.GamepadFound(0, "Gamepad");
            use.Scene.Input.Gamepad(0, PadAxis.RightX, 0.5f);
            use.Seconds(0.5f);
        }),
        new("CockpitOut", use =>
        {
            ToCockpit(use);
            Steps.Robot.Push(ZylVyrmekClawConnection, """{"value":true}""");
            ControllerFactory.Current.SetRobotState(RobotState.Dead);
            use.Seconds(1);
        }),
        new("CockpitHot", use =>
        {
            ToCockpit(use);
            // Both values are pushed before Circle, whose 1.1 seconds of running also serve as the
            // wait after them.
            Steps.Robot.Push(ZylVyrmekSystemGunCoolDown, """{"value":840}""");
            Steps.Robot.Push(ZylVyrmekSystemCurrentHP, """{"value":320}""");
            Circle(use);
        }),
        new("CockpitSimulator", use =>
        {
            // The two halves of ToCockpit are called separately here, because IsSimulator has to
            // be set after the menu is reached and before the cockpit is entered.
            use.ToMenu();
            GlobeValue.IsSimulator = true;
            EnterCockpit(use);
            Circle(use);
        }) { InShortBench = true },
        new("CockpitBoard", use =>
        {
            use.Scene.Open("CockpitBoard", use.ToEmptyCanvas());
            ControllerFactory.Current.SendCameraDigitalZoom(320, isSmooth: false);
            use.Run();
            use.Tap(Key.Down);
            use.Seconds(1);
        }),
        new("Pause", use =>
        {
            ToCockpit(use);
            use.Tap(Key.Escape);
            use.Seconds(0.5f);
            use.Choose("ManualSafetyButton");
        }) { InShortBench = true },
        new("DrivePage", use =>
        {
            use.ToMenu();
            use.OpenView(ModuleType.MT_FPVTool, seconds: 2);
            Circle(use);
        }),
    ];

    /// <summary>Leads from the start into the single player's cockpit.</summary>
    public static void ToCockpit(Headless use)
    {
        use.ToMenu();
        EnterCockpit(use);
    }

    /// <summary>Enters the cockpit from the menu, with all instruments switched on.</summary>
    public static void EnterCockpit(Headless use)
    {
        // Written before the click, so that the cockpit already finds the setting when it opens.
        UserSettings.FPVGimbalScaleEnable.Value = true;
        use.Click("ButtonEnterSinglePlayer");
        use.Seconds(3);
    }

    /// <summary>Drives in a circle with keys that stay held, so that the picture keeps moving and no wall is in the way.</summary>
    public static void Circle(Headless use)
    {
        // W goes down 0.8 seconds before the Right key, so the robot gets a straight run-up before
        // it turns. Neither key is released here, so whatever a caller does afterwards happens
        // with both held.
        use.Scene.Input.Press(Key.W);
        use.Seconds(0.8f);
        use.Scene.Input.Press(Key.Right);
        use.Seconds(0.3f);
    }
}
