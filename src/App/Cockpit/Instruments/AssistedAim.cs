using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>One frame around a target, and a point where the robot sees its laser. Its node is as large as the picture.</summary>
public sealed class AssistedAim : Component
{
    [At("TargetRect")] readonly Node target = null!;
    [At("Redpoint")] readonly Node point = null!;

    protected override void OnCreate()
    {
        EventMachine.Register(Event_RobotTrackingRect, OnUpdateRect);
        EventMachine.Register(Event_RobotLaserPosition, OnUpdateRedPoint);
    }

    protected override void OnDestroy()
    {
        EventMachine.Unregister(Event_RobotTrackingRect, OnUpdateRect);
        EventMachine.Unregister(Event_RobotLaserPosition, OnUpdateRedPoint);
    }

    void OnUpdateRect(object?[] args)
    {
        target.Active = args.Length > 0;
        if (args is not [Vector4 rect, ..]) return;
        (target.Pos, target.Size) = (new Vector2(rect.X, rect.Y) * Node.Size, new Vector2(rect.Z, rect.W) * Node.Size);
    }

    void OnUpdateRedPoint(object?[] args)
    {
        var place = (Vector2)args[0]!;
        (point.Active, point.Pos) = (place != -Vector2.One, place with { Y = 1 - place.Y } * Node.Size);
    }
}
