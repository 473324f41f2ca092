using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Cockpit.Marker_Status;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>Has the robot look for markers while it is shown, and keeps a box on each. Its node is as large as the picture.</summary>
public sealed class VisionDetectionMarker : Component
{
    /// <summary>Speeds of the gimbal beyond which the picture is taken for too blurred to trust.</summary>
    const float FastYaw = 5, FastPitch = 8;

    [At("Rect")] readonly Node mRectSource = null!;

    /// <summary>The box of a marker is at the index of its id.</summary>
    readonly List<VisionRectMarker> mRects = [];

    IControl mController = null!;
    Subscriptions mSubscriptions = null!;
    bool isHighSpeed;

    /// <summary>The number of boxes; markers with higher ids are not drawn.</summary>
    public int MAXNUM { get; set; } = (int)VisionDetectionMarkerID.Z + 1;

    public bool IsFullDisplay => Node.GetInParents<VideoArea>()!.IsFullDisplay;

    /// <summary>A handler for the gimbal's attitude that hides all boxes while the gimbal moves quickly.</summary>
    public void OnRobotGimbalAttitude(float pitch, float yaw, float roll, float yawOpposite, float pitchSpeed) =>
        isHighSpeed = Math.Abs(yawOpposite) > FastYaw || Math.Abs(pitchSpeed) > FastPitch;

    public void HideAllRect()
    {
        foreach (var box in mRects) box.Status = Lost;
        EventMachine.SendEvent(Event_UIView_DrawRectFinish, mRects);
    }

    protected override void OnCreate()
    {
        mController = ControllerFactory.Current;
        mSubscriptions = new(mController);
        for (int id = 0; id < MAXNUM; id++)
        {
            mRects.Add(mRectSource.Clone().Get<VisionRectMarker>()!);
            mRects[id].MarkerID = id;
            mRects[id].Node.Name = $"Rect{id}";
        }
    }

    protected override void OnEnable()
    {
        mController.PullValue(ZylKeys.ZylVyrmekSystemConnection, OnSystemConnection);
        mSubscriptions.Robot(ZylKeys.ZylVyrmekSystemConnection, OnSystemConnection);
        mSubscriptions.Bus(Event_UIView_DrawMarkerRect, OnDrawMarkerRect);
        mSubscriptions.Bus(VisionDetectionEvent.VDEvent_ShowImage, OnShowImage);
    }

    protected override void OnDisable()
    {
        mSubscriptions.Dispose();
        HideAllRect();
    }

    void OnSystemConnection(bool connected)
    {
        if (!Running) return;   // the answer to the pull came too late
        mController.SendDetectionEnable(connected ? ZylDetectionType.Marker : ZylDetectionType.Off);
        OnDrawMarkerRect([]);
    }

    void OnShowImage(int id, bool show)
    {
        if (id == -1)
            foreach (var box in mRects) box.ShowImage(false);
        else if (id >= 0 && id < mRects.Count) mRects[id].ShowImage(show);
    }

    void OnDrawMarkerRect(List<ZylVisionRect> rects)
    {
        if (isHighSpeed)
        {
            HideAllRect();
            return;
        }
        foreach (var box in mRects)
            if (box.Status == Detected) box.Status = None;
        foreach (var rect in rects)
        {
            if (rect.GetID() >= mRects.Count) continue;
            var box = mRects[rect.GetID()];
            box.SetMarker(rect.Position(), rect.Size(), VisionDrawType.Marker, Node.Size, rect.GetDistance());
            box.Status = Detected;
        }
        foreach (var box in mRects)
            if (box.Status == None) box.Status = Mirage;
        EventMachine.SendEvent(Event_UIView_DrawRectFinish, mRects, rects);
    }
}
