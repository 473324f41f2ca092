/*
 * Compares frames of the cockpit with vision in use to plain ones, and counts the bytes that a
 * report of five markers allocates. The frames come from FrameBench, the report from a session
 * without a window, in which encoded reports go straight to the bridge's callback.
 */
using System.Text;
using Wheelhouse.Bridge;

namespace Wheelhouse.Workbench;

/// <summary>Measures what the robot's vision adds to the cockpit.</summary>
sealed class VisionBench : IBenchCaseList
{
    /// <summary>How many times the plain cockpit's frame a frame with boxes may cost.</summary>
    const double MostRatio = 1.25;

    public IEnumerable<BenchCase> Cases =>
    [
        new("vision", "shooting and following beside the plain cockpit, and what a report of five markers allocates",
            options => [.. Frames(), Session.WithoutWindow(options, Report)]),
    ];

    /// <summary>
    /// The pattern skips the first cost, takes the second as the plain cockpit's and divides the
    /// others by it: 5 ms against 4 ms is 1.25, just at the limit. An answer too short for the
    /// pattern, or null, becomes a crash.
    /// </summary>
    static IEnumerable<Figure> Frames() =>
        FrameBench.MeasureAll(["Cockpit", "ChallengeBursts", "FollowSearch"]) is [_, var plain, .. var rest]
            ? rest.Select(cost => new Figure($"vision: {cost.Name}, times the cockpit's frame", cost.Ms / plain.Ms, MostRatio))
            : [new("vision: crashes", 1, 0)];

    /// <summary>Measures a report from the library's bytes to the boxes. Every distance changes with every report.</summary>
    static Figure Report(Engine.Headless use)
    {
        const int Reports = 100;
        ChallengePages.ToGame(use, Marksman.Shooting);
        var e = new ZylBridgeEvent(ZylBridgeEventType.StartListening, ZylKeyHelper.GetKeyValueByKey(ZylKeys.ZylVisionMarkerRunningStatus));
        byte[][] pushes = [.. Enumerable.Range(100, Reports).Select(distance =>
            Encoding.UTF8.GetBytes($$"""{"Tag":0,"Key":{{e.SubType}},"Error":0,"Value":{{FiveMarkers(distance).Encode()}}}"""))];
        // Sends the last report, with distance 199, ahead of the measured ones. One-time costs
        // then fall outside the count, and the first measured report, with distance 100, still
        // brings a change.
        ZylCommandController.Instance.OnEventCallback(e, pushes[^1], 0);
        long bytes = Measure.Bytes(() =>
        {
            foreach (byte[] push in pushes) ZylCommandController.Instance.OnEventCallback(e, push, 0);
        });
        return new("vision: a report of five markers, bytes", bytes / Reports, 8192);
    }

    /// <summary>
    /// Spreads five boxes evenly from 1/6 to 5/6 of the width. Info holds the marker's number, 11
    /// to 15, in its low 16 bits and the distance above them: marker 11 at distance 100 gives 11 +
    /// 6,553,600 = 6,553,611.
    /// </summary>
    static ZylVisionRunningStatusParamValue FiveMarkers(int distance) => new()
    {
        Rects = [.. Enumerable.Range(1, 5).Select(i =>
            new ZylVisionRect { X = i / 6f, Y = 0.3012f, Width = 0.1051f, Height = 0.1873f, Info = 10 + i + (distance << 16) })],
    };
}
