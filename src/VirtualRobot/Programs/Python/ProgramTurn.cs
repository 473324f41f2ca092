using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Virtual;

/// <summary>What a program did in one turn. It comes from a process that the program controls, so all of it is checked here.</summary>
sealed record ProgramTurn
{
    const int MostOrders = 1000, MostLines = 100, LongestText = 1000;

    public int Line { get; private init; }

    /// <summary>The block that it reached, if any.</summary>
    public string? Block { get; private init; }

    public ProgramOrder[] Orders { get; private init; } = [];
    public string[] Printed { get; private init; } = [];

    /// <summary>Null while no value has changed.</summary>
    public ProgramValues? Values { get; private init; }

    public bool Ended { get; private init; }

    /// <summary>What ended it. The line is 0 where only the host knows of the error.</summary>
    public (int Line, string Message)? Error { get; private init; }

    public static ProgramTurn Failed(string message) => new() { Ended = true, Error = (0, Cut(message)) };

    /// <summary>Reads the runner's first line; null when the process is locked in.</summary>
    public static string? WhyNotLocked(string line) =>
        JsonText.ParseObject(line) is var hello && hello["locked"] is JValue { Value: true }
            ? null : Text(hello["why"]) ?? "no reason was given";

    /// <summary>Reads a line; null for one that is no turn.</summary>
    public static ProgramTurn? TryRead(string line)
    {
        try { return Read(line); }
        catch (Exception error) when (error is JsonException or InvalidDataException) { return null; }
    }

    static ProgramTurn Read(string line)
    {
        var turn = JsonText.ParseObject(line);
        return new()
        {
            Line = LineNumber(turn["line"]),
            Block = Text(turn["block"]),
            Orders = List(turn["orders"], MostOrders, ProgramOrder.Read),
            Printed = List(turn["printed"], MostLines, static text => Text(text) ?? ""),
            Values = turn["values"] is JObject values ? ProgramValues.Read(values) : null,
            Ended = turn["ended"] is JValue { Value: true },
            Error = turn["error"] is JObject error ? (LineNumber(error["line"]), Text(error["message"]) ?? "") : null,
        };
    }

    public static string? Text(JToken? token) => token is JValue { Value: string text } ? Cut(text) : null;

    public static float Number(JToken? token) => token switch
    {
        JValue { Value: long whole } => whole,
        JValue { Value: double number } when float.IsFinite((float)number) => (float)number,
        _ => throw new InvalidDataException(),
    };

    static int LineNumber(JToken? token) => (int)Math.Clamp(Number(token), 0, 1e6f);

    static string Cut(string text) => text[..Math.Min(text.Length, LongestText)];

    /// <summary>The first elements of a list.</summary>
    public static T[] List<T>(JToken? token, int most, Func<JToken, T> read) =>
        token is JArray array ? [.. array.Take(most).Select(read)] : throw new InvalidDataException();
}
