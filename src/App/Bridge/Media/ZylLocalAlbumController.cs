namespace Wheelhouse.Bridge;

/// <summary>Has the device library take photos and videos from the live picture.</summary>
public sealed class ZylLocalAlbumController
{
    readonly ZylDeviceBridge bridge = ZylDeviceBridge.Instance;

    public void StartTakePhoto() => Send(ZylLocalAblumKeys.StartTakePhoto);
    public void StartRecording() => Send(ZylLocalAblumKeys.StartRecording);
    public void StopRecording() => Send(ZylLocalAblumKeys.StopRecording);

    void Send(ZylLocalAblumKeys word) => bridge.SendEvent(new(ZylBridgeEventType.LocalAblum, (uint)word));
}
