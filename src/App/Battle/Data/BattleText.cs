using System.Globalization;
using Engine;

namespace Wheelhouse.Battle;

/// <summary>Names and numbers as they stand in the texts that machines exchange.</summary>
public static class BattleText
{
    public const int LongestName = 16;

    /// <summary>A name that is short enough and holds none of the texts' separators.</summary>
    public static string SafeName(string name) =>
        string.Concat(name.Truncate(LongestName).Select(letter => char.IsControl(letter) || "[],/@".Contains(letter) ? '_' : letter));

    /// <summary>The name, with a number behind it if it is taken: all who start without an account have the same.</summary>
    public static string FreeName(string name, IReadOnlyCollection<string> taken)
    {
        string free = name;
        for (int number = 2; taken.Contains(free); number++)
        {
            string ending = " " + number.ToString(CultureInfo.InvariantCulture);
            free = name.Truncate(LongestName - ending.Length) + ending;
        }
        return free;
    }

    public static string Of(float number) => number.ToString("G7", CultureInfo.InvariantCulture);

    /// <summary>A table for the robot: a comma behind each number.</summary>
    public static string Table(IEnumerable<int> numbers) =>
        string.Concat(numbers.Select(number => number.ToString(CultureInfo.InvariantCulture) + ","));

    /// <summary>The numbers of a table with a comma behind each; null for any other text.</summary>
    public static int[]? Numbers(string table)
    {
        if (table.Split(',') is not [.. var pieces, ""] || pieces.Length == 0) return null;
        int[] numbers = new int[pieces.Length];
        for (int i = 0; i < pieces.Length; i++)
            if (!int.TryParse(pieces[i], CultureInfo.InvariantCulture, out numbers[i])) return null;
        return numbers;
    }
}
