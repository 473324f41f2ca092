/*
 * Checks how a gamepad plugged into the robot drives, fires and turns, and which popups about it
 * and the battery appear, in which order and how far apart. ReservesGamepad hands the pad to the
 * robot, while Push sends single reports as if the robot had made them. The constructor listens
 * for popups that open and close, and Popups waits until they are through, returns them and clears
 * the record. A test therefore compares whole sequences, and has to read the recorded times before
 * it calls Popups.
 */
using App.Tests.Cockpit;
using Engine;
using Newtonsoft.Json.Linq;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Connection.GamePadStatusType;

namespace App.Tests.Connection;

/// <summary>The gamepad at the robot, and the popups about it and the battery.</summary>
public sealed class RobotGamepadTests : ControlsTest
{
    /// <summary>
    /// Both lists use the scene's time, so the opening of one popup can be set against the closing
    /// of the one before.
    /// </summary>
    readonly List<(GamePadStatusType Status, double Time)> popups = [];
    readonly List<double> closed = [];

    public RobotGamepadTests()
    {
        // No popup may have come before the listeners are in place, or the record would lack it.
        Assert.DoesNotContain(Log, line => line.Contains(nameof(ViewGamePadStatus)));
        EventMachine.Register(GamePadEventID.Event_UIOpenStatusType, (GamePadStatusType status) => popups.Add((status, Scene.Time)));
        EventMachine.Register(GamePadEventID.Event_CloseAnimFinish, () => closed.Add(Scene.Time));
    }

    /// <summary>Waits until all popups have gone, and tells those since the last look.</summary>
    GamePadStatusType[] Popups()
    {
        // The next popup follows about 0.2 s after the last has closed. An empty screen alone may
        // be that gap, so the wait goes on until 0.3 s have passed since the last closing. If none
        // has closed, one look after half a second decides.
        do Headless.Seconds(0.5f);
        while (UIViewRoot.ViewIsExist(ModuleType.MT_GamePadStatus) || closed is [.., var last] && Scene.Time - last < 0.3);
        GamePadStatusType[] shown = [.. popups.Select(popup => popup.Status)];
        popups.Clear();
        closed.Clear();
        return shown;
    }

    float Turned(float seconds)
    {
        // Gives a changed stick or switch time to take effect, so that only steady turning is
        // measured. The result is signed: the other direction comes out negative.
        Headless.Seconds(0.3f);
        float before = Robot.Body.Attitude.Yaw;
        Headless.Seconds(seconds);
        return Robot.Body.Attitude.Yaw - before;
    }

    [Fact]
    public void It_announces_itself_drives_and_fires_and_lets_go_when_it_is_pulled()
    {
        int shots = 0;
        Robot.Body.Shot += _ => shots++;
        Input.ReservesGamepad = true;
        Assert.Equal([GamePadConnected], Popups());
        var pill = Headless.Find(Page).GetAll<RobotInfo>().Single().Node;
        Assert.Equal((ControllerType.CT_GamepPad, true), (Device, pill["Connecting/GamePad"].Shown));

        Input.Gamepad(Pad, PadButton.Start, true);   // would pause, were it this machine's
        Input.Gamepad(Pad, PadAxis.LeftY, 0.5f);
        Input.Gamepad(Pad, PadAxis.RightTrigger, 1);
        Headless.Seconds(0.5f);
        Assert.True(Robot.Body.Speed.X > 0.2f && shots > 0, $"{Robot.Body.Speed} {shots}");

        // Stick and trigger are still held at this moment, so the robot must stop because the pad
        // is lost, not because it was let go.
        Input.GamepadLost(Pad);
        Headless.Seconds(0.2f);
        // Counting starts anew after a short grace, and covers the time that Popups waits.
        shots = 0;
        Assert.Equal([GamePadDisConnected], Popups());
        Assert.Equal((0, true), (shots, Robot.Body.Speed.Length() < 0.05f));
        Charge(ControllerType.CT_MouseKeyboard);
    }

    [Fact]
    public void By_the_configuration_the_first_gamepad_is_the_robots_and_the_second_this_machines()
    {
        var values = JObject.Parse(File.ReadAllText(PathOf("configuration.json")));
        values["RobotGamepad"] = true;
        File.WriteAllText(PathOf("configuration.json"), $"{values}");
        // The configuration is read at the start, so it has to be written before.
        Start(Wired.Whole);
        Input.GamepadFound(1, "First");
        Input.GamepadFound(2, "Second");
        // Popups are held back for about the first four seconds: none at 3.9 s, and one at 4.4 s.
        Headless.Seconds(3.9f);
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_GamePadStatus));
        Headless.Seconds(0.5f);
        // The first pad has gone to the robot, so the second heads this machine's list.
        Assert.Equal(("Gamepad attached", "Second"), (Headless.Text("ViewGamePadStatus/Popup/Text"), Input.Gamepads[0].Name));
    }

    [Fact]
    public void Its_right_stick_turns_as_this_machines_does_by_its_sensitivity_and_only_while_it_may()
    {
        // The same sensitivity for both kinds of controller, so that the two turns can be
        // compared.
        foreach (int device in (int[])[1, 3]) UserSettings.GimbalYawSensitivity[(ControllerType)device].Value = 50;
        Input.Gamepad(Pad, PadAxis.RightX, 0.4f);
        float usual = Turned(0.3f);
        Input.ReservesGamepad = true;
        Assert.InRange(Turned(0.3f) / usual, 0.95, 1.05);
        var control = ControllerFactory.Current;
        control.SendGamePadParameter(ZylVyrmekGamePadCtrlSensitivityYaw, new ZylFloatParamValue(1.5f));
        // A factor of 1.5, give or take about 5 percent.
        Assert.InRange(Turned(0.3f) / usual, 1.42, 1.58);
        ZylQxEnableFunctionType[] switches = [ZylQxEnableFunctionType.MovementControl, ZylQxEnableFunctionType.OffControlFunction];
        // Each function is switched on again before the next goes off, so that each is shown to
        // stop the turning alone.
        foreach (var function in switches)
        {
            control.SendFunctionEnable(function, false);
            Assert.InRange(Turned(0.3f), -0.5, 0.5);
            control.SendFunctionEnable(function, true);
        }
        Input.Gamepad(Pad, PadAxis.RightX, -0.4f);
        // Turning to the other side proves that the switches are back on; otherwise the standstill
        // after the shutdown would prove nothing.
        Assert.True(Turned(0.3f) < -1);
        control.SendRobotShutdown(static _ => { });
        Headless.Seconds(0.5f);
        Assert.InRange(Turned(0.3f), -0.5, 0.5);
    }

    [Fact]
    public void Its_buttons_and_those_of_its_mouse_reach_the_application()
    {
        Input.ReservesGamepad = true;
        Headless.Run(2);
        // Drops what the pad's arrival has said, so that only the buttons remain.
        Forget();
        foreach (var button in (PadButton[])[PadButton.X, PadButton.Y, PadButton.RightShoulder]) Input.Gamepad(Pad, button, true);
        Headless.Run(2);
        Push(ZylVyrmekGamePadMouseLeftButton, "true");
        Push(ZylVyrmekGamePadMouseRightButton, "false");
        Assert.Equal(["C1 True", "C2 True", "Fn True", "MouseLeftButton True", "MouseRightButton False"],
            Said().Where(line => line.StartsWith("Event_GamePad") && !line.Contains("VersionInfo"))
                .Select(line => line["Event_GamePad".Length..]));
    }

    /// <summary>
    /// 20 percent is not low yet, 19 is. The same value again says nothing, but a new link repeats
    /// the battery's popup, though not the gamepad's warning. Changes made while a popup is up are
    /// judged by their end: a keyboard gone and back again gives no second popup. A mouse's popup
    /// covers its pad, and during an upgrade the pad's arrival is not told.
    /// </summary>
    [Theory]
    [InlineData("battery 20")]
    [InlineData("battery 19, wait, battery 19", DevicesLowBattery)]
    [InlineData("battery 19, wait, relink", DevicesLowBattery, DevicesLowBattery)]
    [InlineData("empty, wait, empty", DevicesLowestBattery)]
    [InlineData("mouse true, pad true, pad false", GamePadMouseConnected, GamePadDisConnected)]
    [InlineData("keyboard true, keyboard false, keyboard true", GamePadKeybordConnected)]
    [InlineData("warning, wait, relink", GamePadLowBattery)]
    [InlineData("upgrade, pad true, mouse true", GamePadMouseConnected)]
    public void Popups_come_one_at_a_time_and_say_nothing_twice(string steps, params GamePadStatusType[] expected)
    {
        foreach (string[] step in steps.Split(", ").Select(step => step.Split(' ')))
        {
            switch (step[0])
            {
                case "battery": Push(ZylVyrmekBatteryPowerPercent, step[1]); break;
                case "pad": Push(ZylVyrmekGamePadConnection, step[1]); break;
                case "mouse": Push(ZylVyrmekGamePadHasMouse, step[1]); break;
                case "keyboard": Push(ZylVyrmekGamePadHasKeyboard, step[1]); break;
                // It is the arrival of the report that counts, not its value: false brings the
                // popup here as true does elsewhere.
                case "warning": Push(ZylVyrmekGamePadBatteryWarning, "false"); break;
                case "empty": Push(ZylVyrmekSystemExceptions, """{"list":[50364929]}"""); break;
                case "upgrade": ZylFirmwareUpgradeController.Instance.mGamePadIsUpgrading = true; break;
                case "wait": Headless.Seconds(5); break;
                default:
                    // Lost and restored with no frame in between.
                    Robot.Drop();
                    Robot.Restore();
                    break;
            }
        }
        Assert.Equal(expected, Popups());
    }

    [Fact]
    public void It_is_not_called_removed_any_more_when_a_lost_link_is_back()
    {
        Input.ReservesGamepad = true;
        // Takes the popup of the first connection out of the record.
        Popups();
        Robot.Drop();
        Headless.Seconds(0.6f);
        Assert.Equal("Gamepad removed", Headless.Text("ViewGamePadStatus/Popup/Text"));
        Robot.Restore();
        Headless.Seconds(1);
        Assert.Equal("Gamepad attached", Headless.Text("ViewGamePadStatus/Popup/Text"));
        Assert.Equal([GamePadDisConnected, GamePadConnected], Popups());
    }

    [Fact]
    public void A_warning_in_the_first_seconds_gets_its_popup_too()
    {
        Start(Wired.Whole);
        Headless.Seconds(2);
        // The warning comes too early to be shown. It must be kept until popups are allowed, not
        // dropped.
        Push(ZylVyrmekGamePadBatteryWarning, "true");
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_GamePadStatus));
        Headless.Seconds(2.5f);
        Assert.True(UIViewRoot.ViewIsExist(ModuleType.MT_GamePadStatus));
    }

    [Fact]
    public void Every_warning_of_the_gamepad_gets_its_popup_after_a_change_that_waits()
    {
        Push(ZylVyrmekGamePadHasMouse, "true");
        for (int i = 0; i < 3; i++) Push(ZylVyrmekGamePadBatteryWarning, "true");
        Push(ZylVyrmekGamePadHasMouse, "false");
        // Long enough for all five popups to open one after the other, while the record is still
        // untouched.
        Headless.Seconds(19);
        // Skip(1) pairs the second popup with the first closing, the third with the second, and so
        // on; each gap must be about 0.2 s.
        Assert.All(popups.Skip(1).Zip(closed), pair => Assert.InRange(pair.First.Time - pair.Second, 0.18, 0.24));
        // The mouse's removal was pushed last but is shown second: a change goes ahead of waiting
        // warnings. The three equal warnings are not merged.
        Assert.Equal([GamePadMouseConnected, GamePadMouseDisConnected, GamePadLowBattery, GamePadLowBattery, GamePadLowBattery], Popups());
    }
}
