/*
 * Checks the bridge between the simulated robot and its listeners for cost, losses and silence.
 * Run takes the three measurements one after the other, each through Use, which builds a fresh
 * application around a new device, since the device and the controllers are reached through shared
 * static instances. OneValue calls the controller directly in batches, while Flood and Sound step
 * the scene for a minute through RunMinute. Each returns figures, and a figure above its limit
 * makes Run return false.
 */
using System.Globalization;
using System.Text;
using Engine;
using Engine.Desktop;
using Newtonsoft.Json;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>Measures the way from the robot to those who listen: one value, a minute of very many, and a minute of sound.</summary>
static class RobotBench
{
    /// <summary>
    /// Counted in frames: 60 seconds of 60 frames.
    /// </summary>
    const int Minute = 3600;

    /// <summary>What was measured, and the most that it may be.</summary>
    sealed record Figure(string Name, double Value, double? Most = null);

    /// <summary>Prints a table, or one JSON list; false when a figure is too high. It takes two minutes of real time.</summary>
    public static bool Run(Options options)
    {
        Figure[] figures = [.. Use(OneValue), .. Use(Flood), .. Use(Sound)];
        if (options.Json) Console.WriteLine(JsonConvert.SerializeObject(figures));
        else
            foreach (var (name, value, most) in figures)
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"{name,-44}{value,10:0.##}{(most is null ? "" : $"   at most {most}")}{(value > most ? "   TOO HIGH" : "")}"));
        // A comparison with null is false, so a figure without a limit can't fail the run.
        return !figures.Any(figure => figure.Value > figure.Most);
    }

    /// <summary>Only the bridge and a linked robot, so that nothing else is measured.</summary>
    static Figure[] Use(Func<Scene, Figure[]> measure)
    {
        var folder = Directory.CreateTempSubdirectory();
        var scene = new Application(new Scene(new() { Fonts = Program.Fonts }), folder.FullName).Scene;
        try
        {
            Outside.Current.Device = new Virtual.VirtualDevice();
            scene.Root.Add<ZylDeviceBridge>();
            scene.Root.Add<ZylCommandController>();
            scene.Root.Add<ZylConnectionController>();
            // A second of frames lets the link come up before anything is measured.
            new Headless(scene).Seconds(1);
            return measure(scene);
        }
        finally
        {
            // Reached even when measuring throws. The scene closes before the folder that holds
            // its data is deleted.
            scene.Close();
            folder.Delete(recursive: true);
        }
    }

    /// <summary>From the library's bytes to a screen's handler, with the value that comes most often.</summary>
    static Figure[] OneValue(Scene scene)
    {
        const int Batch = 2000;
        var e = new ZylBridgeEvent(ZylBridgeEventType.StartListening, ZylKeyHelper.GetKeyValueByKey(ZylKeys.ZylGimbalAttitude));
        var attitude = new ZylGimbalAttitudeParamValue { pitch = 12.534f, yaw = -30.271f, yawOpposite = -5.118f, yawSpeed = -2.25f };
        byte[] push = Encoding.UTF8.GetBytes($$"""{"Tag":0,"Key":{{e.SubType}},"Error":0,"Value":{{attitude.Encode()}}}""");
        int heard = 0;
        scene.Root.Add<RealController>().AddListener(ZylKeys.ZylGimbalAttitude, _ => heard++);
        new Headless(scene).Run(2);
        // The robot may have reported the attitude itself during the two frames, so counting
        // starts over.
        heard = 0;
        var keys = ZylCommandController.Instance;
        var times = new double[200];
        // Counts this thread only, and no frame runs before the result is read, so only values
        // delivered within the call itself are heard.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < times.Length; i++)
            times[i] = Time(() =>
            {
                for (int j = 0; j < Batch; j++) keys.OnEventCallback(e, push, 0);
            }).TotalMicroseconds;
        double bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        // The middle of 200 batches counts, divided by the calls in one: 8,000 µs for a batch are
        // 4 µs a value. If nothing was heard, the bytes are divided by zero, which gives infinity
        // and so exceeds the limit.
        return [new("one value: bytes", bytes / heard, 4096), new("one value: µs", times.Order().ElementAt(times.Length / 2) / Batch, 5)];
    }

    static Figure[] Flood(Scene scene)
    {
        var flood = new PushFlood((Virtual.VirtualDevice)Outside.Current.Device!);
        var frames = new double[Minute];
        long before = 0;
        RunMinute(frame =>
        {
            // Frame 360, six seconds in, is the baseline, so what the start allocates isn't taken
            // for growth. The forced collection stays outside Time, or it would count as a slow
            // frame.
            if (frame == Minute / 10) before = GC.GetTotalMemory(forceFullCollection: true);
            frames[frame] = Time(() =>
            {
                flood.Step(frame);
                scene.Step();
            }).TotalMilliseconds;
        });
        // One more frame delivers what the last step pushed, before the losses are read.
        new Headless(scene).Run();
        double growth = (GC.GetTotalMemory(forceFullCollection: true) - before) / 1e3;
        // Sorting in place puts the median at index 1800 and the longest frame last.
        Array.Sort(frames);
        return
        [
            new($"flood on {flood.Keys} keys: values told", flood.Told), new("flood: link drops", flood.Drops),
            new("flood: values lost", flood.Lost, 0), new("flood: values out of order", flood.Disordered, 0),
            new("flood: growth of memory, KB", growth, 1000),
            new("flood: middle frame, ms", frames[Minute / 2]), new("flood: longest frame, ms", frames[^1], 16),
        ];
    }

    static Figure[] Sound(Scene scene)
    {
        SettingManager.SetValue(true, "Display", "Audio");
        scene.Root.Add<ZylVideoController>().startListenVideo(static (_, _, _) => { });
        scene.Root.Add<ZylAudioController>().StartPlayAudio();
        var mixer = Application.Current.Part<Sounds>().Mixer;
        int samples = 0, blocks = 0, silent = 0;
        using (new SoundDevice(Console.Error.WriteLine).Play(Mixer.Rate, 2, (block, channels) =>
        {
            mixer.Fill(block);
            // A block holds the values of all channels, so 1,024 values in two channels count as
            // 512 samples. Blocks are left out until a full second has been filled, because sound
            // needs time to arrive.
            if ((samples += block.Length / channels) < Mixer.Rate) return;
            blocks++;
            if (!block.ContainsAnyExcept(0)) silent++;
        }))
            RunMinute(_ => scene.Step());
        // Read after the device is disposed at the end of the using block.
        return [new("sound: blocks after the first second", blocks), new("sound: silent ones", silent, 3)];
    }

    /// <summary>At the pace of a window: the robot's thread and the sound card keep their own time.</summary>
    static void RunMinute(Action<int> step)
    {
        // Nobody sets this event, so waiting on it is just a sleep with a time limit.
        using var never = new ManualResetEventSlim(false, spinCount: 0);
        long start = TimeProvider.System.GetTimestamp();
        for (int frame = 0; frame < Minute; frame++)
        {
            // Each frame is due by the time since the start, not since the last frame: frame 90 at
            // 1.5 seconds. After a slow step the next ones follow without a wait until they have
            // caught up, so delays don't add up.
            var early = TimeSpan.FromSeconds(frame / 60.0) - TimeProvider.System.GetElapsedTime(start);
            if (early > TimeSpan.Zero) never.Wait(early);
            step(frame);
        }
    }

    static TimeSpan Time(Action work)
    {
        long start = TimeProvider.System.GetTimestamp();
        work();
        return TimeProvider.System.GetElapsedTime(start);
    }
}
