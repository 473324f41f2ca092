using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Moves the chassis to a position, for the application and for other modules, one move at a time.</summary>
public sealed class PositionMoveModule : RobotModule
{
    PositionMove? current;

    /// <summary>The move that the application asked for, until its end has been reported.</summary>
    PositionMove? ordered;

    internal override void OnCreate()
    {
        RefuseIf<ZylChassisPositionParamValue>(ZylMainControllerChassisPosition,
            order => !float.IsFinite(order.positionX + order.positionY + order.positionYaw));
        On<ZylChassisPositionParamValue>(ZylMainControllerChassisPosition, order =>
        {
            if (order.isCancel != 0)
            {
                ordered?.Cancel();
                return;
            }
            ordered = Start(order.positionX, order.positionY, order.positionYaw);
            Report(ordered);
        });
    }

    /// <summary>
    /// Moves from where the robot stands by metres forward and to the right, and turns it by degrees to the right, head and all.
    /// A move that is still under way fails.
    /// </summary>
    public PositionMove Start(float forward, float right, float turn, float speed = 0.5f, float turnSpeed = 90)
    {
        current?.Cancel();
        current = new(Body, current, forward, right, turn, speed, turnSpeed);
        return current;
    }

    internal override void OnLink(bool up) => ordered?.Cancel();

    internal override void OnUpdate()
    {
        if (current is { Status: ZylTaskStatus.Runing }) current.Step(Get<SteeringModule>());
        if (ordered is null) return;
        bool ended = ordered.Status != ZylTaskStatus.Runing;
        if (ended || Scene.Frame % 30 == 0) Report(ordered);
        if (ended) ordered = null;
    }

    void Report(PositionMove move) => Keys.Push(ZylVyrmekSystemTaskStatus,
        new ZylTaskStatusParamValue { taskId = ZylTaskType.ChassisPosition, percent = move.Percent, status = move.Status });
}
