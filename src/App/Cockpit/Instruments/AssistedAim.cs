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
        this.Bus(Event_RobotTrackingRect, OnUpdateRect);
        this.Bus(Event_RobotLaserPosition, OnUpdateRedPoint);
    }

    void OnUpdateRect(object?[] args)
    {
        target.Active = args.Length > 0;
        if (args is not [Vector4 rect, ..]) return;
        (target.Pos, target.Size) = (new Vector2(rect.X, rect.Y) * Node.Size, new Vector2(rect.Z, rect.W) * Node.Size);
    }

    void OnUpdateRedPoint(Vector2 place)
    {
        (point.Active, point.Pos) = (place != -Vector2.One, place with { Y = 1 - place.Y } * Node.Size);
    }
}
