using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>The cockpit of someone who plays alone.</summary>
public sealed class ViewSinglePlayer : UIView
{
    protected override void OnStart()
    {
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
        EventMachine.SendEvent(CommonEventID.Event_RobotEnterFPV, true);
    }

    protected override void OnDestroy() => EventMachine.SendEvent(CommonEventID.Event_RobotEnterFPV, false);

    void Back() => EventMachine.SendEvent(SPEventID.Event_UIEnd);
}
