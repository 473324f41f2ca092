/*
 * Checks the control page by its effects: what is stored, what is sent to the robot, and how the
 * simulated robot then drives, turns and shoots. A typical test opens the page with Open, sets
 * controls with Choose and Slide, closes the settings and drives with Hold, because keys steer the
 * robot again only then. Stored reads the settings, Told the messages sent and Rule the rules of
 * the game. Where only later messages count, Forget comes before the step under test.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Settings;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Settings;

public sealed class ControlPageTests : SettingsTest
{
    /// <summary>
    /// Devices and Levels are prefixes to which a button name is appended; Beads is a whole path.
    /// </summary>
    const string Devices = "ControllerNode/TapToggle/", Levels = "MoveSpeedNode/TapToggle/", Beads = "WaterGunModeNode/TapToggle/Beads";

    /// <summary>
    /// The speed must lie within a tenth of the level's value after 0.8 seconds, so Fast passes
    /// from 2.25 to 2.75. This also limits how long the robot may take to speed up.
    /// </summary>
    [Theory]
    [InlineData("Fast", 2.5f)]
    [InlineData("Medium", 1.5f)]
    [InlineData("Slow", 0.8f)]
    public void A_speed_level_gives_its_top_speed(string level, float speed)
    {
        Open("Control", Levels + level);
        Close();
        Hold(0.8f, Key.W, Key.LeftShift);
        Assert.InRange(Robot.Body.Speed.X, 0.9f * speed, 1.1f * speed);
    }

    [Fact]
    public void The_custom_level_sends_its_numbers_in_order_and_the_robot_drives_by_them()
    {
        Open("Control");
        // Drops what opening the page has sent, so that Told lists only the messages caused by
        // choosing Custom.
        Forget();
        Choose(Levels + "Custom");
        // Cuts the keys down to their distinctive part: "ZylMainControllerMaxSpeedForward" becomes
        // "Forward". The level comes first and its numbers follow in this fixed order.
        Assert.Equal(["SpeedLevel", "Forward", "Backward", "SlopeY", "SlopeBreakY", "Lateral", "SlopeX", "SlopeBreakX"],
            Told().Where(line => line.Contains("Speed") || line.Contains("Slope"))
                .Select(line => line.Split(' ')[0].Replace("ZylMainController", "").Replace("MaxSpeed", "")
                    .Replace("ZylVyrmekSystemChassis", "")));
        Slide("MoveFNode/Slider", 1);
        Slide("MoveNode/AccNode/Slider", 20);
        Slide("MoveNode/BrakeAccNode/Slider", 10);
        Close();

        // No time passes between this Hold and the next, so the robot speeds up without a break:
        // about 0.5 after 0.6 seconds, and the full 1 after 1.6. One second after the keys are
        // released, the low brake value has taken off only about half.
        Hold(0.6f, Key.W, Key.LeftShift);
        Assert.InRange(Robot.Body.Speed.X, 0.4f, 0.6f);
        Hold(1, Key.W, Key.LeftShift);
        Assert.InRange(Robot.Body.Speed.X, 0.95f, 1.05f);
        Headless.Seconds(1);
        Assert.InRange(Robot.Body.Speed.X, 0.45f, 0.65f);
    }

    [Fact]
    public void The_robots_range_clamps_the_stored_value_without_sending_it_and_sets_the_default()
    {
        // The stored 5 lies above the maximum of 3.5 reported next. Opening the page must lower
        // both the stored value and the slider to 3.5 without a message to the robot.
        UserSettings.ChassisMoveFSpeed.Value = 5f;
        Push(ZylMainControllerMaxSpeedForwardConfig, """{"defaultValue":1,"minValue":0,"maxValue":3.5}""");
        Open("Control");
        Assert.Equal((3.5f, 3.5f), (Stored<float>("Control/ChassisMoveFSpeed"), Shows("MoveFNode/Slider")));
        Assert.Empty(Told("ZylMainControllerMaxSpeedForward"));
        Choose(Levels + "Custom", "MoveSpeedNode/MoveNode/Reset/Button");
        // Reset gives 1.75, the middle of the range from 0 to 3.5, and not the reported
        // defaultValue of 1.
        Assert.Equal((1.75f, "1.75"), (Stored<float>("Control/ChassisMoveFSpeed"), Headless.Text("MoveFNode/Slider/Value")));
        // The slider's text must take the decimal comma at once, with the page still open.
        Languages.SetCurrentLanguageType(ZylLanguageType.de);
        Assert.Equal("1,75", Headless.Text("MoveFNode/Slider/Value"));
    }

    [Fact]
    public void The_reticle_and_the_speed_of_a_simulated_robot_can_not_be_changed()
    {
        // Set before the page opens, so the page is built for a simulated robot. The click on the
        // reticle button must then lead nowhere.
        GlobeValue.IsSimulator = true;
        Open("Control", "ReticleAdjustNode/Button");
        Assert.False(Shown("ReticleSettingView"));
        Assert.False(Headless.Find("MoveSpeedNode").Get<CanvasGroup>()!.Interactable);
    }

    /// <summary>
    /// The device number is also the ending of the stored keys, as in "GimbalYawSensitivity3",
    /// which keeps the sensitivities of the devices apart. Of the four, only Touch shows the rows
    /// for moving, and only RobotPad sends its value to the robot, where 75 becomes 75 / 50 = 1.5.
    /// </summary>
    [Theory]
    [InlineData("Touch", 0, true, false)]
    [InlineData("RobotPad", 3, false, true)]
    [InlineData("Keys", 2, false, false)]
    [InlineData("Gamepad", 1, false, false)]
    public void A_device_has_its_own_sensitivities_and_stays_chosen_until_driving(string part, int device, bool moves, bool sends)
    {
        Open("Control", Devices + part, "SensitivityNode/TapToggle/Custom");
        Forget();
        Slide("GimbalYawNode/Slider", 75);
        Assert.Equal(sends ? ["""ZylVyrmekGamePadCtrlSensitivityYaw {"value":1.5}"""] : [], Told("ZylVyrmekGamePadCtrlSensitivityYaw"));
        Assert.Equal((moves, 75), (Shown("MoveFBNode"), Stored<int>($"Control/GimbalYawSensitivity{device}")));

        string[] axes = ["MoveFB", "MoveLR", "GimbalYaw", "GimbalPitch"];
        // Reads the four stored sensitivities of the device under test, in the order of axes.
        int[] InForce() => [.. axes.Select(axis => Stored<int>($"Control/{axis}Sensitivity{device}"))];
        Choose("SensitivityNode/TapToggle/Default", Beads, Cancel);   // the prompt makes the page refresh
        // Default puts 50 in force on the four axes but must not lose the custom numbers: Custom
        // brings the 75 back. Reset then returns the yaw to 50 and leaves the others at 35, 35 and
        // 40.
        Assert.Equal([50, 50, 50, 50], InForce());
        Choose("SensitivityNode/TapToggle/Custom");
        Assert.Equal([35, 35, 75, 40], InForce());
        Choose("SensitivityNode/MoveNode/Reset/Button");
        Assert.Equal([35, 35, 50, 40], InForce());

        // Input from a gamepad or the arrow keys must not change the chosen device while the
        // settings are open. Once they are closed, W switches to the keys, number 2.
        Scene.Input.GamepadFound(0, "Gamepad");
        Scene.Input.Gamepad(0, PadButton.Down, true);
        Tap(Key.Up);
        Assert.Equal(device, Stored<int>("Control/Controller"));
        Close();
        Tap(Key.W);
        Assert.Equal(2, Stored<int>("Control/Controller"));
    }

    [Fact]
    public void Twice_the_sensitivity_turns_the_view_twice_as_far()
    {
        // Measured first, while the default sensitivity is still in force, as the base for the
        // ratio below.
        float usual = Turn();
        Open("Control", "SensitivityNode/TapToggle/Custom");
        Slide("GimbalYawNode/Slider", 100);
        Close();
        Assert.InRange(Turn() / usual, 1.9f, 2.1f);

        float Turn()
        {
            float before = Robot.Body.Attitude.Yaw;
            for (int i = 0; i < 30; i++)
            {
                Scene.Input.Turn(new(5, 0));
                Headless.Run();
            }
            // Lets the robot finish its turn before the angle is read.
            Headless.Seconds(1);
            return Robot.Body.Attitude.Yaw - before;
        }
    }

    [Fact]
    public void Beads_need_the_blaster_and_a_yes_and_count_bumps_only_with_the_health_bar()
    {
        Open("Control", Beads);
        Assert.Equal(TextOf("popup_guntype_watergun_warring_desc"), Prompt);
        Choose(Cancel);
        // In the rule "Gun", 1 stands for infrared and 0 for beads. A cancelled question leaves
        // both the rule and the selector as they were.
        Assert.Equal((1, 0f), (Rule("Gun"), Shows("WaterGunModeNode/TapToggle")));
        Choose(Beads, Confirm);
        Assert.Equal((0, 1, ZylGunType.WaterGun, 1f),
            (Rule("Gun"), Rule("ArmorEnable"), Robot.Body.Gun, Shows("SafeModeNode/SwitchButton")));

        // Beads had switched the safe mode on. With it off, ArmorEnable follows the health bar: 0
        // when the bar is switched off, 1 when it is on again. Going back to infrared sets
        // ArmorEnable to 0 and stores the safe mode as on.
        Choose("SafeModeNode/SwitchButton");
        Open("Display", "FPVBloodNode/SwitchButton");
        Assert.Equal((0, false), (Rule("ArmorEnable"), Stored<bool>("Control/SafeMode")));
        Choose("FPVBloodNode/SwitchButton");
        Assert.Equal(1, Rule("ArmorEnable"));
        Open("Control", "WaterGunModeNode/TapToggle/Infrared");
        Assert.Equal((1, 0, true), (Rule("Gun"), Rule("ArmorEnable"), Stored<bool>("Control/SafeMode")));

        // With only these two devices reported as working, Beads brings up the notice about the
        // missing blaster instead of the question, and infrared stays chosen.
        Push(ZylVyrmekSystemWorkingDevices, """{"list":[256,5889]}""");
        Choose(Beads);
        Assert.Equal((TextOf("popup_guntype_noconect_desc"), 1, 0f), (Prompt, Rule("Gun"), Shows("WaterGunModeNode/TapToggle")));
    }

    [Fact]
    public void The_reticle_page_aims_fires_and_steps_without_driving_and_the_robot_keeps_the_place()
    {
        // The centre is 5000 and a shown 1.00 is 2500 units: (6250 - 5000) / 2500 = +0.50 and
        // (4500 - 5000) / 2500 = -0.20.
        const string place = """{"zoomInSightBeadPositionX":6250,"zoomInSightBeadPositionY":4500,"""
            + "\"zoomOutSightBeadPositionX\":6250,\"zoomOutSightBeadPositionY\":4500}";
        (string, string) Texts() => (Headless.Text("bg/X"), Headless.Text("bg/Y"));
        int shots = 0;
        Robot.Body.Shot += _ => shots++;
        Push(ZylVyrmekSystemSightBeadPosition, place);
        Open("Control", "ReticleAdjustNode/Button");
        Headless.Seconds(2);
        Assert.Equal((("+0.50", "-0.20"), PointerMode.Free), (Texts(), Window.Pointer));

        var start = Robot.Body.Node.WorldPosition;
        // X already stands at its upper end of +0.50, so Right changes nothing, W raises Y to
        // -0.19 and A lowers X to +0.49. D and Down then undo this, and Return sends the very
        // place the robot had reported, in one message.
        Tap(Key.Right, Key.W, Key.A);
        Assert.Equal(("+0.49", "-0.19"), Texts());
        Tap(Key.D, Key.Down, Key.Return);
        Assert.Equal([$"ZylVyrmekSystemSightBeadPosition {place}"], Told("ZylVyrmekSystemSightBeadPosition"));
        Assert.InRange(Vector3.Distance(start, Robot.Body.Node.WorldPosition), 0, 0.01f);

        Headless.Press("ViewFPVTool/AimPanel");
        for (int i = 0; i < 10; i++) Headless.Move(0, new(0, 15));
        Headless.Release();
        Assert.InRange(Robot.Body.Attitude.Pitch, 5, 20);
        Click("AimPanel/Fire");
        Assert.Equal(1, shots);
        // A pull of the trigger must fire one more shot, even though it is held for three frames.
        Scene.Input.GamepadFound(0, "Gamepad");
        Scene.Input.Gamepad(0, PadAxis.RightTrigger, 1);
        Headless.Run(3);
        Scene.Input.GamepadLost(0);
        Assert.Equal(2, shots);

        // Losing the link closes the reticle page but not the settings. After that the button
        // gives a different prompt, because the page can't be opened without a robot.
        Robot.Drop();
        Headless.Seconds(0.5f);
        Assert.Equal((true, false, TextOf("setting_reticle_lost")), (IsOpen, Shown("ReticleSettingView"), Prompt));
        Choose(Confirm, "ReticleAdjustNode/Button");
        Assert.Equal(TextOf("setting_display_coordinate_desc_connect_tip"), Prompt);
        Restart();
        var mark = Headless.Find($"{Page}/ReticlePanel/Reticle/reticleB");
        // The mark is placed by its share of the parent's size: (6250 - 5000) / 10000 = 0.125 and
        // (4500 - 5000) / 10000 = -0.05.
        Assert.InRange(Vector2.Distance(new(0.125f, -0.05f), mark.Pos / mark.Parent!.Size), 0, 0.001f);
    }

    [Fact]
    public void A_question_over_the_reticle_page_is_refused_by_left_and_enter()
    {
        string? answer = null;
        Open("Control", "ReticleAdjustNode/Button");
        Headless.Seconds(2);
        InfoShow.ShowSelectPrompt("Install it?", () => answer = "yes", () => answer = "no");
        Headless.Seconds(0.5f);
        // While the question stands, it alone gets the keys: Left and Return answer "no" and X
        // stays at 0.00. The next Left reaches the page again and moves X by one step.
        Tap(Key.Left, Key.Return);
        Assert.Equal(("no", "0.00"), (answer, Headless.Text("bg/X")));
        Tap(Key.Left);
        Assert.Equal("-0.01", Headless.Text("bg/X"));
    }

    [Theory]
    [InlineData(100)]
    [InlineData(200)]
    public void Every_saved_step_reads_back_the_same(int zoom)
    {
        ReticleSteps back = default;
        var control = Wheelhouse.Control.ControllerFactory.Current;
        // Runs through the whole range of steps, with opposite signs on the two axes, so that a
        // rounding error in either direction of the conversion shows up as a wrong step.
        for (int step = -50; step <= 50; step++)
        {
            control.SendSightRect(new ReticleSteps(step, -step).ToRobot(zoom));
            control.PullValue(ZylVyrmekSystemSightBeadPosition, (Vector2 position) => back = ReticleSteps.FromRobot(position, zoom));
            // The answer comes through the callback, so frames have to run before it can be
            // compared.
            Headless.Run(3);
            Assert.Equal(new(step, -step), back);
        }
    }
}
