using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The settings of a software-defined radio link. The robot keeps them, and goes on talking over its Wi-Fi.</summary>
public sealed class SdrModule : RobotModule
{
    const int FirstChannel = 1011, MeasuredChannels = 16;

    internal override void OnCreate()
    {
        Keys.Set(ZylSDRLinkIsDualFreqSupported, true);
        Keys.Set(ZylSDRLinkCurrentFreqPoint, FirstChannel);
        Keys.DeclareMoments(ZylSDRLinkSNR);
        KeepAndTell(ZylSDRLinkChannelSelectionMode, ZylSDRLinkBandwidth, ZylSDRLinkCurrentFreqPoint, ZylSDRLinkCurrentFreqBand);
        On(ZylSDRLinkUpdateConfigs, () => Keys.Push(ZylSDRLinkSNR,
            new ZylSDRSNRParamValue { value = [.. Enumerable.Range(0, MeasuredChannels).Select(_ => Scene.Random.Next(-100, -70))] }));
    }
}
