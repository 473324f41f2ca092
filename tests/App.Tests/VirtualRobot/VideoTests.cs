/*
 * Tests the picture and sound that the virtual robot sends while someone watches. The constructor
 * adds the video controller and camera, registers this class for sound and waits for the link.
 * Watch keeps the texture handed to it, OnEventCallback gathers the sound, and Drawn counts the
 * draw calls of one pass over the scene. Most of the work starts with startListenVideo, since
 * without a watcher nothing is drawn.
 */
using System.Runtime.InteropServices;
using App.Tests.Control;
using Engine;
using Wheelhouse.Bridge;

namespace App.Tests.Virtual;

public sealed class VideoTests : RobotTest, ZylEventHandler
{
    readonly Sketch sketch = new();
    readonly List<float> samples = [];
    ITexture? picture;

    public VideoTests()
    {
        Scene.Root.Add<ZylVideoController>();
        Scene.Root.Add<ZylCamera>();
        ZylDeviceBridge.Instance.RegisterEventHandler(this, ZylBridgeEventType.AudioDataRecv);
        Headless.Seconds(1);
    }

    /// <summary>
    /// Skips the first four bytes and copies the rest as floats, because a span can't be kept after
    /// the call.
    /// </summary>
    void ZylEventHandler.OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag) =>
        samples.AddRange(MemoryMarshal.Cast<byte, float>(data)[1..]);

    void Watch(ITexture? texture, int width, int height)
    {
        Assert.Equal((1280, 720), (width, height));
        picture = texture;
    }

    int Drawn()
    {
        sketch.Draws.Clear();
        Scene.Draw(sketch);
        return sketch.Draws.Count;
    }

    [Fact]
    public void Its_texture_is_freed_when_the_program_ends()
    {
        Drawn();
        ZylVideoController.Instance.startListenVideo(Watch);
        Headless.Run(2);
        var texture = (Sketch.Paper)picture!;
        App.Stop();
        Assert.True(texture.IsDisposed);
    }

    [Fact]
    public void The_picture_is_drawn_while_someone_watches()
    {
        Assert.Equal(0, Drawn());
        ZylVideoController.Instance.startListenVideo(Watch);
        Headless.Run(2);
        Assert.Equal((1280, 720), (picture!.Width, picture.Height));
        Assert.InRange(Drawn(), 4, 5);
        // Drawn runs no frame, so the picture must be gone at the very next draw after the link is
        // lost, and be back just as soon.
        Robot.Drop();
        Assert.Equal(0, Drawn());
        Robot.Restore();
        Assert.InRange(Drawn(), 4, 5);
        // The same method on the same object makes an equal delegate, which is how this call can
        // match the one given to startListenVideo.
        ZylVideoController.Instance.stopListenVideo(Watch);
        Assert.Equal(0, Drawn());
    }

    [Fact]
    public void Without_a_window_the_video_runs_without_a_picture()
    {
        // Starts at 0, outside the range checked below, so the test also fails if no speed is ever
        // told.
        int speed = 0;
        ZylVideoController.Instance.mVideoTransferSpeed += now => speed = now;
        ZylVideoController.Instance.startListenVideo(Watch);
        Scene.Graphics = null;
        new Headless(Scene, step: () => Scene.Step()).Seconds(1.1f);
        Assert.Null(picture);
        Assert.InRange(speed, 100_000, 1_000_000);
    }

    [Fact]
    public void A_second_of_sound_has_no_gap()
    {
        ZylVideoController.Instance.startListenVideo(Watch);
        Headless.Seconds(1);
        Assert.InRange(samples.Count, 47_000, 48_000);
        Assert.InRange(samples.Max(), 0.01f, 0.1f);
        // A lost or silent stretch would show as a jump between neighbours. Silence throughout
        // would pass this loop, which is why the peak is checked first.
        for (int i = 1; i < samples.Count; i++) Assert.True(Math.Abs(samples[i] - samples[i - 1]) < 0.002f);
    }

    [Fact]
    public void A_frame_of_it_takes_no_memory()
    {
        ZylVideoController.Instance.startListenVideo(Watch);
        var watching = new Headless(Scene, step: () => Scene.Step(sketch));
        // Counts what ten frames, drawing included, allocate on this thread, so work on other
        // threads doesn't add to it. One clean run out of eight is enough, which also leaves room
        // for buffers that are set up in the first.
        long Run()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            watching.Run(10);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // Now and then other tests make the system drop its spare buffers
        Assert.Equal(0, Enumerable.Range(0, 8).Select(_ => Run()).Min());
    }
}
