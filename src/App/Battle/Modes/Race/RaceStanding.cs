using System.Globalization;

namespace Wheelhouse.Battle;

/// <summary>A line of a race's live ranking.</summary>
public sealed record RaceStanding(string Name, int Checkpoints, int ColorID, int ID)
{
    /// <summary>"name,checkpoints,colour,id/" for each line. Safe names hold neither separator.</summary>
    public static string RealTimeRankText(IEnumerable<RaceStanding> lines) => string.Concat(lines.Select(static line =>
        string.Create(CultureInfo.InvariantCulture, $"{line.Name},{line.Checkpoints},{line.ColorID},{line.ID}/")));

    /// <summary>The lines of such a text, without those that are damaged or have no name.</summary>
    public static IEnumerable<RaceStanding> Read(string text)
    {
        foreach (string line in text.Split('/').Take(AutoNetworkManager.PlayerSlots))
        {
            if (line.Split(',', 2) is [not "" and var name, var rest] && BattleText.Numbers(rest + ",") is [var count, var color, var id])
                yield return new(name, count, color, id);
        }
    }
}
