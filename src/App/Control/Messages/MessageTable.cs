using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>Ranges of a robot's message codes that share the text of their first code.</summary>
public sealed class MessageTable(IReadOnlyList<(int First, int Last)> scopeValues)
{
    /// <summary>The table that comes with the program.</summary>
    public static MessageTable Packaged { get; } = Parse(ReadResource());

    /// <summary>Two hexadecimal numbers a line, with a comma between them; "#" begins a comment. One bad line empties the table.</summary>
    public static MessageTable Parse(string text)
    {
        List<(int, int)> ranges = [];
        foreach (string line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line[0] == '#') continue;
            if (line.Split(',', StringSplitOptions.TrimEntries) is not [var from, var to] || (Hex(from), Hex(to)) is not (int first, int last))
            {
                Debuger.LogError("format error in MessageTable");
                return new([]);
            }
            ranges.Add((first, last));
        }
        return new(ranges);
    }

    /// <summary>The code whose text stands for this one: the first of the last range that holds it, else itself.</summary>
    public int TextCodeOf(int code) => scopeValues.LastOrDefault(range => range.First <= code && code <= range.Last, (First: code, Last: code)).First;

    static int? Hex(string text) =>
        int.TryParse(text.StartsWith("0x", StringComparison.OrdinalIgnoreCase) ? text[2..] : text, NumberStyles.HexNumber, null, out int number)
            ? number : null;

    static string ReadResource()
    {
        using var reader = new StreamReader(typeof(MessageTable).Assembly.GetManifestResourceStream("MessageTable.txt")!);
        return reader.ReadToEnd();
    }
}
