using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>Tells the usage figures how things are set, and which tools are opened.</summary>
static class SettingUsage
{
    public static void Value(string item, int value) => EventMachine.SendEvent(CommonEventID.Event_AnalyticEventWithDict,
        "qx_app_setting_function_value", new Dictionary<string, string> { ["type"] = item, ["value"] = $"{value}" });

    public static void Opened(string tool) => EventMachine.SendEvent(CommonEventID.Event_AnalyticEventWithDict,
        "qx_app_setting_usage", new Dictionary<string, string> { ["type"] = tool });
}
