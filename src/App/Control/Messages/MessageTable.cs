using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>Ranges of a robot's message codes that share the text of their first code.</summary>
public sealed class MessageTable(IReadOnlyList<MyTuple<int, int>> scopeValues)
{
    /// <summary>The table that comes with the program.</summary>
    public static MessageTable Packaged { get; } = LoadMessageTable();

    /// <summary>Two hexadecimal numbers a line, with a comma between them; "#" begins a comment. One bad line empties the table.</summary>
    public static MessageTable Parse(string text)
    {
        List<MyTuple<int, int>> ranges = [];
        foreach (string line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line[0] == '#') continue;
            if (Array.ConvertAll(line.Split(',', StringSplitOptions.TrimEntries), Hex) is not [int first, int last])
            {
                Debuger.LogError("format error in MessageTable");
                return new([]);
            }
            ranges.Add(new(first, last));
        }
        return new(ranges);
    }

    /// <summary>The code whose text stands for this one: the first of the last range that holds it, else itself.</summary>
    public int TextCodeOf(int code) =>
        scopeValues.LastOrDefault(range => range.Item1 <= code && code <= range.Item2, new MyTuple<int, int>(code, code)).Item1;

    static int? Hex(string text)
    {
        string digits = text.StartsWith("0x", StringComparison.OrdinalIgnoreCase) ? text[2..] : text;
        return int.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out int number) ? number : null;
    }

    static MessageTable LoadMessageTable()
    {
        using var reader = new StreamReader(typeof(MessageTable).Assembly.GetManifestResourceStream("MessageTable.txt")!);
        return Parse(reader.ReadToEnd());
    }
}
