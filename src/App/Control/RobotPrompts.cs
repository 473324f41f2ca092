using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>Prompts that depend on the link: those about a missing robot close once one links, questions to a robot go with it.</summary>
static class RobotPrompts
{
    /// <summary>Says that a robot is needed.</summary>
    public static void TellNoRobot(string text = Prompts.NotConnected, string title = "common_popup_normal") =>
        Prompts.Tell(text, title, until: IsLinked);

    /// <summary>Offers to link a robot.</summary>
    public static void OfferConnection() => Prompts.Ask("single_device_not_connect", "common_popup_normal",
        static () => CommonEvents.OpenView(ModuleType.MT_QXConnection), yes: "setting_connect_desc", until: IsLinked);

    /// <summary>Asks about something that only a linked robot can do.</summary>
    public static ViewInfoShow? Ask(
        string text, string title, Action agree, string yes = "common_confirm", string no = "common_cancel") =>
        Prompts.Ask(text, title, agree, yes, no, until: IsLost);

    public static bool IsLost() => !IsLinked();

    static bool IsLinked() => ControllerFactory.Current.IsConnect;
}
