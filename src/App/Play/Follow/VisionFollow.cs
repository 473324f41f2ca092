/*
 * Keeps the robot's human detection on while its node is in the scene, and turns two kinds of
 * report into one drawing. Tracking and detection reports each replace their own list, then both
 * lists are merged and drawn again. Tracking reports also move a state machine whose states
 * announce themselves on the event bus. Taps come back over that bus and become orders to the
 * controller. Open and Close find the node by its name, so callers keep no reference.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Play.SPEventID;

namespace Wheelhouse.Play;

/// <summary>While it exists the robot looks for people. It has them drawn, and turns taps on their boxes into orders to follow.</summary>
public class VisionFollow : Component
{
    /// <summary>What the robot does about people, numbered as it reports that.</summary>
    public enum State { Search = 1, Lock, Follow }

    const string NodeName = "VisionFollowLogic";

    readonly IControl mController = ControllerFactory.Current;
    readonly RobotLock mHealth = new(CommonEventID.Event_RobotLockHP);
    readonly List<ZylVisionRect> mTrackingRect = [], mDetectionRect = [], mVisionRects = [];
    /// <summary>
    /// Fills the first place when nobody is tracked, because that place in the drawn list belongs
    /// to the tracked person.
    /// </summary>
    readonly ZylVisionRect mNobody = new();
    ZylVisionRunningStatus mCurrState;
    StateMachine<VisionFollow, State> mStateMachine = null!;

    static Node SceneRoot => Application.Current.Scene.Root;

    public static void Open()
    {
        if (SceneRoot.Find(NodeName) is null) SceneRoot.AddChild(NodeName).Add<VisionFollow>();
    }

    public static void Close() => SceneRoot.Find(NodeName)?.DestroyNow();

    protected override void OnCreate()
    {
        mController.SendDetectionEnable(ZylDetectionType.HumanTracking);
        mHealth.Held = true;
        // Comes before the subscriptions, because a tracking report uses the state machine.
        RegisterStates();
        this.Bus(CommonEventID.Event_UIView_Pointrect, OnConfirmAutoFollow);
        this.Robot(ZylVisionTrackingRunningStatus, OnVisionTrackingRunningStatus);
        this.Robot(ZylVisionHumanDetectionRunningStatus, OnVisionHumanDetectionRunningStatu);
        this.Robot(ZylVyrmekSystemConnection, OnRobotIsConnect);
    }

    protected override void OnDestroy()
    {
        mHealth.Held = false;
        mController.SendDetectionEnable(ZylDetectionType.Off);
        VisionDetection.Draw([]);
    }

    protected virtual void RegisterStates() => mStateMachine = new IStateMachine<VisionFollow, State>(this);

    /// <summary>Starts anew: a robot that was lost or regained no longer tracks anybody.</summary>
    static void OnRobotIsConnect(bool connected) => EventMachine.SendEvent(Event_CloseAutoFollow);

    void OnConfirmAutoFollow(Vector2 point, int look)
    {
        // The tapped point matters for a head-and-shoulder box alone. For the two follow looks the
        // order carries a flag instead, true for Follow_1 and false for Follow_2. Other looks are
        // ignored.
        if (look == (int)VisionDrawType.HeadAndShoulder) mController.SendAutoFollowTracking(point);
        else if (look is (int)VisionDrawType.Follow_1 or (int)VisionDrawType.Follow_2)
            mController.SendUserConfirmAutoAim(ZylDetectionType.HumanTracking, look == (int)VisionDrawType.Follow_1);
    }

    void OnVisionTrackingRunningStatus(List<ZylVisionRect> rects, ZylVisionRunningStatus reported, int exceptionCode)
    {
        Replace(mTrackingRect, rects);
        SendVisionRect2UI();
        // The boxes are redrawn with each report, but a repeated status ends here, so a failure is
        // announced once per change of status.
        if (reported == mCurrState) return;
        mCurrState = reported;
        if (exceptionCode != 0)
        {
            EventMachine.SendEvent(Event_RobotPickUpTrackingTargetFaile);
            ChangeState(State.Search);
        }
        // A status outside 1 to 3 has no state here and leaves the machine where it is.
        if (Enum.IsDefined((State)mCurrState)) ChangeState((State)mCurrState);
    }

    void OnVisionHumanDetectionRunningStatu(List<ZylVisionRect> rects)
    {
        Replace(mDetectionRect, rects);
        SendVisionRect2UI();
    }

    /// <summary>The tracked person first, then the others. One who covers half of the tracked box is the same person.</summary>
    void SendVisionRect2UI()
    {
        if (mTrackingRect.Count == 0) mTrackingRect.Add(mNobody);
        float half = mTrackingRect[0].Area() / 2;
        // Runs backwards because RemoveAt shifts the later entries. With a tracked box of area 8,
        // an overlap of 4 removes the detected box and 3 keeps it. Without the test for half > 0,
        // an empty tracked box would remove everybody, since 0 >= 0.
        for (int i = mDetectionRect.Count - 1; i >= 0 && half > 0; i--)
            if (VisionGeometry.IntersectionRegionArea(mTrackingRect[0], mDetectionRect[i]) >= half) mDetectionRect.RemoveAt(i);
        Replace(mVisionRects, mTrackingRect);
        mVisionRects.AddRange(mDetectionRect);
        VisionDetection.Draw(mVisionRects);
    }

    void ChangeState(State next)
    {
        if (next != mStateMachine.CurrentStateKey) mStateMachine.ChangeState(next);
    }

    /// <summary>
    /// Copies into a list this class owns, so adding or removing boxes leaves the reported list
    /// alone. Both arguments must be different lists, or the content is cleared before it is
    /// copied.
    /// </summary>
    static void Replace(List<ZylVisionRect> list, List<ZylVisionRect> content)
    {
        list.Clear();
        list.AddRange(content);
    }

    abstract class AnnouncedState(State state) : IState<VisionFollow>
    {
        public override void Enter() => EventMachine.SendEvent(Event_RobotAutoFollowStateChange, (int)state);
    }

    sealed class StateSearch() : AnnouncedState(State.Search);

    sealed class StateLock() : AnnouncedState(State.Lock);

    sealed class StateFollow() : AnnouncedState(State.Follow)
    {
        public override void Enter()
        {
            base.Enter();
            // Takes effect at the next drawing, as this report has been drawn already; a new
            // detection report fills the list again.
            Root.mDetectionRect.Clear();
        }
    }
}
