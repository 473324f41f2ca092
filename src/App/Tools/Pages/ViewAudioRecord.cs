using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Options for recording sound. Only the switch against feedback reaches the robot.</summary>
public sealed class ViewAudioRecord : UITool
{
    public override string GetName() => "录音";

    void OnRoarAlgorithmOnButtonClicked() => Set(ZylCameraAntiLarsenAlgorithmEnable, true);
    void OnRoarAlgorithmOffButtonClicked() => Set(ZylCameraAntiLarsenAlgorithmEnable, false);
}
