using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>How the battle's screens write numbers, times and ranks.</summary>
public static class MatchTexts
{
    public static string Number(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>A race's time in minutes, seconds and hundredths.</summary>
    public static string RaceClock(long ms) =>
        string.Create(CultureInfo.InvariantCulture, $"{ms / 60_000:D2}:{ms / 1000 % 60:D2}:{ms % 1000 / 10:D2}");

    /// <summary>A rank as players read it. One below 0 is that of a player who didn't finish.</summary>
    public static string Rank(int rank) => rank switch
    {
        < 0 => Languages.GetTextByKey("battle_account_notcomplete"),
        >= 1 and <= 3 => Languages.GetTextByKey($"battle_account_ranknum_{Number(rank)}"),
        _ => Languages.GetTextByKey("battle_account_ranknum_4orlater").Replace("XXX", Number(rank)),
    };
}
