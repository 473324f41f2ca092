using System.Globalization;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>The battle colours of players 1 to 6 in the data folder: a file to read back, and a growing record for people.</summary>
public static class BattleColorFile
{
    public const int Players = 6;

    static string DataFile => Common.DataPath + "BattleColorsData.log";
    static Color[][] Tables => [GlobeValue.CommonRobotColors, GlobeValue.CommonPlayerUIColors];

    public static void Save()
    {
        string[] lines = Array.ConvertAll(Tables,
            static table => string.Concat(table.Take(Players).Select(color => $"new Color({Text(color)}),\n")));
        string now = Application.Current.Scene.Now.ToString("G", CultureInfo.InvariantCulture);
        File.AppendAllText(Common.DataPath + "BattleColors.log", $"{now}\nRobotColors:\n{lines[0]}PlayerColors:\n{lines[1]}\n \n\n");
        Files.Replace(DataFile,
            string.Concat(Tables.SelectMany(static table => table.Take(Players)).Select(color => $"{Text(color)},")) + "\n");
    }

    /// <summary>Reads the colours. False, and nothing changed, unless the file holds all 36 numbers.</summary>
    public static bool Read()
    {
        float[] numbers = !File.Exists(DataFile) ? [] : [.. File.ReadAllText(DataFile).Split(',').Take(6 * Players).Select(static piece =>
            float.TryParse(piece, CultureInfo.InvariantCulture, out float number) ? number : float.NaN)];
        if (numbers.Length < 6 * Players || !numbers.All(float.IsFinite)) return false;
        foreach (var (i, rgb) in numbers.Chunk(3).Index())
            Tables[i / Players][i % Players] = Color.From(new(rgb[0], rgb[1], rgb[2]));
        return true;
    }

    static string Text(Color color) => FormattableString.Invariant($"{color.R / 255f:G7},{color.G / 255f:G7},{color.B / 255f:G7}");
}
