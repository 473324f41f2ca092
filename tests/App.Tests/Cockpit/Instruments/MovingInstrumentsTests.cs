/*
 * Measures how many bytes the cockpit allocates while its instruments move, since garbage made in
 * each frame would sooner or later cost a pause. The constructor brings the app into the single
 * player cockpit, and Allocated then runs one piece of work with one frame and one drawing and
 * returns the bytes it took. What the tests themselves need is built before the measuring starts,
 * so that it isn't counted.
 */
using App.Tests.Frame;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace App.Tests.Cockpit;

/// <summary>The drawn cockpit without anybody who writes down what is said in it, since that takes memory.</summary>
public sealed class MovingInstrumentsTests : FrameTest
{
    readonly Sketch card = new();

    public MovingInstrumentsTests()
    {
        Start(Wired.Whole);
        Headless.Seconds(4);
        // Set before the cockpit is entered, so that the scales are there when the tests look for
        // them.
        UserSettings.FPVGimbalScaleEnable.Value = true;
        Headless.Click("ButtonEnterSinglePlayer");
        Headless.Seconds(3);
    }

    /// <summary>
    /// Counts this thread only; memory that other threads take meanwhile doesn't show.
    /// </summary>
    long Allocated(Action work)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        work();
        Headless.Run();
        Scene.Draw(card);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    [Fact]
    public void Moving_scales_kicks_and_gliding_boxes_allocate_nothing()
    {
        MovingScale[] scales = [.. Scene.All<MovingScale>()];
        var effects = EffectScreen.Instance!;
        VisionDetection.Draw([new() { X = 0.3f, Y = 0.3f, Width = 0.1f, Height = 0.3f, Info = 1 }]);
        Headless.Run();
        // Single also proves that the drawn thing got exactly one box.
        var box = Scene.All<VisionRect>().Single();
        int frame = 0;
        Action work = () =>
        {
            // A full swing between -1 and 1 takes 120 calls, so each scale passes its whole reach
            // and the box's size stays between 0.1 and 0.3.
            float swing = MathF.Sin(frame++ * MathF.Tau / 120);
            foreach (var scale in scales) scale.Value = swing * scale.Reach;
            box.SetPose(new(swing / 4), new(0.2f + swing / 10), VisionDrawType.Follow_2, new(1920, 1080));
            effects.Fire();
        };
        // Two full swings go uncounted, so that what is allocated only on first use is already
        // there when the counting begins.
        for (int i = 0; i < 240; i++) Allocated(work);

        // Each second the strength of the link is told in one frame and heard in the next.
        Assert.InRange(Enumerable.Range(0, 120).Count(_ => Allocated(work) > 0), 0, 6);
    }

    [Fact]
    public void A_pushed_attitude_takes_little_memory()
    {
        // The division is one of integers, so the pitch changes with every third report and the
        // yaw with each: i = 7 gives 2.5 and 7.25.
        string[] reports = [.. Enumerable.Range(0, 60).Select(i => $$"""{"pitch":{{i / 3}}.5,"yaw":{{i}}.25,"yawOpposite":1.5}""")];
        long[] bytes = [.. reports.Select(report => Allocated(() => App.Robot.Push(ZylKeys.ZylGimbalAttitude, report))).Order()];
        // The list is sorted, so entry 30 of 60 is about the median and a few costly frames don't
        // matter. The lower bound of 1 proves that the push did something.
        Assert.InRange(bytes[30], 1, 4096);
    }
}
