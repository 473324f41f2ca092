using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Play;

/// <summary>A bead knocks a marker down: the one nearest the aiming point counts as hit when it vanishes soon after a shot.</summary>
public sealed class WgShootMarker : Component
{
    const float FlightSeconds = 0.1f, WatchSeconds = 2.5f, GoneSeconds = 0.3f, SteadySeconds = 0.25f;

    IControl mControl = null!;
    Subscriptions mSubscriptions = null!;
    List<ZylVisionRect> markers = [];

    /// <summary>The aiming point, in parts of the picture as the markers are.</summary>
    Vector2 _reticle = new(0.5f);

    /// <summary>The boxes as they were last drawn, for whoever hands them over; the rule itself goes by the robot's reports.</summary>
    public IReadOnlyList<VisionRectMarker> Rects { get; private set; } = [];

    /// <summary>Markers that may have fallen, for whoever runs <see cref="CheckSteadyDown"/>. Each shot begins a new list.</summary>
    public List<int> potentialList { get; private set; } = [];

    public void OnRectDrawn(List<VisionRectMarker> boxes) => Rects = boxes;

    /// <summary>Does nothing, since nothing outlasts a game: the checks end when the overlay is hidden.</summary>
    public void Replay() { }

    /// <summary>A stricter rule to run as a task: the marker is hit unless it is seen at all within a quarter of a second.</summary>
    public IEnumerator<Wait> CheckSteadyDown(int markerID)
    {
        float gone = 0;
        for (; gone < SteadySeconds && !IsSeen(markerID); gone += Scene.FrameSeconds) yield return Wait.Frame;
        potentialList.Remove(markerID);
        if (gone >= SteadySeconds) Report(markerID);
    }

    protected override void OnCreate()
    {
        mControl = ControllerFactory.Current;
        mSubscriptions = new(mControl);
    }

    protected override void OnEnable()
    {
        markers = [];
        mSubscriptions.Bus(Event_UIView_DrawMarkerRect, OnRect);
        mSubscriptions.Bus(Event_RobotFire, OnFire);
        mControl.PullValue(ZylKeys.ZylVyrmekSystemSightBeadPosition, UpdateRobotSightBeadPosition);
    }

    protected override void OnDisable() => mSubscriptions.Dispose();

    /// <param name="position">From the picture's middle, each way from -1 to 1.</param>
    void UpdateRobotSightBeadPosition(Vector2 position) => _reticle = (position + Vector2.One) / 2;

    void OnRect(List<ZylVisionRect> seen) => markers = seen;

    void OnFire()
    {
        potentialList = [];
        if (markers.MinBy(marker => Vector2.DistanceSquared(new(marker.X, marker.Y), _reticle)) is { } target)
            Run(CheckMarkerDown(target.GetID()));
    }

    IEnumerator<Wait> CheckMarkerDown(int markerID)
    {
        yield return Wait.Seconds(FlightSeconds);
        for (float watched = 0, gone = 0; watched < WatchSeconds; watched += Scene.FrameSeconds)
        {
            gone = IsSeen(markerID) ? 0 : gone + Scene.FrameSeconds;
            if (gone > GoneSeconds)
            {
                Report(markerID);
                yield break;
            }
            yield return Wait.Frame;
        }
    }

    bool IsSeen(int markerID)
    {
        foreach (var marker in markers)
            if (marker.GetID() == markerID) return true;
        return false;
    }

    static void Report(int markerID) => EventMachine.SendEvent(IrShootMarkerEvent.IrShootMarkerEventID_ShotTarget, markerID);
}
