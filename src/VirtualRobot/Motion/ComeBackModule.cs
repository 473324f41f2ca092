using System.Numerics;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>After a lost link the robot slowly retraces its last seconds of driving, to where the link was still good.</summary>
public sealed class ComeBackModule : RobotModule
{
    /// <summary>Three seconds of frames in which it moved.</summary>
    const int TrailLength = 180;

    /// <summary>Metres a second: on the way back, and below which it stands.</summary>
    const float Speed = 0.3f, Standing = 0.05f;

    /// <summary>Metres: at which a point is reached, and beyond which a step means that the robot was put elsewhere.</summary>
    const float Reached = 0.06f, Jump = 0.5f;

    /// <summary>Frames without reaching a point after which the robot gives up: something is in the way.</summary>
    const int Patience = 240;

    readonly List<Vector3> trail = new(TrailLength);
    bool returns;
    int framesLeft;

    internal override void OnCreate()
    {
        Keys.Remember(ZylVyrmekSystemReturnEnabled);
        Keep(ZylVyrmekSystemReturnEnabled);   // it is read when the link is lost
    }

    internal override void OnLink(bool up)
    {
        returns = !up && Get<PowerModule>().IsOn && Keys.Get<ZylBoolParamValue>(ZylVyrmekSystemReturnEnabled).BoolValue;
        framesLeft = Patience;
        if (!returns) trail.Clear();
    }

    internal override void OnUpdate()
    {
        if (!returns) return;
        for (; trail.Count > 0 && WayBack().Length() < Reached; framesLeft = Patience) trail.RemoveAt(trail.Count - 1);
        returns = trail.Count > 0 && --framesLeft > 0;
        if (!returns) return;
        var velocity = Vector3.Normalize(WayBack()) * Speed;
        Get<SteeringModule>().Drive(Vector3.Dot(velocity, Body.Node.Forward), Vector3.Dot(velocity, Body.Node.Right), 0);
    }

    internal override void OnLateUpdate()
    {
        if (!IsLinked || !World.IsBuilt) return;
        if (trail.Count > 0 && WayBack().Length() > Jump) trail.Clear();
        if (Body.Speed.Length() < Standing) return;
        if (trail.Count == TrailLength) trail.RemoveAt(0);
        trail.Add(Body.Node.WorldPosition);
    }

    Vector3 WayBack() => (trail[^1] - Body.Node.WorldPosition) with { Y = 0 };
}
