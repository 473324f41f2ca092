/*
 * Mirrors the robot's Wi-Fi link on the page and sends changes back. Most listeners are set up in
 * OnCreate, while the channel chart listens only between OnEnable and OnDisable. The robot must
 * first be told to push its channel noise, which happens whenever the link comes up and is revoked
 * in OnDestroy. The country code comes from a shared manager whose event the page must leave
 * again.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>The robot's Wi-Fi: signal, channels, name and password; and the sources of this machine's country code.</summary>
public sealed class ViewWiFi : UITool
{
    const string PushSwitch = "WiFiCountryCodeSwitch";

    /// <summary>Noise in dBm: where a bar has no height, where it has its full one, and from where a channel is busy.</summary>
    const int Silent = -100, Loudest = -60, Busy = -69;

    /// <summary>
    /// Height of a bar at Loudest or above. A noise of -80 lies halfway between -100 and -60 and
    /// gives 224.
    /// </summary>
    const float FullHeight = 448;

    /// <summary>
    /// Last channel number the robot reported, 0 until then. A change shows in the chart with the
    /// next noise report.
    /// </summary>
    int mCurrChannel;

    static ZylCountryCodeManager Country => ZylCountryCodeManager.defaultManager;

    public override string GetName() => "WiFi";

    /// <summary>
    /// Each bound belongs to the level above it: 9 gives 1, 10 gives 2, 25 gives 3 and 45 gives 4.
    /// </summary>
    public static int GetWiFiSignalQualityLevel(int quality) => quality switch { < 10 => 1, < 25 => 2, < 45 => 3, _ => 4 };

    protected override void OnCreate()
    {
        Country.OnCountryCodeChanged += ShowCountry;
        ShowCountry(Country.CountryCode);
        // Without a cached mode the group keeps its state; any mode other than 0 selects the
        // second choice.
        if (Cached(ZylWiFiLinkChannelSelectionMode) is { } mode)
            In<ToggleGroup>("WiFiChannelModeNode").SetSilently(mode.LongValue == 0 ? 0 : 1);
        Listen(ZylAirLinkSignalQuality,
            quality => Show("Quality", $"Quality LV.{GetWiFiSignalQualityLevel(quality.IntValue)} [{quality}]"));
        Listen(ZylWiFiLinkCurrentChannelNumber, channel => mCurrChannel = channel.IntValue);
        // A robot forgets with its link that it is to report the channels
        Listen(ZylAirLinkConnection, static linked =>
        {
            if (linked.BoolValue) Set(ZylWiFiLinkSNRPushEnabled, true);
        });
        Listen(ZylWiFiLinkSSID, name => In<InputField>("WiFiSSIDNode").SetSilently(name.StringValue));
        Listen(ZylWiFiLinkPassword, password => In<InputField>("WiFiPasswordNode").SetSilently(password.StringValue));
        // The default of 1 shows the switch as on until a choice has been stored.
        In<Toggle>(PushSwitch).SetSilently(ZylPlayerPrefs.GetInt(PushSwitch, 1) == 1);
    }

    /// <summary>Each report writes a warning for every channel, which would flood the log behind the other pages.</summary>
    protected override void OnEnable() => this.Listen<ZylWiFiSNRParamValue>(ZylWiFiLinkSNR, ShowChannels);

    protected override void OnDisable() => StopListening(ZylWiFiLinkSNR);

    protected override void OnDestroy()
    {
        Set(ZylWiFiLinkSNRPushEnabled, false);
        // The manager is reached through a static property and can outlive the page, so a handler
        // left behind would still write to a destroyed page.
        Country.OnCountryCodeChanged -= ShowCountry;
    }

    void ShowCountry(string code) => Show("countrycode", code);

    void ShowChannels(ZylWiFiSNRParamValue report)
    {
        Debuger.LogWarning("WIFILinkSNR Change!");
        var chart = Row("WiFiSignalQualityNode/Content");
        foreach (var (channel, noise) in report.channels.Select(static one => (one.channel, one.value)))
        {
            Debuger.LogWarning($"Channel[{channel}]\t:{noise}");
            // Columns are found by the name AddColumn gives them, so later reports reuse them and
            // the click handler is attached only once per channel.
            var column = chart.Find($"channel{channel}") ?? AddColumn(chart, channel);
            column.Get<Text>("Button/Value").Value = noise.ToString(CultureInfo.InvariantCulture);
            // The cast keeps the division from being done in integers, which would leave only
            // empty or full bars. Clamping holds values outside the range within the frame.
            column["Button"].Height = FullHeight * Math.Clamp((noise - Silent) / (float)(Loudest - Silent), 0, 1);
            // The current channel is never marked busy, however high its noise, so the two states
            // exclude each other.
            column.Get<States>()!.Set("busy", noise >= Busy && channel != mCurrChannel);
            column.Get<States>()!.Set("current", channel == mCurrChannel);
        }
    }

    Node AddColumn(Node chart, int channel)
    {
        var column = Scene.Open("ToolChannel", chart);
        column.Name = $"channel{channel}";
        column.Get<Text>("Name").Value = $"{channel}";
        column.Get<Button>()!.Click += () => Set(ZylWiFiLinkCurrentChannelNumber, channel);
        return column;
    }

    void OnSetWIFISSID() => SetAndRestart(ZylWiFiLinkSSID, "WiFiSSIDNode");
    void OnSetWIFIPassword() => SetAndRestart(ZylWiFiLinkPassword, "WiFiPasswordNode");

    /// <summary>
    /// The new value is sent before the link is told to reboot; keep that order, so that the
    /// restart follows the change.
    /// </summary>
    void SetAndRestart(ZylKeys key, string row)
    {
        Set(key, new ZylStringParamValue(In<InputField>(row).Value));
        Perform(ZylWiFiLinkReboot);
    }

    void OnWiFiLinkChannelSelectionMode(int mode) => Set(ZylWiFiLinkChannelSelectionMode, mode);
    void OnSwitchCountryCode(bool on) => ZylPlayerPrefs.SetInt(PushSwitch, on ? 1 : 0);
    void OnSendCountryCode() => Country.ForceUpdateWithString(In<InputField>("WiFiCountryCodeNode").Value);
    void OnSSIDLogEnableButtonClicked() => ZylDeviceBridge.Instance.SendEvent(ViewVTLDebug.EnableLog);

    void OnSendLocalTestCountryCode()
    {
        Debuger.Log("开始查询");
        Country.ForceUpdateWithLocation(Degrees("InputFieldx"), Degrees("InputFieldy"));
    }

    /// <summary>
    /// Text that is no number counts as 0. The invariant culture expects a point as decimal sign.
    /// </summary>
    float Degrees(string row) => float.TryParse(In<InputField>(row).Value, CultureInfo.InvariantCulture, out float degrees) ? degrees : 0;
}
