using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>The live picture of the robot's camera, with its sound. Both come only while someone watches.</summary>
public sealed class VideoModule : RobotModule
{
    /// <summary>The size of its photos and videos.</summary>
    public const int Width = 1280, Height = 720;

    /// <summary>The live picture has the first of these heights that is sharp in the window.</summary>
    static readonly int[] heights = [Height, 900, 1080, 1440];

    /// <summary>A live picture that is older lies covered and is no longer drawn; a recording goes on without it.</summary>
    const int StaleFrames = 4;

    /// <summary>The pictures by their height. All are kept: the application shows the last one until it has heard of the next.</summary>
    readonly Dictionary<int, (ITarget Target, long Number)> pictures = [];

    Microphone microphone = null!;
    bool watched, textureRequested, isFullHD;
    int frames;
    long drawnFrame, bytesPerSecond = 500_000;
    (ITarget? Target, long Number) live;

    bool IsStreaming => watched && IsLinked;

    int LiveHeight
    {
        get
        {
            if (!isFullHD) return Height;
            float needed = Math.Max(AppScene.Screen.Y, AppScene.Screen.X * Height / Width);
            foreach (int height in heights)
                if (height >= needed) return height;
            return heights[^1];
        }
    }

    internal override void OnCreate()
    {
        microphone = new(Events);
        Keys.Set(ZylKeys.ZylCameraVideoFormat, (long)ZylCameraVideoFormat.VideoFormat1920x1080_30fps);
        Keys.Remember(ZylKeys.ZylCameraVideoFormat);
        On(ZylKeys.ZylCameraVideoFormat, OnStart);
        On<ZylFloatParamValue>(ZylKeys.ZylCameraVideoTransRate, megabits => bytesPerSecond = (long)Math.Round(megabits.value * 1e6 / 8));
        OnEvent(ZylBridgeEventType.GetNativeTexture, (_, _) => textureRequested = true);
        OnEvent(ZylBridgeEventType.StartVideo, (_, _) => watched = true);
        OnEvent(ZylBridgeEventType.StopVideo, (_, _) => watched = false);
    }

    internal override void OnStart() =>
        isFullHD = Keys.Get<ZylLongParamValue>(ZylKeys.ZylCameraVideoFormat).value != (long)ZylCameraVideoFormat.VideoFormat1280x720_30fps;

    internal override void OnStop()
    {
        foreach (var (target, _) in pictures.Values) target.Dispose();
    }

    /// <summary>Draws what the camera sees now.</summary>
    internal void Draw()
    {
        if (!IsStreaming || AppScene.Graphics is not { } graphics) return;
        if (live.Target?.Height != LiveHeight) SendTexture();
        Get<CameraModule>().Draw(graphics, live.Target!);
        drawnFrame = Scene.Frame;
    }

    /// <summary>The newest picture in the size of a video; null while nobody watches, and without a window.</summary>
    internal ITarget? VideoFrame()
    {
        if (!IsStreaming || live.Target is null) return null;
        if (live.Target.Height == Height && Scene.Frame - drawnFrame <= StaleFrames) return live.Target;
        var graphics = AppScene.Graphics!;
        var picture = Picture(graphics, Height).Target;
        Get<CameraModule>().Draw(graphics, picture);
        graphics.Begin(null);
        return picture;
    }

    /// <summary>Draws it once more for a photo, with smoother edges; null while there is no picture.</summary>
    internal Bitmap? Photo()
    {
        if (!IsStreaming || live.Target is null || AppScene.Graphics is not { } graphics) return null;
        using var photo = graphics.CreateTarget(Width, Height, samples: 4);
        Get<CameraModule>().Draw(graphics, photo);
        graphics.Begin(null);
        return Bitmap.Of(photo);
    }

    internal override void OnLateUpdate()
    {
        // Only here is it sure to be the thread that may make textures
        if (textureRequested) SendTexture();
        textureRequested = false;
        if (!IsStreaming) return;
        if (Get<SpeakerModule>().MakesSounds) microphone.Step();
        if (++frames % 60 != 0) return;
        Span<byte> speed = stackalloc byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(speed, bytesPerSecond);
        Events.Send(new(ZylBridgeEventType.VideoTransferSpeed), speed);
    }

    /// <summary>Sends the number of the texture with the picture. Without a window there is none; it is sent once one is open.</summary>
    void SendTexture()
    {
        if (AppScene.Graphics is { } graphics) live = Picture(graphics, LiveHeight);
        var (width, height) = (live.Target?.Width ?? Width, live.Target?.Height ?? Height);
        Events.Send(new(ZylBridgeEventType.GetNativeTexture),
            $$"""{"Texture":{{live.Number}},"FrameWidth":{{width}},"FrameHeight":{{height}}}""");
    }

    (ITarget Target, long Number) Picture(IGraphics graphics, int height)
    {
        if (pictures.TryGetValue(height, out var cached)) return cached;
        var target = graphics.CreateTarget(height * Width / Height, height, graphics.UsualSamples);
        return pictures[height] = (target, ZylTextures.Add(target));
    }
}
