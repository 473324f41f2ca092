/*
 * Works from a table of channels with fixed noise levels. A country code picks the table, and a
 * channel outside it is refused or replaced by the quietest one inside it. From the noise of the
 * current channel follows the signal quality, reported whenever channel or country changes and at
 * each start. While the application asks for them, slightly varied noise levels of the whole table
 * go out every 60 frames.
 */
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The Wi-Fi channel: how busy each one is, who chooses it, and what that does to the signal.</summary>
public sealed class ChannelModule : RobotModule
{
    /// <summary>The noise, in dBm, from which a channel spoils the signal.</summary>
    const int Busy = -69;

    const int GoodSignal = 60, PoorSignal = 25;

    /// <summary>Reports vary by this much, which takes no channel across that limit.</summary>
    const int Jitter = 2;

    /// <summary>
    /// An entry from -71 to -68 would cross the busy limit as its reports vary. Channel 44 at -73
    /// reaches at most -71, and channel 161 at -66 falls no lower than -68.
    /// </summary>
    static readonly (int Channel, int Noise)[] lowBand = [(1, -80), (6, -66), (11, -84)], highBand =
        [(36, -88), (40, -84), (44, -73), (48, -64), (149, -92), (153, -86), (157, -79), (161, -66), (165, -62)];

    /// <summary>The channels that the country allows.</summary>
    (int Channel, int Noise)[] channels = highBand;
    bool reports;
    int frames;

    int Quietest => channels.MinBy(static one => one.Noise).Channel;

    internal override void OnCreate()
    {
        Keys.Set(ZylWiFiLinkCurrentChannelNumber, Quietest);
        Keys.Remember(ZylWiFiLinkCurrentChannelNumber, ZylWiFiLinkChannelSelectionMode, ZylAirLinkCountryCode);
        Keys.DeclareMoments(ZylWiFiLinkSNR);

        // The check reads the table at the time of the request, so it follows a change of country.
        RefuseIf<ZylLongParamValue>(ZylWiFiLinkCurrentChannelNumber, chosen => !Array.Exists(channels, one => one.Channel == chosen.value));
        On(ZylWiFiLinkCurrentChannelNumber, ReportSignal);
        On(ZylWiFiLinkSNRPushEnabled, () =>
        {
            reports = Keys.Get<ZylBoolParamValue>(ZylWiFiLinkSNRPushEnabled).BoolValue;
            frames = 0;
        });
        On(ZylAirLinkCountryCode, () =>
        {
            ObeyCountry();
            Keys.Push(ZylAirLinkCountryCodeUpdated, new ZylBoolParamValue(true));
        });
        KeepAndTell(ZylWiFiLinkChannelSelectionMode);   // it counts at the next start
        Get<PowerModule>().Started += OnStart;
    }

    internal override void OnStart()
    {
        ObeyCountry();
        // Auto chooses anew at each start, even if the current channel is allowed.
        if (Keys.Get<ZylLongParamValue>(ZylWiFiLinkChannelSelectionMode).value == (long)ZylWiFiChannelSelectionMode.Auto)
            Keys.Set(ZylWiFiLinkCurrentChannelNumber, Quietest);
        ReportSignal();
    }

    internal override void OnLink(bool up) => reports = false;

    internal override void OnLateUpdate()
    {
        // Frames count only while reports are on, so the first report comes 60 frames after they
        // were switched on.
        if (!reports || ++frames % 60 != 0) return;
        Keys.Push(ZylWiFiLinkSNR, new ZylWiFiSNRParamValue
        {
            channels = [.. channels.Select(one => new ZylWiFiSNR { channel = one.Channel, value = Measure(one.Noise) })],
        });
    }

    void ObeyCountry()
    {
        // The first match wins: without a country 5G support is not looked at, and "JP" without 5G
        // gets the low band.
        channels = Keys.Get<ZylCountryCodeParamValue>(ZylAirLinkCountryCode) switch
        {
            { countryCode: null or "" } => highBand,
            { isSupport5G: false } => lowBand,
            { countryCode: "JP" or "DE" } => Array.FindAll(highBand, static one => one.Channel <= 48),
            { countryCode: "CN" } => Array.FindAll(highBand, static one => one.Channel >= 149),
            _ => highBand,
        };
        Keys[ZylWiFiLinkAvailableChannelNumbers] = $$"""{"channels":[{{string.Join(',', channels.Select(static one => one.Channel))}}]}""";
        long current = Keys.Get<ZylLongParamValue>(ZylWiFiLinkCurrentChannelNumber).value;
        // An allowed channel stays. Channel 149 under "JP" gives way to 36, the quietest of those
        // left at -88.
        if (!Array.Exists(channels, one => one.Channel == current)) Keys.Set(ZylWiFiLinkCurrentChannelNumber, Quietest);
        ReportSignal();
    }

    int Measure(int noise) => noise + Scene.Random.Next(-Jitter, Jitter + 1);

    void ReportSignal()
    {
        long current = Keys.Get<ZylLongParamValue>(ZylWiFiLinkCurrentChannelNumber).value;
        // This takes the fixed noise, not the varied one, so the quality stays steady between
        // changes.
        bool isBusy = Array.Exists(channels, one => one.Channel == current && one.Noise >= Busy);
        Keys.Set(ZylAirLinkSignalQuality, isBusy ? PoorSignal : GoodSignal);
    }
}
