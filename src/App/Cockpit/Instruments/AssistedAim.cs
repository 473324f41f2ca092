using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>One frame around a target, and a point where the robot sees its laser. Its node is as large as the picture.</summary>
public sealed class AssistedAim : Component
{
    [At("TargetRect")] readonly Node mTargetRect = null!;
    [At("Redpoint")] readonly Node mRedPointRect = null!;

    protected override void OnCreate()
    {
        this.Bus(Event_RobotTrackingRect, OnUpdateRect);
        this.Bus(Event_RobotLaserPosition, OnUpdateRedPoint);
    }

    void OnUpdateRect(object?[] args)
    {
        mTargetRect.Active = args.Length > 0;
        if (args is not [Vector4 rect, ..]) return;
        mTargetRect.Pos = new Vector2(rect.X, rect.Y) * Node.Size;
        mTargetRect.Size = new Vector2(rect.Z, rect.W) * Node.Size;
    }

    void OnUpdateRedPoint(Vector2 place)
    {
        mRedPointRect.Active = place != -Vector2.One;
        mRedPointRect.Pos = place with { Y = 1 - place.Y } * Node.Size;
    }
}
