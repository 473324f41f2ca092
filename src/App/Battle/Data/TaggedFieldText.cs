/*
 * Converts records to tagged text and back by reflection, with the constructor's parameters giving
 * both the keys and their order. Create doesn't know where values come from: Read feeds it from a
 * text, while other callers look them up in stored nodes.
 */
using System.Globalization;
using System.Text;

namespace Wheelhouse.Battle;

/// <summary>Records as one text, "ID[3]Name[abc]ID[4]Name[…": the keys are the parameters of the record's constructor.</summary>
public static class TaggedFieldText
{
    public static string Write<T>(IEnumerable<T> records) where T : class
    {
        var text = new StringBuilder();
        foreach (var (key, value) in records.SelectMany(Fields))
            text.Append(CultureInfo.InvariantCulture, $"{key}[{(value is float number ? BattleText.Of(number) : value)}]");
        return text.ToString();
    }

    /// <summary>Reads at most so many records, up to the first damaged one.</summary>
    public static List<T> Read<T>(int count, string text) where T : class
    {
        // The cursor is shared by all records and only moves forward, so equal keys of successive
        // records are told apart by position.
        List<T> records = [];
        int cursor = 0;
        while (records.Count < count && Create<T>(Next) is { } record) records.Add(record);
        return records;

        object? Next(string key, Type type)
        {
            // In "ID[3]Name[abc]", ID is read from 3 to 4 and the search for Name goes on at 4,
            // finding its value from 10 to 13. A value ends at the first ']', so it can't contain
            // one.
            int start = text.IndexOf(key + "[", cursor, StringComparison.Ordinal);
            if (start < 0) return null;
            start += key.Length + 1;
            int end = text.IndexOf(']', start);
            if (end < 0) return null;
            cursor = end;
            return Parse(text[start..end], type);
        }
    }

    internal static IEnumerable<(string Key, object Value)> Fields<T>(T record) where T : class =>
        Keys<T>().Select(key => (key.Name, typeof(T).GetProperty(key.Name)!.GetValue(record)!));

    /// <summary>Makes a record by asking for each value in turn; null as soon as one is missing.</summary>
    internal static T? Create<T>(Func<string, Type, object?> read) where T : class
    {
        List<object> values = [];
        foreach (var (name, type) in Keys<T>())
        {
            if (read(name, type) is not { } value) return null;
            values.Add(value);
        }
        return (T)Activator.CreateInstance(typeof(T), [.. values])!;
    }

    /// <summary>
    /// Needs a record whose first public constructor has a property of the same name for each
    /// parameter, as positional records do.
    /// </summary>
    static IEnumerable<(string Name, Type Type)> Keys<T>() =>
        typeof(T).GetConstructors()[0].GetParameters().Select(parameter => (parameter.Name!, parameter.ParameterType));

    static object? Parse(string value, Type type)
    {
        if (type == typeof(int)) return int.TryParse(value, CultureInfo.InvariantCulture, out int whole) ? whole : null;
        if (type != typeof(float)) return value;
        // Infinity and NaN count as damaged, which ends the reading at that record.
        return float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number)
            ? number : null;
    }
}
