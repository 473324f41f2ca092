/*
 * Pushes robot values through the bridge and reads the menu's status pill back as one short
 * string, so that a case can compare signal, charge, alarm and gamepad at once. Shown builds that
 * string from the visible nodes, and the pushes within a test add up because the pill keeps its
 * state between them. The remaining tests check the level thresholds, the spawner that replaces a
 * placeholder, and the brightness of the screen under a page.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Connection;

public sealed class RobotInfoTests : LinkedTest
{
    /// <summary>What the pill in the menu shows: bars lit of all, charge, and the gamepad's; "!" when low.</summary>
    string Shown()
    {
        var pill = Headless.Find("ViewMenu/Top/Status");
        if (pill["Disconnected"].Shown) return pill["Connecting"].Shown ? "both" : "not connected";
        // Single throws unless exactly one group of bars is visible, so two groups shown together
        // fail the test here.
        var bars = pill["Connecting/Signal"].Children.Single(signal => signal.Shown).Children.ToList();
        var battery = pill["Connecting/Battery/BatteryBg/BatteryImage"].Get<Image>()!;
        var gamePad = pill["Connecting/GamePad/BatteryBg/BatteryImage"].Get<Image>()!;
        // The gamepad has no alarm node; its low state is read from a colour that differs from the
        // battery's. That works only while the battery itself is not low, hence the 100 before the
        // gamepad cases.
        string low = pill["Alarm"].Shown ? "!" : "", lowPad = gamePad.Color == battery.Color ? "" : "!";
        string percent = pill.Get<Text>("Connecting/Battery/Text").Value;
        return $"{bars.Count(bar => bar["Lit"].Shown)}/{bars.Count} {percent}{low} {battery.Fill}"
            + (gamePad.Node.Shown ? $" pad{lowPad} {gamePad.Fill}" : "");
    }

    [Fact]
    public void The_pill_shows_signal_battery_and_gamepad()
    {
        // Each case builds on the ones before it. The fill stops at 0.2 although the text goes on
        // to 19%, and a quality of 29 is worth 2 of 4 bars, but only 1 of 3 once the link mode is
        // 2.
        Assert.Equal("4/4 86% 0.86", Shown());
        (ZylKeys Key, string Value, string Shown)[] cases =
        [
            (ZylVyrmekBatteryPowerPercent, "20", "4/4 20% 0.2"),
            (ZylVyrmekBatteryPowerPercent, "19", "4/4 19%! 0.2"),
            (ZylVyrmekBatteryPowerPercent, "100", "4/4 100% 1"),
            (ZylVyrmekGamePadConnection, "true", "4/4 100% 1 pad 1"),
            (ZylVyrmekGamePadBatteryPercent, "5", "4/4 100% 1 pad! 0.2"),
            (ZylVyrmekGamePadBatteryPercent, "62", "4/4 100% 1 pad 0.62"),
            (ZylAirLinkSignalQuality, "29", "2/4 100% 1 pad 0.62"),
            (ZylWiFiLinkMode, "2", "1/3 100% 1 pad 0.62"),
            (ZylVyrmekGamePadConnection, "false", "1/3 100% 1"),
        ];
        foreach (var (key, value, shown) in cases)
        {
            Push(key, value);
            Assert.Equal((key, value, shown), (key, value, Shown()));
        }
    }

    [Fact]
    public void A_lost_robot_is_seen_at_once_and_its_battery_forgotten()
    {
        Push(ZylVyrmekBatteryPowerPercent, "12");
        Robot.Drop();
        Headless.Run();
        Assert.Equal("not connected", Shown());
        Assert.False(Headless.Find("ViewMenu/Top/Status/Alarm").Shown);
        Robot.Restore();
        Headless.Run();
        Assert.Equal("4/4 12%! 0.2", Shown());
    }

    [Fact]
    public void A_battery_reported_before_the_link_mode_is_kept_and_a_radio_link_is_not_shown()
    {
        // The charge arrives while the link is off and must outlast two changes: link mode 1 keeps
        // the pill at "not connected", and only mode 0 brings the 15% to light.
        Push(ZylVyrmekSystemConnection, "false");
        Push(ZylVyrmekBatteryPowerPercent, "15");
        Push(ZylWiFiLinkMode, "1");
        Push(ZylVyrmekSystemConnection, "true");
        Assert.Equal("not connected", Shown());
        Push(ZylWiFiLinkMode, "0");
        Assert.Equal("4/4 15%! 0.2", Shown());
    }

    /// <summary>
    /// Both scales step at 20, 30 and 40, with the router one level below the hotspot; -1 still
    /// earns a hotspot bar, -2 none.
    /// </summary>
    [Theory]
    [InlineData(-2, 0, 0), InlineData(-1, 1, 0), InlineData(19, 1, 0), InlineData(20, 2, 1), InlineData(30, 3, 2), InlineData(40, 4, 3)]
    public void A_signal_is_worth_bars(int quality, int hotspot, int router) =>
        Assert.Equal((hotspot, router),
            (RobotInfo.GetWiFiSignalQualityLevelAP(quality), RobotInfo.GetWiFiSignalQualityLevelStation(quality)));

    [Theory]
    [InlineData(19, 1), InlineData(20, 2), InlineData(39, 2), InlineData(40, 3)]
    public void A_battery_has_three_levels(int percent, int level) => Assert.Equal(level, RobotInfo.GetBatteryLevel(percent));

    [Fact]
    public void A_placeholder_gives_way_to_a_working_pill()
    {
        var place = Headless.Find("ViewMenu").AddChild("Place");
        place.AddChild("PlaceHolderImage");
        place.Add<RobotInfoSpawner>();
        Headless.Run();
        Assert.Equal((false, "86%"), (place["PlaceHolderImage"].Shown, Headless.Text("Place/RobotInfo/Connecting/Battery/Text")));
    }

    [Fact]
    public void A_page_can_make_the_screen_brighter_while_it_shows()
    {
        var machine = ZylControllerManager.Instance.GetNativeController();
        machine.SetBrightness(35);
        var page = Scene.Root.AddChild("Page");
        page.Active = false;
        page.Add<ScreenBrightnessControl>();
        // The second round, with 50, shows that the usual brightness is read anew whenever the
        // page opens, not remembered from the first time.
        foreach (int usual in new[] { 35, 50 })
        {
            machine.SetBrightness(usual);
            page.Active = true;
            Assert.Equal(80, machine.GetBrightness());
            page.Active = false;
            Assert.Equal(usual, machine.GetBrightness());
        }
    }
}
