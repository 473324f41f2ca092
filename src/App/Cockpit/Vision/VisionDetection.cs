using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Draws a box around each thing seen, the same one for the same thing. Its node is as large as the picture.</summary>
public sealed class VisionDetection : Component
{
    [At("Rect")] readonly Node mRectSource = null!;
    readonly List<VisionRect> mRects = [];
    readonly VisionTracker mTracker = new();

    public bool IsFullDisplay => Node.GetInParents<VideoArea>()!.IsFullDisplay;

    /// <summary>Has things drawn; the number that each carries is its <see cref="VisionDrawType"/>.</summary>
    public static void Draw(List<ZylVisionRect> things) => EventMachine.SendEvent(CommonEventID.Event_UIView_Drawrect, things);

    /// <summary>Taps the box nearest the middle of the picture, for those who have no pointer.</summary>
    public void TapNearest() =>
        mRects.Where(box => box.Running && box.mTarScale != default).MinBy(box => box.mTarPos.LengthSquared())?.Tap();

    protected override void OnCreate() => this.Bus(CommonEventID.Event_UIView_Drawrect, OnDrawrect);

    protected override void OnEnable()
    {
        foreach (var box in mRects) box.Hide();
    }

    void OnDrawrect(List<ZylVisionRect> rects)
    {
        var things = mTracker.OnSortRect(rects);
        while (mRects.Count < things.Count) mRects.Add(mRectSource.Clone().Get<VisionRect>()!);
        foreach (var box in mRects)
            if (!things.Exists(thing => thing.mID == box.mID)) box.Hide();
        foreach (var (id, rect) in things)
        {
            var box = mRects.Find(box => box.mID == id) ?? mRects.Find(static box => box.mID == VisionRect.Free)!;
            box.Show(id);
            box.SetPose(rect.Position(), rect.Size(), (VisionDrawType)rect.Info, Node.Size);
        }
    }
}
