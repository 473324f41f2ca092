using System.Buffers.Binary;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>The robot's camera. Its video runs as long as somebody watches; <see cref="ZylCamera"/> keeps the picture moving.</summary>
public sealed class ZylVideoController : BridgeComponent<ZylVideoController>, ZylEventHandler
{
    readonly ZylDeviceBridge bridge = ZylDeviceBridge.Instance;
    Action<ITexture?, int, int>? mGLTextureChangedEvent;
    Action<byte[], int>? mVideoDataRecvEvent;
    int mVideoListenerCount;

    /// <summary>The bytes of video that arrived in the last second.</summary>
    public event Action<int>? mVideoTransferSpeed;

    protected override void OnCreate()
    {
        base.OnCreate();
        bridge.RegisterEventHandler(this, ZylBridgeEventType.GetNativeTexture);
        bridge.RegisterEventHandler(this, ZylBridgeEventType.VideoTransferSpeed);
        bridge.RegisterEventHandler(this, ZylBridgeEventType.VideoDataRecv);
    }

    protected override void OnDestroy() => bridge.UnregisterEventHandler(this);

    /// <summary>Tells the watcher soon, and at every change, which texture shows the camera, and its width and height.</summary>
    public void startListenVideo(Action<ITexture?, int, int> watcher)
    {
        mGLTextureChangedEvent += watcher;
        Join();
    }

    public void stopListenVideo(Action<ITexture?, int, int> watcher)
    {
        mGLTextureChangedEvent -= watcher;
        Settle();
    }

    /// <summary>Hands the receiver each block of video as it arrives, not yet decoded, and its length.</summary>
    public void startListenVideoData(Action<byte[], int> receiver)
    {
        mVideoDataRecvEvent += receiver;
        Join();
    }

    public void stopListenVideoData(Action<byte[], int> receiver)
    {
        mVideoDataRecvEvent -= receiver;
        Settle();
    }

    void Join()
    {
        Settle();
        bridge.SendEvent(new(ZylBridgeEventType.GetNativeTexture));
    }

    void Settle()
    {
        bool ran = mVideoListenerCount > 0;
        mVideoListenerCount = Count(mGLTextureChangedEvent) + Count(mVideoDataRecvEvent);
        if (ran != mVideoListenerCount > 0) bridge.SendEvent(new(ran ? ZylBridgeEventType.StopVideo : ZylBridgeEventType.StartVideo));

        static int Count(Delegate? handlers) => handlers?.GetInvocationList().Length ?? 0;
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
            if (mVideoDataRecvEvent is null) return;
            byte[] block = data.ToArray();
            ZylThreading.DispatchOnMainThread(() => mVideoDataRecvEvent?.Invoke(block, block.Length));
        }
        else
        {
            string text = data.StringFromPtr();
            ZylThreading.DispatchOnMainThread(() => OnTexture(text));
        }
    }

    void OnTexture(string text)
    {
        if (mGLTextureChangedEvent is null) return;
        if (ZylTextCoding.FromJson<ZylGLTextureData>(text, "[VTL] ZylGLTextureData can't be read from: ") is not { } picture) return;
        Debuger.Log($"Texture {picture.Texture}FrameWidth {picture.FrameWidth}FrameHeight {picture.FrameHeight}");
        mGLTextureChangedEvent(ZylTextures.Find(picture.Texture), picture.FrameWidth, picture.FrameHeight);
    }
}
