using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>Says whether a robot is linked. Whoever drove one waits meanwhile.</summary>
public sealed class ViewQXConnection : UIView
{
    [At("State/Text")] readonly Text state = null!;
    [At("State/Hint")] readonly Node hint = null!;
    [At("Linked")] readonly Node linked = null!;
    [At("Unlinked")] readonly Node unlinked = null!;
    readonly RobotLock controls = new();

    protected override void OnCreate()
    {
        controls.Held = true;
        EventMachine.Register(CommonEventID.Event_RobotIsConnect, OnRobotIsConnect);
        EventMachine.Register(CommonEventID.Event_Logic_StateEnter, OnLogicStateChange);
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
    }

    protected override void OnDestroy() => controls.Held = false;

    void OnRobotIsConnect(object?[] args)
    {
        bool isConnect = (bool)args[0]!;
        state.Key = isConnect ? "common_connect_sucess_toast" : "single_device_not_connect";
        (linked.Active, unlinked.Active, hint.Active) = (isConnect, !isConnect, !isConnect);
    }

    void OnLogicStateChange(object?[] args) => Close();

    void Close() => CommonEvents.CloseView(ModuleType.MT_QXConnection);
}
