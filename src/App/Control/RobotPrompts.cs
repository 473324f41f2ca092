using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>Prompts about a robot that is missing. They close once one links.</summary>
static class RobotPrompts
{
    /// <summary>Says that a robot is needed.</summary>
    public static void TellNoRobot(string text = Prompts.NotConnected, string title = "common_popup_normal") =>
        Prompts.Tell(text, title, until: IsLinked);

    /// <summary>Offers to link a robot.</summary>
    public static void OfferConnection() => Prompts.Ask("single_device_not_connect", "common_popup_normal",
        static () => CommonEvents.OpenView(ModuleType.MT_QXConnection), yes: "setting_connect_desc", until: IsLinked);

    static bool IsLinked() => ControllerFactory.Current.IsConnect;
}
