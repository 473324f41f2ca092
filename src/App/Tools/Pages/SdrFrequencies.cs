namespace Wheelhouse.Tools;

/// <summary>Converts between the radio link's channel numbers, MHz, and places on a slider that covers one band.</summary>
public readonly record struct SdrFrequencies(bool mIsFreq2_4G, bool mIsBandwidth20M)
{
    /// <summary>The MHz at the slider's left end, and how many more at its right.</summary>
    (float Base, int Span) Range => (mIsFreq2_4G, mIsBandwidth20M) switch
    {
        (true, true) => (2410.5f, 62),
        (true, false) => (2405.5f, 72),
        (false, true) => (5735.5f, 104),
        (false, false) => (5730.5f, 114),
    };

    public float SliderValueToFreqPoint(float place) => Range.Base + (int)(Range.Span * place + 0.5f);

    public float FreqPointToSliderValue(float frequency) => (frequency - Range.Base) / Range.Span;

    public static float ChannelToFreqPoint(int channel) => channel switch
    {
        >= 901 and <= 1200 => 2400.5f + (channel - 1001),
        >= 2084 and <= 2283 => 5150.5f + (channel - 2084),
        >= 2284 and <= 2663 => 5470.5f + (channel - 2284),
        _ => 0,
    };

    public static int FreqPointToFreqChannel(float frequency) => (int)(frequency switch
    {
        >= 2400.5f and <= 2599.5f => frequency - 2400.5f + 1001,
        >= 5150.5f and <= 5349.5f => frequency - 5150.5f + 2084,
        _ => frequency - 5470.5f + 2284,
    });

    /// <summary>The band of a channel: 1 for 2.4 GHz, 2 for 5.8 GHz, 3 for any other.</summary>
    public static int GetFreqBandFromFreqChannel(int channel) =>
        channel switch { >= 901 and <= 1200 => 1, >= 2084 and <= 2663 => 2, _ => 3 };
}
