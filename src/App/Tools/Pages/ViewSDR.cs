/*
 * Shows and sets the robot's radio link: selection mode, band, bandwidth and frequency. Reports
 * arrive through the listeners of OnCreate, and UpdateUI combines the cached ones to decide which
 * controls are shown and usable. mScale holds the band and bandwidth by which slider places and
 * frequencies are converted, so it must be updated before the slider moves. Every move made by
 * code ends in OnFreqPointChanged, which stores the matching channel in the slider's handler; only
 * the end of a drag sends it.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>The robot's software-defined radio link: who chooses its frequency, its band and bandwidth, and the frequency itself.</summary>
public sealed class ViewSDR : UITool
{
    /// <summary>
    /// Bands count from 1 and the toggles of the group from 0, hence the subtraction of 1 where a
    /// band is selected.
    /// </summary>
    const int Low = 1, High = 2, Dual = 3;
    const int Manual = 0, Automatic = 1;

    SdrFrequencies mScale = new(mIsFreq2_4G: true, mIsBandwidth20M: true);
    int mSelMode;

    Slider mSlider => In<Slider>("FreqPoint");
    ZylSliderEventHandler mSliderEventHandler => In<ZylSliderEventHandler>("FreqPoint");
    ToggleGroup Bands => In<ToggleGroup>("FreqBand");

    public override string GetName() => "SDR";

    protected override void OnCreate()
    {
        // The handler must be added before anything moves the slider, because OnFreqPointChanged
        // looks it up on this node.
        mSlider.Released += mSlider.Node.Add<ZylSliderEventHandler>().OnEndDrag;
        Listen(ZylSDRLinkBandwidth, width =>
        {
            mScale = mScale with { mIsBandwidth20M = width.LongValue == 0 };
            Debuger.Log(mScale.mIsBandwidth20M ? "SDR: Bandwidth20M" : "SDR: Bandwidth10M");
            In<ToggleGroup>("Bandwidth").SetSilently(mScale.mIsBandwidth20M ? 0 : 1);
        });
        Listen(ZylSDRLinkIsDualFreqSupported, _ => UpdateUI());
        Listen(ZylSDRLinkChannelSelectionMode, _ => UpdateUI());
        Listen(ZylSDRLinkCurrentFreqPoint, channel => UpdateSlider(channel.IntValue, withBand: true));
        this.Listen(ZylSDRLinkSNR, static (ZylSDRSNRParamValue noise) => Debuger.Log($"SDR: SNR Updates {noise.value.Count}"));
    }

    protected override void OnEnable() => Poll(static () =>
    {
        Perform(ZylSDRLinkUpdateConfigs);
        Debuger.Log("SDR: UpdateConfigs");
    });

    void UpdateUI()
    {
        // Needs both reports, which may come in either order: the first finds the other missing
        // and returns, the second does the work. A dual value of false is a report too and passes;
        // only a missing one stops here.
        if (Cached(ZylSDRLinkChannelSelectionMode) is not { } mode
            || Cached(ZylSDRLinkIsDualFreqSupported)?.BoolValue is not { } dual)
        {
            return;
        }
        mSelMode = mode.IntValue;
        bool isAutomatic = mSelMode == Automatic;
        Debuger.Log(isAutomatic ? "SDR: SelectionModeAuto" : "SDR: SelectionModeManual");
        In<ToggleGroup>("SelectionMode").SetSilently(isAutomatic ? 1 : 0);
        // In the order 2.4G, 5.8G, dual. Manual with dual support gives true, true, false;
        // automatic with dual support gives false, false, true; without dual support only the
        // first is shown in either mode.
        bool[] shown = [!(isAutomatic && dual), !isAutomatic && dual, isAutomatic && dual];
        foreach (var (band, isShown) in Bands.Node.GetAll<Toggle>().Zip(shown))
        {
            band.Node.Active = isShown;
            band.Interactable = !isAutomatic;
        }
        Row("Bandwidth").Active = !isAutomatic;
        mSlider.Interactable = !isAutomatic;
        // In automatic mode the band follows from dual support alone. In manual mode it comes from
        // the robot's channel, if one has been reported.
        if (isAutomatic) Bands.Index = (dual ? Dual : Low) - 1;
        else if (Cached(ZylSDRLinkCurrentFreqPoint) is { } channel) UpdateSlider(channel.IntValue, withBand: true);
    }

    /// <summary>The text shows the robot's frequency even where the slider can't reach it.</summary>
    void UpdateSlider(int channel, bool withBand)
    {
        // The band is left alone when the user has just chosen it, which is why OnFreqBandChanged
        // passes false, and in automatic mode, where UpdateUI sets it.
        if (withBand && mSelMode == Manual)
        {
            int band = SdrFrequencies.GetFreqBandFromFreqChannel(channel);
            Bands.SetSilently(band - 1);
            mScale = mScale with { mIsFreq2_4G = band == Low };
            Debuger.Log(band switch { Low => "SDR: 2.4G", High => "SDR: 5.8G", _ => "SDR: Dual" });
        }
        float frequency = SdrFrequencies.ChannelToFreqPoint(channel);
        MoveSlider(mScale.FreqPointToSliderValue(frequency));
        // Must come last: MoveSlider has just written the frequency of the slider's place, which
        // may differ from the robot's.
        ShowFrequency(frequency);
    }

    void OnFreqBand2_4Changed(bool on) => OnFreqBandChanged(Low, on);

    void OnFreqBand5_8Changed(bool on) => OnFreqBandChanged(High, on);

    void OnFreqBandDualChanged(bool on) => OnFreqBandChanged(Dual, on);

    /// <summary>
    /// Moves the slider to another band, and sends nothing: it goes to the robot's frequency if that lies in the band, else to the band's
    /// beginning.
    /// </summary>
    void OnFreqBandChanged(int band, bool on)
    {
        // A change of band also reports the toggle that goes off; only the one that goes on
        // matters.
        if (!on) return;
        mScale = mScale with { mIsFreq2_4G = band == Low };
        // Dual shares the scale of the high band, so it too keeps the robot's frequency if that
        // lies in 5.8G.
        if (Cached(ZylSDRLinkCurrentFreqPoint)?.IntValue is { } channel
            && SdrFrequencies.GetFreqBandFromFreqChannel(channel) == (mScale.mIsFreq2_4G ? Low : High))
        {
            UpdateSlider(channel, withBand: false);
        }
        else
        {
            MoveSlider(0);
        }
    }

    /// <summary>Works the channel out even if the slider stays, because the same place is another channel in another band.</summary>
    void MoveSlider(float place)
    {
        mSlider.SetSilently(place);
        // Reads the place back from the slider, so that the channel fits where it really stands.
        OnFreqPointChanged(mSlider.Value);
    }

    /// <summary>
    /// Prepares the channel and the text but sends nothing, so dragging doesn't retune the robot at
    /// each step.
    /// </summary>
    void OnFreqPointChanged(float place)
    {
        float frequency = mScale.SliderValueToFreqPoint(place);
        mSliderEventHandler.FreqChannel = SdrFrequencies.FreqPointToFreqChannel(frequency);
        ShowFrequency(frequency);
    }

    void OnSelectionModeChanged(int mode) => Set(ZylSDRLinkChannelSelectionMode, mode);
    void OnBandwidthChanged(int width) => Set(ZylSDRLinkBandwidth, width);

    void OnCountryCodeButtonClikced()
    {
        // An empty field sends nothing.
        if (In<InputField>("CountryCode").Value is { Length: > 0 } code)
            Set(ZylAirLinkCountryCode, new ZylCountryCodeParamValue { countryCode = code, isSupport5G = true });
    }

    void ShowFrequency(float frequency) => Show("FreqPointText", frequency.ToString("F1", CultureInfo.InvariantCulture) + " MHz");

    /// <summary>Stands on the slider, and sends the channel at its place when a drag ends.</summary>
    sealed class ZylSliderEventHandler : Component
    {
        /// <summary>
        /// The starting value holds until the first place of the slider is worked out.
        /// </summary>
        public int FreqChannel { get; set; } = 1011;

        public void OnEndDrag() => Set(ZylSDRLinkCurrentFreqPoint, FreqChannel);
    }
}
