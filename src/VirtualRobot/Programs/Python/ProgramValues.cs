using Newtonsoft.Json.Linq;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>What a program's global variables hold, as the robot reports it.</summary>
/// <param name="Variables">Numbered after the lists that the program's text announces.</param>
/// <param name="Lists">One entry for each place in a list; an empty list has one, at no place.</param>
sealed record ProgramValues(List<ZylScratchVariableInfo> Variables, List<ZylScratchListVariableInfo> Lists)
{
    public const int MostNames = 200;

    /// <summary>The most elements of all lists together, since each report is written and read within a frame.</summary>
    const int MostElements = 1200;

    const int LongestList = 100;

    /// <summary>
    /// Reads variables and lists. Those with a place in the program's text come without a name, the program's own ones with theirs.
    /// </summary>
    public static ProgramValues Read(JObject values)
    {
        ProgramValues read = new([], []);
        var lists = ProgramTurn.List(values["lists"], MostNames, static list => list);
        foreach (var (i, list) in lists.Index()) read.AddList(i, null, list);
        int next = lists.Length;
        foreach (var value in ProgramTurn.List(values["variables"], MostNames, static one => one)) read.AddVariable(next++, null, value);
        foreach (var own in values["own"] is { } given ? ProgramTurn.List(given, MostNames, static one => one) : [])
        {
            if (own is not JArray { Count: 2 } pair || ProgramTurn.Text(pair[0]) is not { } name) throw new InvalidDataException();
            if (pair[1] is JArray list) read.AddList(next++, name, list);
            else read.AddVariable(next++, name, pair[1]);
        }
        return read;
    }

    void AddVariable(int index, string? name, JToken held)
    {
        var (value, text) = NumberOrText(held);
        Variables.Add(new() { index = index, value = value, name = name, text = text });
    }

    void AddList(int index, string? name, JToken list)
    {
        var elements = ProgramTurn.List(list, Math.Min(LongestList, MostElements - Lists.Count), NumberOrText);
        if (elements is []) Lists.Add(new() { listIndex = index, variableIndex = -1, name = name });
        foreach (var (i, (value, text)) in elements.Index())
            Lists.Add(new() { listIndex = index, variableIndex = i, value = value, name = name, text = text });
    }

    static (float Value, string? Text) NumberOrText(JToken held) =>
        ProgramTurn.Text(held) is { } text ? (0, text) : (ProgramTurn.Number(held), null);
}
