using Engine;

namespace Wheelhouse.Frame;

/// <summary>Sends the common events of several values, so that their order is written here alone.</summary>
public static class CommonEvents
{
    /// <summary>Shows a view in front of all, or below a node of its own.</summary>
    public static void OpenView(ModuleType view, Node? parent = null) =>
        EventMachine.SendEvent(CommonEventID.Event_UIView_Open, view, parent);

    /// <summary>Closes a view; one that was opened below a node is looked for there.</summary>
    public static void CloseView(ModuleType view, Node? parent = null) =>
        EventMachine.SendEvent(CommonEventID.Event_UIView_Close, view, parent);

    /// <summary>Leads to the page of the robot's firmware.</summary>
    public static void OpenFirmwarePage() => EventMachine.SendEvent(CommonEventID.Event_Logic_FirmwareUpgrade, true);

    /// <summary>Tells the first-run wizard how a step went.</summary>
    public static void GuidanceStep(string step, int outcome) => EventMachine.SendEvent(CommonEventID.Event_GuidanceStep, step, outcome);
}
