/*
 * Lets the rest of the program record events, timed events and pages through static calls. Each
 * recording call goes through Logged, which writes a log line and hands back the shared
 * ZurAzerarudu, on which the call is then made. The log line thus appears even while the user's
 * consent is off, since ZurAzerarudu checks that later. A begin and its end are matched by id
 * alone.
 */
using Wheelhouse.Frame;
using Attributes = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace Wheelhouse.Usage;

/// <summary>Records usage figures through <see cref="ZurAzerarudu"/>, and logs each call. They stay on this machine.</summary>
public static class AnalyticTool
{
    public const string RobotConnectedFlagKey = "RobotConnectedFlagKey";

    static ZurAzerarudu Client => ZurAzerarudu.Instance;

    /// <summary>Whether a robot was ever connected; every figure says so.</summary>
    public static bool RobotConnectedFlag => GetRobotConnectedFlag();

    public static bool GetRobotConnectedFlag() => ZylPlayerPrefs.GetInt(RobotConnectedFlagKey) == 1;

    /// <summary>
    /// Nothing in this class sets the flag back, so once a robot was linked, later events carry "1"
    /// as __RobotConnectedFlag__.
    /// </summary>
    public static void SetRobotConnectedFlag() => ZylPlayerPrefs.SetInt(RobotConnectedFlagKey, 1);

    public static void Start()
    {
        if (Client is not null) Debuger.Log("Analytic Start!");
    }

    public static void End() => Debuger.Log("Analytic End!");

    public static void Event(string id) => Logged("Event", id).Event(id);
    public static void Event(string id, string label) => Logged("Event", id, $"\t[{label}]").Event(id, Label(label));

    /// <summary>
    /// Here each pair follows a tab of its own and reads a[1], where Listed would write [a:1]; null
    /// attributes leave only the first tab.
    /// </summary>
    public static void Event(string id, Attributes? attributes) =>
        Logged("Event", id, "\t" + string.Concat(attributes?.Select(static one => $"\t{one.Key}[{one.Value}]") ?? []))
            .Event(id, attributes);

    // What a duration is given at its beginning is only logged
    public static void EventBegin(string id) => Logged("EventBegin", id).EventBegin(id);
    public static void EventBegin(string id, string label) => Logged("EventBegin", id, $"\t[{label}]").EventBegin(id);
    public static void EventBegin(string id, Attributes? attributes) => Logged("EventBegin", id, Listed(attributes)).EventBegin(id);

    public static void EventEnd(string id) => Logged("EventEnd", id).EventEnd(id);
    public static void EventEnd(string id, string label) => Logged("EventEnd", id, $"\t[{label}]").EventEnd(id, Label(label));
    public static void EventEnd(string id, Attributes? attributes) => Logged("EventEnd", id, Listed(attributes)).EventEnd(id, attributes);

    /// <summary>
    /// Pages are timed as ordinary events, so a page and an event with the same id share one start
    /// time, and the later begin replaces the earlier.
    /// </summary>
    public static void PageBegin(string page) => Logged("PageBegin", page).EventBegin(page);
    public static void PageEnd(string page) => Logged("PageEnd", page).EventEnd(page);

    static ZurAzerarudu Logged(string operation, string id, string details = "")
    {
        Debuger.Log($"Analytic {operation} : [{id}]{details}");
        return Client;
    }

    static Dictionary<string, string> Label(string label) => new() { ["label"] = label };

    static string Listed(Attributes? attributes) =>
        "\t" + string.Concat(attributes?.Select(static one => $"[{one.Key}:{one.Value}]") ?? []);
}
