/*
 * Plays a user at the connect page: paths are clicked with Choose, reports of the robot are fed in
 * with Push, and the link is cut and returned with Robot.Drop and Robot.Restore. The tests then
 * read texts, visible nodes and the messages sent. Simulated time moves only through the Headless
 * calls, so the waits between steps are part of what is checked: they decide whether a restart is
 * still under way or already over. One theory needs no page and calls the check of name and
 * password directly.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Settings;
using Wheelhouse.Workbench;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Settings;

public sealed class ConnectPageTests : SettingsTest
{
    /// <summary>
    /// Modes ends in a slash, so the name of a mode is simply appended to it.
    /// </summary>
    const string Save = "Step1/OKButton", Modes = "WiFiSignalQualityPanel/TapToggle/";

    static bool IsLinked => ControllerFactory.Current.IsConnect;

    /// <summary>
    /// A null rule means that the pair is accepted. The rows mark the borders: passwords of 8 and
    /// 16 characters pass, 7 and 17 fail, and a name of 33 characters fails. A space is refused in
    /// a name but allowed in a password. "my robot" with "1" breaks both rules and must yield
    /// "name", so the name is checked first.
    /// </summary>
    [Theory]
    [InlineData("Rover_7-a", "1234 56!", null)]
    [InlineData("a", "1234567890123456", null)]
    [InlineData("", "12345678", "name")]
    [InlineData("my robot", "1", "name")]
    [InlineData("Bär", "12345678", "name")]
    [InlineData("123456789012345678901234567890123", "12345678", "name")]
    [InlineData("Rover", "1234567", "password")]
    [InlineData("Rover", "12345678901234567", "password")]
    public void The_first_broken_rule_is_named(string name, string password, string? rule) =>
        Assert.Equal(rule is null ? null : $"setting_connect_ap_set_wifi_popup_{rule}_waring", WifiInfoView.Fault(name, password));

    [Fact]
    public void A_new_name_is_sent_once_and_in_force_after_one_restart_of_the_WiFi()
    {
        Open("Connect");
        Assert.Equal("••••••••", Headless.Text("WifiPassword/Text/Area/Text"));
        Choose("WifiPassword/Text/ShowPasswordButton");
        Assert.Equal("12345678", Headless.Text("WifiPassword/Text/Area/Text"));

        Choose("APPanel/Edit");
        Headless.Type("my robot");
        // This report arrives while the form is open and must not replace the password in it. With
        // its 18 characters it would break the password rule, and the later Save could not go
        // through.
        Push(ZylWiFiLinkPassword, "\"reported meanwhile\"");
        Choose(Save);
        Assert.Equal(TextOf("setting_connect_ap_set_wifi_popup_name_waring"), Prompt);
        Choose(Confirm);
        Assert.Equal("my robot", Headless.Text("SSIDInput/Area/Text"));

        Headless.Find("SSIDInput").Get<InputField>()!.Value = "Rover_7-a";
        // A valid form still can't be saved without a link. The prompt about it must vanish by
        // itself within a second of the link's return, with the form still there for the next
        // Save.
        Robot.Drop();
        Choose(Save);
        Assert.Equal(TextOf("setting_connect_notconnect_desc"), Prompt);
        Robot.Restore();
        Headless.Seconds(1);
        Assert.False(IsViewOpen(ModuleType.MT_InfoShow));
        Choose(Save, Confirm);
        // Only the key before the first space is compared. The list fixes the order too: the
        // restart has to come last, after the name and password it puts in force.
        Assert.Equal(["ZylWiFiLinkSSID", "ZylWiFiLinkPassword", "ZylWiFiLinkReboot"],
            Told("ZylWiFiLinkSSID", "ZylWiFiLinkPassword", "ZylWiFiLinkReboot").Select(line => line.Split(' ')[0]));
        Headless.Seconds(3);
        Assert.False(IsLinked || Shown("WifiInfoView") || Shown("APPanel"));
        Assert.DoesNotContain(App.Log, line => line.Contains("12345678"));

        // The restart has cut the link, so the way back leads through the list of networks, where
        // the robot now stands under its new name and takes the password that was saved.
        Headless.Choose("RobotNode/ConnectButton", "APModeCell", "SSIDScroll/Viewport/Content/Rover_7-a");
        Assert.True(Shown("ConnectPop/PasswordInput"));
        Headless.Type("12345678");
        Tap(Key.Return);
        Headless.Seconds(2);
        Assert.Equal((true, "Rover_7-a"), (Shown("APPanel"), Headless.Text("APPanel/WifiSSID/Text")));
    }

    [Fact]
    public void The_panels_follow_the_kind_of_link()
    {
        // Shown filters this array in its own order, so the expected strings below must name the
        // panels in the same order.
        string[] panels = ["APPanel", "StationPanel", "SDRPanel", "WiFiSignalQualityPanel"];
        Open("Connect");
        // The 17 characters are cut to the first 16 and three dots.
        Push(ZylWiFiLinkSSID, "\"12345678901234567\"");
        Push(ZylWiFiLinkCurrentChannelNumber, "14");
        Assert.Equal(("1234567890123456...", "2.4 GHz"),
            (Headless.Text("StationPanel/WifiSSID/Text"), Headless.Text("APPanel/WifiChannel/Text")));
        (int, string)[] cases = [(1, $"SDRPanel {panels[3]}"), (2, "StationPanel"), (0, $"APPanel {panels[3]}"), (4, "")];
        foreach (var (mode, shown) in cases)
        {
            Push(ZylWiFiLinkMode, $"{mode}");
            Headless.Run();
            Assert.Equal(shown, string.Join(' ', panels.Where(Shown)));
        }
    }

    [Fact]
    public void A_chosen_channel_changes_the_signal_and_a_restart_in_automatic_mode_takes_the_quietest()
    {
        Open("Connect", Modes + "Manual");
        Headless.Seconds(1);
        // Both heights fit 7.9 × (value + 100): -70 gives 30 × 7.9 = 237 and -69 gives 31 × 7.9 =
        // 244.9. The border of "busy" lies between these two values.
        Push(ZylWiFiLinkSNR, """{"channels":[{"channel":1,"value":-70},{"channel":6,"value":-69}]}""");
        Headless.Seconds(0.3f);
        (float, bool) Bar(string column) =>
            (MathF.Round(Headless.Find($"{column}/Show").Height, 1), Headless.Find(column).Get<States>()!.IsActive("busy"));
        Assert.Equal([(237, false), (244.9f, true)], [Bar("channel1"), Bar("channel6")]);

        // Channel 149 raises no question, while channel 48 does and is marked once it is
        // confirmed.
        Choose("channel149");
        Assert.Null(Prompt);
        Choose("channel48", Confirm);
        Headless.Seconds(1.2f);
        Assert.Equal((true, false, "25"), (Shown("channel48/Select"), Shown("channel149/Select"), Headless.Text("WifiSignalQuality/Text")));

        Choose(Modes + "Auto", Confirm);
        // After 2.5 seconds the restart still holds the link down; one second later it is back,
        // and the signal has risen from 25 to 60.
        Headless.Seconds(2.5f);
        Assert.False(IsLinked);
        Headless.Seconds(1);
        Assert.Equal((true, "60"), (IsLinked, Headless.Text("WifiSignalQuality/Text")));
        Assert.Empty(Headless.Find("Form/Viewport/Content").Children);
    }

    /// <summary>
    /// The share is the distance from the start at the end, divided by the distance driven: 1 means
    /// the robot stayed, 0 that it came all the way back. With only 2 seconds without a link it
    /// stops on the way, at about 0.6, because the returning link ends the drive.
    /// </summary>
    [Theory]
    [InlineData(false, 9, 1)]
    [InlineData(true, 9, 0)]
    [InlineData(true, 2, 0.6f)]
    public void After_a_lost_link_the_robot_comes_back_if_it_should_until_the_link_returns(bool enabled, float seconds, float share)
    {
        Open("Connect", enabled ? ["AutoBackDisconnectNode/SwitchButton"] : []);
        Close();
        var start = Robot.Body.Node.WorldPosition;
        Hold(2, Key.W);
        // Gives the robot time to roll out, so that the distance is measured at rest.
        Headless.Seconds(1);
        float driven = Vector3.Distance(start, Robot.Body.Node.WorldPosition);
        Robot.Drop();
        Headless.Seconds(seconds);
        Robot.Restore();
        Headless.Seconds(3);
        Assert.InRange(Vector3.Distance(start, Robot.Body.Node.WorldPosition) / driven, share - 0.1f, share + 0.1f);
    }
}
