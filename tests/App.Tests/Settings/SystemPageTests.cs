/*
 * Checks the system page: sleep, languages, switching off, formatting the card, the gamepad's
 * firmware and the tips. Choose answers the prompts, Prompt and Waits tell what stands on the
 * screen, and Told and Toasts what went to the robot and the user. Many results depend on time, so
 * the Headless.Seconds calls lie just before and just after the moment when something should
 * happen. Several tests cut the link in the middle, because questions and spinners must not
 * outlive it.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Settings;

public sealed class SystemPageTests : SettingsTest
{
    const string Sleep = "PowerModeNode/SwitchButton", ShutDown = "ActionsNode/ShutDown", Format = "SDCardNode/Button";

    /// <summary>
    /// True while the waiting spinner is open.
    /// </summary>
    static bool Waits => IsViewOpen(ModuleType.MT_Waitting);

    [Fact]
    public void Quick_changes_of_the_sleep_are_sent_once_each()
    {
        Open("System", Sleep);
        Headless.Seconds(1);
        Forget();
        // Clicks directly, without the scrolling and the extra frame of Choose, to keep the two
        // changes close together. After an even number of clicks the switch is on again, yet both
        // changes must have been sent.
        foreach (int _ in (int[])[1, 2]) Headless.Click(Sleep);
        Headless.Seconds(1);
        Assert.Equal((2, 1f), (Told("ZylVyrmekSystemLowPowerConsumption").Length, Shows(Sleep)));
    }

    [Fact]
    public void Language_and_voice_change_at_once_and_are_kept()
    {
        Open("System", "Languages/LanguageNode", "Cell4", Confirm);
        // After this first choice the voice has the same language as the texts. Once the voice is
        // chosen by itself, a further change of the language leaves it alone, hence "Français"
        // beside "Deutsch" at the end.
        Assert.Equal(Headless.Text("LanguageNode/CurrentLan"), Headless.Text("DeviceLanguageNode/CurrentLan"));
        Open("System", "DeviceLanguageNode", "Cell3", Confirm);
        Assert.Equal(["Hallo, so klingt die neue Stimme"], Toasts);
        Choose("Languages/LanguageNode", "Cell7", Confirm);
        Assert.Equal("Système", Headless.Text("Tabs/System/Label"));
        Restart();
        Open("System");
        Assert.Equal(("Français", "Deutsch"), (Headless.Text("LanguageNode/CurrentLan"), Headless.Text("DeviceLanguageNode/CurrentLan")));
    }

    [Fact]
    public void Left_alone_the_robot_sleeps_until_it_is_driven()
    {
        Open("System", Sleep, "PowerModeOnTimeNode/TapToggle/Seconds30");
        Assert.Contains("system_lowpower_time=0", Usage);
        Close();
        Headless.Seconds(20);
        // The short drive starts the 30 seconds anew. 28 seconds later no toast may have come,
        // although more than 48 have passed since the page was closed; after 5 more the robot
        // sleeps.
        Hold(0.2f, Key.W);
        Headless.Seconds(28);
        Assert.Empty(Toasts);
        Headless.Seconds(5);
        Assert.Equal([TextOf("setting_system_autosleep_toast")], Toasts);
        // Asleep, the robot hangs its head, with a pitch below -20, and dims its lights. Driving
        // brings it level and back to full brightness within 0.6 seconds.
        Assert.True(Robot.Body.Attitude.Pitch < -20 && Robot.Body.Model.Lights.All[0].Brightness < 0.5f);
        Hold(0.6f, Key.W);
        Assert.True(Math.Abs(Robot.Body.Attitude.Pitch) < 1 && Robot.Body.Model.Lights.All[0].Brightness == 1);
    }

    [Fact]
    public void Switching_off_tells_the_charge_and_lasts_until_the_robot_is_looked_for()
    {
        Open("System");
        // The border lies between the two cases: 21 percent gives the normal text, 20 the advice
        // to recharge. The first question is cancelled because the robot has to stay on for the
        // second.
        foreach (var (percent, text, answer) in new[] { (21, "normal", Cancel), (20, "recharge", Confirm) })
        {
            Push(ZylVyrmekBatteryPowerPercent, $"{percent}");
            Choose(ShutDown);
            Assert.Equal(TextOf($"setting_system_poweroff_popup_{text}_subtitle").Replace("XXX", $"{percent}%"), Prompt);
            Choose(answer);
        }
        // Ten seconds leave time for an unwanted reconnection, yet the link must stay down and no
        // spinner may remain.
        Headless.Seconds(10);
        Assert.False(Waits || ControllerFactory.Current.IsConnect);
        Choose(ShutDown);
        Assert.Equal(TextOf("setting_connect_notconnect_desc"), Prompt);
        // Looking for the robot brings the link back within a second, and the prompt about the
        // missing link closes without an answer.
        Wheelhouse.Bridge.ZylControllerManager.Instance.GetNativeController().OpenSettingsView();
        Headless.Seconds(1);
        Assert.Equal((true, false), (ControllerFactory.Current.IsConnect, IsViewOpen(ModuleType.MT_InfoShow)));
    }

    [Fact]
    public void Switching_a_simulated_robot_off_leaves_no_spinner()
    {
        // The question still comes for a simulated robot, but the yes to it must not open the
        // spinner.
        GlobeValue.IsSimulator = true;
        Open("System", ShutDown);
        Assert.NotNull(Prompt);
        Choose(Confirm);
        Assert.False(Waits);
    }

    [Fact]
    public void Old_firmware_neither_sleeps_nor_switches_off()
    {
        // Reports the firmware version that counts as too old here. Both controls then answer with
        // the notice, the switch stays off and nothing is sent.
        EventMachine.SendEvent(CommonEventID.Event_RobotDeviceCfg, "00.05.0027");
        foreach (string control in (string[])[Sleep, ShutDown])
        {
            Open("System", control);
            Assert.Equal(TextOf("version_comparison_info2"), Prompt);
            Choose(Confirm);
        }
        Assert.Equal((null, 0f), (Prompt, Shows(Sleep)));
        Assert.Empty(Told("ZylVyrmekSystemLowPowerConsumption", "ZylVyrmekBatteryShutdown"));
    }

    [Fact]
    public void Formatting_frees_the_card_and_its_spinner_ends_with_it_or_with_the_link()
    {
        Open("System", Format, Confirm);
        // Formatting is still running after two seconds and over after three, when the free space
        // appears as well.
        Headless.Seconds(2);
        Assert.True(Waits);
        Headless.Seconds(1);
        Assert.Equal((false, "30436 MB"), (Waits, Headless.Text("SDCardNode/Text")));

        // The causes pile up, since none is taken back: the missing card comes before the
        // recording that is still reported, and the lost link before both.
        Refused("setting_system_sdcardreset_recording", () => Push(ZylCameraIsRecording, "true"));
        Refused("setting_system_sdcard_not_insert", () => Push(ZylCameraSDCardIsInserted, "false"));
        Push(ZylCameraSDCardIsFormatting, "true");
        Assert.True(Waits);
        Refused("setting_system_popup_cardreset_connect_tip", Robot.Drop);

        // Brings about one obstacle, lets the page notice it, and checks that Format answers with
        // the matching notice instead of the question. The Confirm clears the notice for the next
        // call.
        void Refused(string prompt, Action cause)
        {
            cause();
            Headless.Run(3);
            Choose(Format);
            Assert.Equal(TextOf(prompt), Prompt);
            Choose(Confirm);
        }
    }

    [Fact]
    public void Questions_to_the_robot_go_with_the_link()
    {
        // Manual mode comes first, because the question about channel 48 is asked from there.
        Open("Connect", "WiFiSignalQualityPanel/TapToggle/Manual");
        Headless.Seconds(2);
        foreach (var (tab, control) in new[]
            { ("Connect", "channel48"), ("System", "DeviceLanguageNode"), ("System", Format), ("System", ShutDown) })
        {
            Open(tab, control);
            Assert.NotNull(Prompt);
            Robot.Drop();
            Headless.Seconds(0.6f);
            Assert.Null(Prompt);
            // The link has to be back before the next round, or its control would not ask its
            // question.
            Robot.Restore();
            Headless.Seconds(1);
        }
    }

    [Fact]
    public void The_gamepad_row_follows_the_firmware_reports()
    {
        // Upgrading outweighs the comparison, and an unconnected gamepad shows no state. The case
        // with "Update" must stay last, because the click after the loop starts the update from
        // it.
        Open("System");
        (bool Upgrading, bool Connected, int Comparison, string Shown)[] cases =
            [(false, true, 0, "Up to date"), (false, false, 1, ""), (true, false, 1, "Updating"), (false, true, 1, "Update")];
        // Leaves out the first two texts of the row and joins those that are visible, so two
        // states shown at once would fail the comparison.
        string Row() => string.Concat(Headless.Find("FirmwareGamePadNode").GetAll<Text>().Skip(2)
            .Where(text => text.Node.Shown).Select(text => text.Value));
        foreach (var (upgrading, connected, comparison, shown) in cases)
        {
            EventMachine.SendEvent(FUEventID.Event_GamePadAppFrimVersionInfo, upgrading, connected, "01.02", comparison, "pad.bin");
            Headless.Run();
            Assert.Equal(shown, Row());
        }
        Choose("FirmwareGamePadNode/Status", Confirm);
        Assert.Equal(("Version 01.02", "Updating"), (Headless.Text("FirmwareGamePadNode/Head/Hint"), Row()));
    }

    [Fact]
    public void Tips_can_be_reset_and_the_policy_is_shown_here_without_a_host()
    {
        Open("System", "ActionsNode/Tips", "ActionsNode/Privacy");
        Assert.Single(Said("Event_ResetTutorial"));
        // One press on Tips must bring the two statistics to 2 together.
        Assert.Equal(2, StatisticManager.GetStatisticValue(StatisticType.ResetNoviceGuide)
            + StatisticManager.GetStatisticValue(StatisticType.ResetNoviceProgram));
        Assert.True(Shown("PolicyPanel"));
    }
}
