using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Options for recording sound. Only the switch against feedback reaches the robot.</summary>
public sealed class ViewAudioRecord : UITool
{
    public override string GetName() => "录音";

    void OnRoarAlgorithmOnButtonClicked() => Set(ZylCameraAntiLarsenAlgorithmEnable, true);
    void OnRoarAlgorithmOffButtonClicked() => Set(ZylCameraAntiLarsenAlgorithmEnable, false);

    // What the other controls call. The robot has no keys for these options, and their panels say so.
    void OnSingleTrackButtonClicked() { }
    void OnDualTrackButtonClicked() { }
    void OnRate32000ButtonClicked() { }
    void OnRate44100ButtonClicked() { }
    void OnRate48000ButtonClicked() { }
    void OnDenoiseOnButtonClicked() { }
    void OnDenoiseOffButtonClicked() { }
    void OnFileFormatAACButtonClicked() { }
    void OnFileFormatWAVButtonClicked() { }
    void OnAudioFormatPcmButtonClicked() { }
    void OnAudioFormatDpcmButtonClicked() { }
    void onAudioFormatAacButtonClicked() { }
    void onAudioFormatOpusButtonClicked() { }
    void OnSoundCardIDChanged(string text) { }
    void OnDeviceIDChanged(string text) { }
    void OnBitChanged(string text) { }
    void OnPeroidSizeChanged(string text) { }
    void OnPeroidCountChanged(string text) { }
    void OnVolumnChanged(string text) { }
}
