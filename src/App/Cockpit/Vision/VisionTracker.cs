using Wheelhouse.Bridge;

namespace Wheelhouse.Cockpit;

/// <summary>Knows things again from one report of the robot's vision to the next, by where they were.</summary>
public sealed class VisionTracker
{
    public readonly record struct TRect(int mID, ZylVisionRect mRect);

    List<TRect> mDetectionRects = [];
    int mCounter;

    /// <summary>The report in its order, each thing with the number of the first one before that it overlaps, or a new one.</summary>
    public List<TRect> OnSortRect(IEnumerable<ZylVisionRect> report) =>
        mDetectionRects = [.. report.Select(rect => new TRect(Number(rect), rect))];

    int Number(ZylVisionRect rect) =>
        mDetectionRects.FindIndex(old => IsOverlap(old.mRect, rect)) is >= 0 and var i ? mDetectionRects[i].mID : mCounter++;

    /// <summary>Whether two things share more than half of what they cover together. Things without a height can't be told apart.</summary>
    static bool IsOverlap(ZylVisionRect a, ZylVisionRect b)
    {
        if (a.Height == 0 && b.Height == 0) return true;
        float shared = VisionGeometry.IntersectionRegionArea(a, b);
        return shared > 0 && shared > a.Area() + b.Area() - 2 * shared;
    }
}
