/*
 * Measures what the bridge costs between the robot and its listeners, in three separate runs. Use
 * builds a new scene with only the bridge's parts for each run, hands it to the measurement and
 * takes it down again. OneValue calls the bridge's callback directly, as fast as it can, while
 * Flood and Sound go through RunMinute, which keeps the pace of real time because other threads
 * deliver their data.
 */
using System.Text;
using Engine;
using Engine.Desktop;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Measures the path from the robot to its listeners: one value, a minute of very many, and a minute of sound.</summary>
sealed class RobotBench : IBenchCaseList
{
    /// <summary>
    /// Counted in frames: 60 seconds of 60 frames.
    /// </summary>
    const int Minute = 3600;

    public IEnumerable<BenchCase> Cases =>
    [
        new("robot", "what a value from the robot costs, a minute of 8,000 a second, a minute of its sound",
            _ => [.. Use(OneValue), .. Use(Flood), .. Use(Sound)]),
    ];

    /// <summary>Runs only the bridge and a linked robot, so that nothing else is measured.</summary>
    static Figure[] Use(Func<Scene, Figure[]> measure)
    {
        var folder = Directory.CreateTempSubdirectory();
        var scene = new Application(new Scene(new() { Fonts = Program.Fonts }), folder.FullName).Scene;
        try
        {
            Wiring.ConnectRobot();
            scene.Root.Add<ZylDeviceBridge>();
            scene.Root.Add<ZylCommandController>();
            scene.Root.Add<ZylConnectionController>();
            // A second of frames passes before the measurement begins, so that connecting isn't
            // part of it.
            new Headless(scene).Seconds(1);
            return measure(scene);
        }
        finally
        {
            // The scene is closed before its folder is deleted, also when the measurement throws.
            scene.Close();
            folder.Delete(recursive: true);
        }
    }

    /// <summary>Measures one value from the library's bytes to a screen's handler, with the value that comes most often.</summary>
    static Figure[] OneValue(Scene scene)
    {
        const int Batch = 2000;
        var e = new ZylBridgeEvent(ZylBridgeEventType.StartListening, ZylKeyHelper.GetKeyValueByKey(ZylKeys.ZylGimbalAttitude));
        var attitude = new ZylGimbalAttitudeParamValue { pitch = 12.534f, yaw = -30.271f, yawOpposite = -5.118f, yawSpeed = -2.25f };
        // The bytes are built once and sent again and again, so encoding them is not measured.
        byte[] push = Encoding.UTF8.GetBytes($$"""{"Tag":0,"Key":{{e.SubType}},"Error":0,"Value":{{attitude.Encode()}}}""");
        int received = 0;
        scene.Root.Add<RealController>().AddListener(ZylKeys.ZylGimbalAttitude, _ => received++);
        new Headless(scene).Run(2);
        // Starts the count anew after two frames, so that a value which came when the listener was
        // added isn't counted with the batches.
        received = 0;
        var keys = ZylCommandController.Instance;
        var times = new double[200];
        long before = GC.GetAllocatedBytesForCurrentThread();
        // Makes 200 batches of 2,000 calls. The time for one value is the median batch divided by
        // 2,000, so 8,000 µs give 4 µs. The bytes are divided by the values that reached the
        // handler; no frame runs in this loop, so they must reach it within the callback itself.
        for (int i = 0; i < times.Length; i++)
        {
            times[i] = Measure.Time(() =>
            {
                for (int j = 0; j < Batch; j++) keys.OnEventCallback(e, push, 0);
            }).TotalMicroseconds;
        }
        double bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        return [new("one value: bytes", bytes / received, 4096), new("one value: µs", Measure.Median(times) / Batch, 5)];
    }

    static Figure[] Flood(Scene scene)
    {
        var flood = new PushFlood(Steps.Robot);
        var frames = new double[Minute];
        long before = 0;
        RunMinute(frame =>
        {
            // The memory is first read at frame 360, six seconds in, so that what the start fills
            // doesn't count as growth. The forced collection stands outside the timed part and
            // doesn't lengthen the frame's figure.
            if (frame == Minute / 10) before = GC.GetTotalMemory(forceFullCollection: true);
            frames[frame] = Measure.Time(() =>
            {
                flood.Step(frame);
                scene.Step();
            }).TotalMilliseconds;
        });
        // One more frame for values still on their way, before the losses and the memory are read.
        new Headless(scene).Run();
        double growth = (GC.GetTotalMemory(forceFullCollection: true) - before) / 1e3;
        // Sorting puts the median in the middle and the longest frame last.
        Array.Sort(frames);
        return
        [
            new($"flood on {flood.Keys} keys: values sent", flood.Sent), new("flood: link drops", flood.Drops),
            new("flood: values lost", flood.Lost, 0), new("flood: values out of order", flood.Disordered, 0),
            new("flood: growth of memory, KB", growth, 1000),
            new("flood: median frame, ms", frames[Minute / 2]), new("flood: longest frame, ms", frames[^1], 16),
        ];
    }

    static Figure[] Sound(Scene scene)
    {
        UserSettings.Audio.Value = true;
        scene.Root.Add<ZylVideoController>().startListenVideo(static (_, _, _) => { });
        scene.Root.Add<ZylAudioController>().StartPlayAudio();
        var mixer = Application.Current.Part<Sounds>().Mixer;
        int samples = 0, blocks = 0, silent = 0;
        // Counts samples for each channel, so a stereo block of 960 values adds 480. Blocks are
        // judged only once a second's worth has been mixed, and one counts as silent only if all
        // its values are zero. Leaving the using block ends the playing before the counts are
        // read.
        using (new SoundDevice(Console.Error.WriteLine).Play(Mixer.Rate, 2, (block, channels) =>
        {
            mixer.Fill(block);
            samples += block.Length / channels;
            if (samples < Mixer.Rate) return;
            blocks++;
            if (!block.ContainsAnyExcept(0)) silent++;
        }))
        {
            RunMinute(_ => scene.Step());
        }
        return [new("sound: blocks after the first second", blocks), new("sound: silent ones", silent, 3)];
    }

    /// <summary>Runs a minute at the pace of a window: the robot's thread and the audio device keep their own time.</summary>
    static void RunMinute(Action<int> step)
    {
        // Nothing sets this event, so waiting on it is a plain pause that ends by its timeout.
        using var never = new ManualResetEventSlim(false, spinCount: 0);
        long start = TimeProvider.System.GetTimestamp();
        for (int frame = 0; frame < Minute; frame++)
        {
            // Each frame is due at a time counted from the start, frame 90 at 1.5 s. A late frame
            // therefore doesn't shift the later ones: they run without a pause until the pace is
            // met again.
            var early = TimeSpan.FromSeconds(frame / 60.0) - TimeProvider.System.GetElapsedTime(start);
            if (early > TimeSpan.Zero) never.Wait(early);
            step(frame);
        }
    }
}
