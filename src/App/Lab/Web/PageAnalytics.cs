/*
 * Turns the pages' usage reports into analytics events on the bus. Simple reports carry an
 * optional label; the two richer ones carry JSON, which Read fetches and checks first. A message
 * without an eventId sends nothing, and JSON that can't be parsed is logged and not thrown to the
 * caller.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;
using Attributes = System.Collections.Generic.Dictionary<string, string>;

namespace Wheelhouse.Lab.Web;

/// <summary>Passes on what pages report about their use.</summary>
static class PageAnalytics
{
    public static void Send(VirtualWebMessage message)
    {
        if (message["eventId"] is { } id) EventMachine.SendEvent(Event_AnalyticEventWithDict, id, Label(message));
    }

    public static void SendBegin(VirtualWebMessage message)
    {
        if (message["eventId"] is { } id) EventMachine.SendEvent(Event_AnalyticEventBeginOrEnd, true, id);
    }

    public static void SendEnd(VirtualWebMessage message)
    {
        if (message["eventId"] is { } id) EventMachine.SendEvent(Event_AnalyticEventBeginOrEnd, false, id, Label(message));
    }

    public static void SendWithDictionary(VirtualWebMessage message)
    {
        Debuger.Log($"lab : log event with dictionary {message.RawMessage}");
        if (Read(message, "dictionary") is not var (id, json)) return;
        // Parsing comes before sending, so bad JSON sends no event at all.
        try { EventMachine.SendEvent(Event_AnalyticEventWithDict, id, JsonText.ParseObject(json).ToObject<Attributes>()); }
        catch (JsonException) { LogFailure("dictionary", id, json); }
    }

    /// <summary>Sends an event for each element of each list.</summary>
    public static void SendWithList(VirtualWebMessage message)
    {
        Debuger.Log($"lab : log event with list {message.RawMessage}");
        if (Read(message, "list") is not var (id, json)) return;
        try
        {
            var lists = JsonText.ParseObject(json);
            // "type" is no list but a value shared by all events: {"type":"a","color":["x","y"]}
            // sends type a with color x, then type a with color y.
            foreach (var list in lists.Properties().Where(static member => member.Name != "type"))
            {
                // A null or empty list sends nothing. One that isn't an array of strings throws,
                // which skips the remaining lists, while events already sent stand.
                foreach (string element in JsonConvert.DeserializeObject<string[]>($"{list.Value}") ?? [])
                {
                    EventMachine.SendEvent(Event_AnalyticEventWithDict, id,
                        new Attributes { ["type"] = $"{lists["type"]}", [list.Name] = element });
                }
            }
        }
        catch (JsonException error) { Debuger.LogError($"lab----->OnLogEventWithList: Exception:{error.Message}"); }
    }

    static Attributes Label(VirtualWebMessage message) => message["label"] is { Length: > 0 } label ? new() { ["label"] = label } : [];

    /// <summary>
    /// Missing parts give null silently, empty ones are logged as well. The kind only words the
    /// log; the JSON comes from "dictionary" for both.
    /// </summary>
    static (string Id, string Json)? Read(VirtualWebMessage message, string kind)
    {
        if (message["eventId"] is not { } id || message["dictionary"] is not { } json) return null;
        if (id != "" && json != "") return (id, json);
        LogFailure(kind, id, json);
        return null;
    }

    static void LogFailure(string kind, string id, string json) => Debuger.Log($"lab : log {kind} fail : eventid{id} attribute :{json}");
}
