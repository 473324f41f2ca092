using System.Globalization;
using Wheelhouse.Bridge;

namespace App.Tests;

/// <summary>Reads what the virtual robot reports of the events that it has heard.</summary>
static class RobotOrders
{
    /// <summary>Notes a write or an action as its key and its payload; any other event is left out.</summary>
    public static void Note(List<string> told, string heard)
    {
        string[] words = heard.Split(' ', 2);
        var e = new ZylBridgeEvent(ulong.Parse(words[0][2..], NumberStyles.HexNumber, CultureInfo.InvariantCulture));
        if (e.Type is ZylBridgeEventType.SetValue or ZylBridgeEventType.PerformAction)
            told.Add($"{ZylKeyHelper.GetKeyByKeyValue(e.SubType)} {words[1][..words[1].LastIndexOf(' ')]}");
    }
}
