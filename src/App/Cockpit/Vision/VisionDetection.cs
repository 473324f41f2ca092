using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Draws a box around each thing seen, the same one for the same thing. Its node is as large as the picture.</summary>
public sealed class VisionDetection : Component
{
    [At("Rect")] readonly Node source = null!;
    readonly List<VisionRect> boxes = [];
    readonly VisionTracker tracker = new();

    /// <summary>Has things drawn; the number that each carries is its <see cref="VisionDrawType"/>.</summary>
    public static void Draw(List<ZylVisionRect> things) => EventMachine.SendEvent(CommonEventID.Event_UIView_Drawrect, things);

    /// <summary>Taps the box nearest the middle of the picture, for those who have no pointer.</summary>
    public void TapNearest() =>
        boxes.Where(box => box.Running && box.TargetSize != default).MinBy(box => box.TargetPos.LengthSquared())?.Tap();

    protected override void OnCreate() => this.Bus(CommonEventID.Event_UIView_Drawrect, OnDrawrect);

    protected override void OnEnable()
    {
        foreach (var box in boxes) box.Hide();
    }

    void OnDrawrect(List<ZylVisionRect> rects)
    {
        var things = tracker.OnSortRect(rects);
        while (boxes.Count < things.Count) boxes.Add(source.Clone().Get<VisionRect>()!);
        foreach (var box in boxes)
            if (!things.Exists(thing => thing.mID == box.ID)) box.Hide();
        foreach (var (id, rect) in things)
        {
            var box = boxes.Find(box => box.ID == id) ?? boxes.Find(static box => box.ID == VisionRect.Free)!;
            box.Show(id);
            box.SetPose(rect.Position(), rect.Size(), (VisionDrawType)rect.Info, Node.Size);
        }
    }
}
