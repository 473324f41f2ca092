using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Bridge.ZylVisionRunningStatus;

namespace Wheelhouse.Virtual;

/// <summary>Reports the people in view, lets the user choose one, and follows that person once the choice is confirmed.</summary>
public sealed class TrackingModule : RobotModule
{
    const float LostSeconds = 2;
    const int LostException = 1;

    /// <summary>Fractions of the picture by which a choice may miss a box: the one on the screen lags behind a walking person.</summary>
    const float ChoiceMargin = 0.04f;

    /// <summary>The head turns by so many times the angle that is missing, a second, up to a top speed in degrees.</summary>
    const float AimGain = 7, TopAimSpeed = 180;

    /// <summary>Metres that the robot may lag before the person waits for it.</summary>
    const float Slack = 0.45f;

    readonly List<Sighting> seen = [];
    readonly VisionReport report = new();
    ZylVisionRunningStatus status = Initializing;
    int exception;
    Walker? chosen;
    Follower? follower;
    double lastSeen;

    VisionModule Vision => Get<VisionModule>();
    PeopleModule People => Get<PeopleModule>();
    SteeringModule Steering => Get<SteeringModule>();
    Vector2 RobotPlace => Body.Node.WorldPosition.OnFloor();

    internal override void OnCreate()
    {
        On<ZylTrackingRectParamValue>(ZylVisionUserTrackingRect, point => Choose(new(point.X, 1 - point.Y)));
        On(ZylVisionUserConfirm, Confirm);
        KeepAndTell(ZylVisionUserTrackingRect, ZylVisionUserConfirm);   // they act only while somebody is in view
        On(ZylVisionUserCancel, Release);
        // A stick's value: 100 comes closer by a metre a second
        On<ZylLongParamValue>(ZylVisionTrackingDistance, stick => follower?.Approach = Math.Clamp(stick.value / 100f, -1, 1));
        Vision.ReportDue += Report;
        Vision.DetectionChanged += () =>
        {
            Release();
            seen.Clear();
            Keys[ZylVisionTrackingRunningStatus] = Keys[ZylVisionHumanDetectionRunningStatus] = VisionReport.Empty;
        };
    }

    internal override void OnUpdate()
    {
        if (follower is null || Steering.Interlock.IsBlocked) return;
        var missing = Vision.View.AnglesTo(follower.Person.AtHeight(PeopleModule.ChestHeight));
        var turn = Vector2.Clamp(missing * AimGain, new(-TopAimSpeed), new(TopAimSpeed));
        Steering.Aim(turn.Y, turn.X);
        float sideways = Steering.Sticks.LeftHorizontal * SimulatedRobot.FullSpeed;
        var velocity = follower.Step(RobotPlace, People.OtherThan(chosen!).Place, sideways);
        chosen!.LongestLead = follower.Distance + Slack;
        var ahead = Floor.Direction(Body.Attitude.Yaw);
        Steering.DriveByHead(Vector2.Dot(velocity, ahead), Vector2.Dot(velocity, Floor.RightOf(ahead)));
    }

    void Choose(Vector2 point)
    {
        if (status == Running || !Vision.LooksFor(ZylDetectionType.HumanTracking)) return;
        var hit = seen.FindAll(person => person.Box.Contains(point, ChoiceMargin));
        if (hit is []) return;
        Release();
        chosen = People.Walkers[hit.MinBy(person => Vector2.Distance(person.Box.Center, point)).Thing.Id];
        chosen.StopAndWave();
        status = WaitingConfirm;
        lastSeen = Scene.Time;
    }

    void Confirm()
    {
        if (status != WaitingConfirm) return;
        chosen!.Lead(RobotPlace);
        status = Running;
        follower = new(People.Map, chosen.Place);
    }

    void Release()
    {
        chosen?.Stroll();
        status = Initializing;
        exception = 0;
        chosen = null;
        follower = null;
    }

    void Report()
    {
        if (!Vision.LooksFor(ZylDetectionType.Human | ZylDetectionType.HumanTracking)) return;
        Vision.See(ThingKind.Person, seen);
        if (Vision.LooksFor(ZylDetectionType.HumanTracking)) Track();
        // Info is the look in which the application draws a box; it has the number of the status
        if (status != Running)
            foreach (var person in seen) report.Add(person.Box, (int)Initializing);
        Keys.Push(ZylVisionHumanDetectionRunningStatus, report.Finish());
    }

    void Track()
    {
        foreach (var person in seen)
        {
            if (People.Walkers[person.Thing.Id] != chosen) continue;
            lastSeen = Scene.Time;
            follower?.Person = chosen.Place;
            report.Add(status == Running ? WholeFigure(person.Thing) : person.Box, (int)status);
        }
        if (chosen is not null && Scene.Time - lastSeen >= LostSeconds)
        {
            Release();
            exception = LostException;
        }
        Keys.Push(ZylVisionTrackingRunningStatus, report.Finish(status, exception));
    }

    /// <summary>Two thirds as wide as high on the screen: the application makes its ring from the width.</summary>
    PictureBox WholeFigure(Thing person)
    {
        var place = person.Place with { M42 = FigureModel.Height / 2 };
        var box = Vision.View.BoxOf(person with { Place = place, Size = person.Size with { Y = FigureModel.Height } });
        var half = new Vector2(2f / 3 / RobotEye.Aspect, 1) * box.Size.Y / 2;
        return PictureBox.Clipped(box.Center - half, box.Center + half);
    }
}
