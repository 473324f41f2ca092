/*
 * Checks that the video stream is started for the first listener and stopped after the last,
 * whether they want textures or raw data. Library records the commands sent and plays the robot's
 * replies, which reach the listeners by the time Arrive returns.
 */
using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylBridgeEventType;

namespace App.Tests.Bridge;

public sealed class VideoControllerTests : BridgeTest
{
    sealed class Texture : ITexture
    {
        public int Width => 1280;
        public int Height => 720;
        public void Update(ReadOnlySpan<byte> rgba) { }
        public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba) { }
        public void Dispose() { }
    }

    readonly List<object?> heard = [];

    void Watch(ITexture? texture, int width, int height) => heard.AddRange([texture, width, height]);
    void WatchToo(ITexture? texture, int width, int height) => heard.Add("too");

    [Fact]
    public void The_video_runs_while_somebody_watches()
    {
        ExpectErrors("ZylGLTextureData can't be read");
        Root.Add<ZylDeviceBridge>();
        var video = Root.Add<ZylVideoController>();
        // Reading the list empties it, so that commands from the setup don't count below.
        Library.Sent();
        video.startListenVideo(Watch);
        video.startListenVideo(WatchToo);
        Assert.Equal(["StartVideo 0 #0", "GetNativeTexture 0 #0", "GetNativeTexture 0 #0"], Library.Sent());

        var texture = new Texture();
        Library.Tell(new(GetNativeTexture), $$"""{"Texture":{{ZylTextures.Add(texture)}},"FrameWidth":1280,"FrameHeight":720}""");
        // The broken reply causes the error expected above and reaches no listener. The next one,
        // with texture 0, is still delivered, as null with its size.
        Library.Tell(new(GetNativeTexture), "{");
        Library.Tell(new(GetNativeTexture), """{"Texture":0,"FrameWidth":640,"FrameHeight":360}""");
        Arrive();
        Assert.Equal([texture, 1280, 720, "too", null, 640, 360, "too"], heard);

        void Receive(byte[] block, int length) => heard.Add(length);
        video.startListenVideoData(Receive);
        video.stopListenVideo(Watch);
        video.stopListenVideo(WatchToo);
        Library.Tell(new(VideoDataRecv), [1, 2, 3]);
        Arrive();
        Assert.Equal(3, heard[^1]);
        // No StopVideo yet: both texture listeners are gone, but the data listener still holds the
        // stream.
        Assert.Equal(["GetNativeTexture 0 #0"], Library.Sent());
        video.stopListenVideoData(Receive);
        // Removing a listener a second time must not send another StopVideo.
        video.stopListenVideo(WatchToo);
        Assert.Equal(["StopVideo 0 #0"], Library.Sent());
    }
}
