/*
 * Times how fast the media library opens with a dozen and with 5,000 entries, what its frames cost
 * at rest and when flung, how quickly a video's pictures follow, and what recording adds to a
 * cockpit frame. The three measurements run one after another in one window, and each gets its own
 * driver from the stage. Enter times an opening, Frames times single frames. Several limits come
 * from an earlier value of the same run, so the small album goes before the large one and the
 * frames at rest before the flung ones.
 */
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Media;

namespace Wheelhouse.Workbench;

/// <summary>Measures the media library with a large album, playing and recording.</summary>
sealed class MediaBench : IBenchCaseList
{
    const int Entries = 5000, OnOneDay = 2000, Few = 12, Visits = 10;

    public IEnumerable<BenchCase> Cases =>
    [
        new("library", "the media library with 5,000 entries, a playing video, and what recording costs the cockpit", options =>
            Session.InWindow<Figure[]>(options, stage => [.. Grid(stage), .. Playing(stage), .. Recording(stage)]) ?? []),
    ];

    static Figure[] Grid(RemoteStage stage)
    {
        var use = WithAlbum(stage, Few);
        double few = Measure.Median(Enumerable.Range(0, 3).Select(_ => Visit(use)));
        use = WithAlbum(stage, Entries);
        // The first pictures make the driver compile its shaders, which is not the library's memory
        Frames(stage, use, 30, _ => { });
        // The initializers run from left to right, so the memory is read while the menu still
        // shows and the library opens only afterwards.
        double inMenu = Megabytes(), many = Enter(use);
        double resting = Frames(stage, use, 60, _ => use.Find("UIViewRoot").Canvas!.Redraw()).Average();
        // The velocity is set again before each frame, so the list can't slow down by itself
        // during the 600 frames.
        var scroll = use.Find("VerticalScroll").Get<ScrollRect>()!;
        // The first part no faster than pictures are still read, the rest in leaps
        var flung = Frames(stage, use, 600, frame => scroll.Velocity = new(0, frame < 300 ? 6000 : 60_000));
        use.Seconds(1);
        double afterFling = Megabytes();
        Leave(use);
        // The opening above counts as the first of the ten visits; nine more follow and the median
        // covers them all.
        many = Measure.Median([many, .. Enumerable.Range(1, Visits - 1).Select(_ => Visit(use))]);
        // The library is opened once more because the last figure reads the memory below, and it
        // must compare with afterFling, which was also read with the library open.
        Enter(use);
        return
        [
            new("library: until 12 entries stand filled, ms", few),
            new("library: until 5,000 do, ms", many, 2 * few),
            new("library: frame at rest, ms", resting),
            new("library: mean frame when flung, ms", flung.Average(), 2 * resting),
            new("library: longest frame when flung, beyond one at rest, ms", flung.Max() - resting, 16),
            new("library: memory above the menu's, MB", afterFling - inMenu, 80),
            new("library: the same after ten visits, MB", Megabytes() - inMenu, 80),
        ];
    }

    static Figure[] Playing(RemoteStage stage)
    {
        var use = stage.Start();
        use.ToMenu();
        SampleAlbum.Film(new SampleAlbum(Application.Current.Folder).AddVideo(SampleAlbum.DaysAgo(0), 6), "testsrc2=s=1280x720:r=30");
        Enter(use);
        use.Tap(Key.Return);
        use.Tap(Key.Space);
        use.Seconds(1);
        long before = GC.GetTotalAllocatedBytes();
        // The figures divide by 120 because 240 frames at 60 a second span 120 pictures of a video
        // with 30 a second: 2 s in total would give 16.7 ms a picture, against a limit of 33.3.
        // The time is taken around the whole call, so waits that Frames leaves out of its own
        // results count here.
        double seconds = Measure.Time(() => Frames(stage, use, 240, _ => { })).TotalSeconds;
        return
        [
            new("video: time for one of its pictures, ms", seconds * 1000 / 120, 1000 / 30.0),
            new("video: allocated for one, on all threads, KB", (GC.GetTotalAllocatedBytes() - before) / 120e3, 50),
        ];
    }

    static Figure[] Recording(RemoteStage stage)
    {
        var use = stage.Start();
        CockpitPages.ToCockpit(use);
        CockpitPages.Circle(use);
        double plain = Frames(stage, use, 120, _ => { }).Average();
        use.Tap(Key.V);
        // A second passes before the next frames are timed, which keeps the start of the recording
        // out of their mean.
        use.Seconds(1);
        double recording = Frames(stage, use, 120, _ => { }).Average();
        return [new("cockpit: frame, ms", plain), new("cockpit: frame while recording, ms", recording, 1.5 * plain)];
    }

    static Headless WithAlbum(RemoteStage stage, int entries)
    {
        var use = stage.Start();
        use.ToMenu();
        var album = new SampleAlbum(Application.Current.Folder);
        byte[] picture = SampleAlbum.Picture(0, 640);
        // The first 2,000 entries share one day and the others get 25 to a day, so entry 2,000
        // lies 80 days back and entry 4,999 lies 199. Taking off i seconds gives the entries of a
        // day different times.
        for (int i = 0; i < entries; i++) album.AddPhoto(SampleAlbum.DaysAgo(i < OnOneDay ? 0 : i / 25).AddSeconds(-i), picture);
        return use;
    }

    /// <returns>Milliseconds from the click until every cell in view has its picture.</returns>
    static double Enter(Headless use)
    {
        double ms = Measure.Time(() =>
        {
            use.Click("More/MediaLibrary");
            while (!IsFilled()) use.Run();
        }).TotalMilliseconds;
        // These two seconds lie outside the measured time; they let the library settle before the
        // caller goes on.
        use.Seconds(2);
        return ms;

        // A missing view gives null and a view without cells an empty list; both fail the pattern,
        // where TrueForAll alone would call an empty list filled. Cells out of view don't hold up
        // the result.
        static bool IsFilled() => UIViewRoot.Find<ViewMediaLibrary>()?.Node.GetAll<MediaSingleCell>(hidden: false).ToList() is [_, ..] cells
            && cells.TrueForAll(cell => !cell.InView || cell.Node["RawImage"].Active);
    }

    static void Leave(Headless use)
    {
        use.Tap(Key.Escape);
        use.Seconds(2);
    }

    static double Visit(Headless use)
    {
        double ms = Enter(use);
        Leave(use);
        return ms;
    }

    /// <summary>Milliseconds of each frame on the main thread, without the wait for other threads that only a stepped clock has.</summary>
    static double[] Frames(RemoteStage stage, Headless use, int count, Action<int> before) =>
    [
        .. Enumerable.Range(0, count).Select(frame =>
        {
            // The callback runs before the step and isn't part of the frame's time, so scrolling
            // or asking for a redraw costs nothing here by itself.
            before(frame);
            use.Run();
            return (stage.LastStep + stage.TimedPicture()).TotalMilliseconds;
        }),
    ];

    static double Megabytes()
    {
        // Collects first, so that garbage not yet freed doesn't count as memory in use.
        GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        return Environment.WorkingSet / 1e6;
    }
}
