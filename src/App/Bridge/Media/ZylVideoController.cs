using System.Buffers.Binary;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>The robot's camera. Its video runs as long as somebody watches; <see cref="ZylCamera"/> keeps the picture moving.</summary>
public sealed class ZylVideoController : BridgeComponent<ZylVideoController>, ZylEventHandler
{
    readonly ZylDeviceBridge bridge = ZylDeviceBridge.Instance;
    Action<ITexture?, int, int>? watchers;

    /// <summary>The bytes of video that arrived in the last second.</summary>
    public event Action<int>? mVideoTransferSpeed;

    protected override void OnCreate()
    {
        base.OnCreate();
        bridge.RegisterEventHandler(this, ZylBridgeEventType.GetNativeTexture);
        bridge.RegisterEventHandler(this, ZylBridgeEventType.VideoTransferSpeed);
    }

    /// <summary>Tells the watcher soon, and at every change, which texture shows the camera, and its width and height.</summary>
    public void startListenVideo(Action<ITexture?, int, int> watcher)
    {
        if (watchers is null) bridge.SendEvent(new(ZylBridgeEventType.StartVideo));
        watchers += watcher;
        bridge.SendEvent(new(ZylBridgeEventType.GetNativeTexture));
    }

    public void stopListenVideo(Action<ITexture?, int, int> watcher)
    {
        if (watchers is null) return;
        watchers -= watcher;
        if (watchers is null) bridge.SendEvent(new(ZylBridgeEventType.StopVideo));
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        if (e.Type == ZylBridgeEventType.VideoTransferSpeed)
        {
            int speed = (int)BinaryPrimitives.ReadInt64LittleEndian(data);
            ZylThreading.DispatchOnMainThread(() => mVideoTransferSpeed?.Invoke(speed));
        }
        else
        {
            string text = data.Text();
            ZylThreading.DispatchOnMainThread(() => OnTexture(text));
        }
    }

    void OnTexture(string text)
    {
        if (watchers is null || ZylTextCoding.FromJson<ZylGLTextureData>(text) is not { } picture) return;
        Debuger.Log($"Texture {picture.Texture}FrameWidth {picture.FrameWidth}FrameHeight {picture.FrameHeight}");
        watchers(ZylTextures.Find(picture.Texture), picture.FrameWidth, picture.FrameHeight);
    }
}
