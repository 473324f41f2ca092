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
public sealed class VisionFollow : Component
{
    /// <summary>Numbered as the robot reports them.</summary>
    public enum State { Search = 1, Lock, Follow }

    const string NodeName = "VisionFollowLogic";

    readonly IControl control = ControllerFactory.Current;
    readonly RobotLock health = new(CommonEventID.Event_RobotLockHP);
    readonly List<ZylVisionRect> tracked = [], detected = [], drawn = [];
    readonly ZylVisionRect nobody = new();
    ZylVisionRunningStatus status;
    StateMachine<VisionFollow, State> mStateMachine = null!;

    static Node SceneRoot => Application.Current.Scene.Root;

    public static void Open()
    {
        if (SceneRoot.Find(NodeName) is null) SceneRoot.AddChild(NodeName).Add<VisionFollow>();
    }

    public static void Close() => SceneRoot.Find(NodeName)?.DestroyNow();

    protected override void OnCreate()
    {
        control.SendDetectionEnable(ZylDetectionType.HumanTracking);
        health.Held = true;
        RegisterStates();
        this.Bus(CommonEventID.Event_UIView_Pointrect, OnConfirmAutoFollow);
        this.Robot(ZylVisionTrackingRunningStatus, OnVisionTrackingRunningStatus);
        this.Robot(ZylVisionHumanDetectionRunningStatus, OnVisionHumanDetectionRunningStatu);
        this.Robot(ZylVyrmekSystemConnection, OnRobotIsConnect);
    }

    protected override void OnDestroy()
    {
        health.Held = false;
        control.SendDetectionEnable(ZylDetectionType.Off);
        VisionDetection.Draw([]);
    }

    void RegisterStates() => mStateMachine = new IStateMachine<VisionFollow, State>(this);

    /// <summary>Lost or regained, the robot no longer tracks anybody.</summary>
    static void OnRobotIsConnect(bool connected) => EventMachine.SendEvent(Event_CloseAutoFollow);

    void OnConfirmAutoFollow(Vector2 point, int look)
    {
        if (look == (int)VisionDrawType.HeadAndShoulder) control.SendAutoFollowTracking(point);
        else if (look is (int)VisionDrawType.Follow_1 or (int)VisionDrawType.Follow_2)
            control.SendUserConfirmAutoAim(ZylDetectionType.HumanTracking, look == (int)VisionDrawType.Follow_1);
    }

    void OnVisionTrackingRunningStatus(List<ZylVisionRect> rects, ZylVisionRunningStatus reported, int exceptionCode)
    {
        Replace(tracked, rects);
        SendVisionRect2UI();
        if (reported == status) return;
        status = reported;
        if (exceptionCode != 0)
        {
            EventMachine.SendEvent(Event_RobotPickUpTrackingTargetFaile);
            ChangeState(State.Search);
        }
        if (Enum.IsDefined((State)status)) ChangeState((State)status);
    }

    void OnVisionHumanDetectionRunningStatu(List<ZylVisionRect> rects)
    {
        Replace(detected, rects);
        SendVisionRect2UI();
    }

    /// <summary>The tracked person first, then the others. One who covers half of the tracked box is the same person.</summary>
    void SendVisionRect2UI()
    {
        if (tracked.Count == 0) tracked.Add(nobody);
        float half = tracked[0].Area() / 2;
        for (int i = detected.Count - 1; i >= 0 && half > 0; i--)
            if (VisionGeometry.IntersectionRegionArea(tracked[0], detected[i]) >= half) detected.RemoveAt(i);
        Replace(drawn, tracked);
        drawn.AddRange(detected);
        VisionDetection.Draw(drawn);
    }

    void ChangeState(State next)
    {
        if (next != mStateMachine.CurrentStateKey) mStateMachine.ChangeState(next);
    }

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
            Root.detected.Clear();
        }
    }
}
