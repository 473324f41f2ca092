using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Shows a developer every marker that the robot reports, whatever its id. Its node is as large as the picture.</summary>
public sealed class MarkerDebugDetection : Component
{
    [At("Rect")] readonly Node mRectSource = null!;
    readonly List<MarkerDebugRect> mRects = [];

    /// <summary>The most boxes that it draws at once.</summary>
    public int MAXNUM { get; set; } = 40;

    protected override void OnCreate()
    {
        while (mRects.Count < MAXNUM) mRects.Add(mRectSource.Clone().Get<MarkerDebugRect>()!);
        this.Bus(CommonEventID.Event_UIView_MarkerDebugrect, OnDrawrect);
    }

    void OnDrawrect(List<ZylVisionRect> rects)
    {
        if (!Running) return;
        foreach (var (box, rect) in mRects.Zip(rects))
        {
            box.Node.Active = true;
            box.SetPose(rect.Position(), rect.Size(), Node.Size);
            box.SetInfo(rect.GetID(), rect.GetDistance());
        }
    }
}
