using System.Buffers.Binary;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>The robot's camera. Its video runs as long as somebody watches; <see cref="ZylCamera"/> keeps the picture moving.</summary>
public sealed class ZylVideoController : BridgeComponent<ZylVideoController>, ZylEventHandler
{
    readonly ZylDeviceBridge bridge = ZylDeviceBridge.Instance;
    Action<ITexture?, int, int>? watchers;
    Action<byte[], int>? receivers;
    bool runs;

    /// <summary>The bytes of video that arrived in the last second.</summary>
    public event Action<int>? mVideoTransferSpeed;

    protected override void OnCreate()
    {
        base.OnCreate();
        bridge.RegisterEventHandler(this, ZylBridgeEventType.GetNativeTexture);
        bridge.RegisterEventHandler(this, ZylBridgeEventType.VideoTransferSpeed);
        bridge.RegisterEventHandler(this, ZylBridgeEventType.VideoDataRecv);
    }

    /// <summary>Tells the watcher soon, and at every change, which texture shows the camera, and its width and height.</summary>
    public void startListenVideo(Action<ITexture?, int, int> watcher)
    {
        watchers += watcher;
        Join();
    }

    public void stopListenVideo(Action<ITexture?, int, int> watcher)
    {
        watchers -= watcher;
        Settle();
    }

    /// <summary>Hands the receiver each block of video as it arrives, not yet decoded, and its length.</summary>
    public void startListenVideoData(Action<byte[], int> receiver)
    {
        receivers += receiver;
        Join();
    }

    public void stopListenVideoData(Action<byte[], int> receiver)
    {
        receivers -= receiver;
        Settle();
    }

    void Join()
    {
        Settle();
        bridge.SendEvent(new(ZylBridgeEventType.GetNativeTexture));
    }

    void Settle()
    {
        if (runs == (watchers is not null || receivers is not null)) return;
        runs = !runs;
        bridge.SendEvent(new(runs ? ZylBridgeEventType.StartVideo : ZylBridgeEventType.StopVideo));
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        if (e.Type == ZylBridgeEventType.VideoTransferSpeed)
        {
            int speed = (int)BinaryPrimitives.ReadInt64LittleEndian(data);
            ZylThreading.DispatchOnMainThread(() => mVideoTransferSpeed?.Invoke(speed));
        }
        else if (e.Type == ZylBridgeEventType.VideoDataRecv)
        {
            if (receivers is null) return;
            byte[] block = data.ToArray();
            ZylThreading.DispatchOnMainThread(() => receivers?.Invoke(block, block.Length));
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
