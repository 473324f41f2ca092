using Engine;

namespace Wheelhouse.Battle;

/// <summary>The two teams: their seats, their colours, and the rules by which one of them wins.</summary>
public static class Teams
{
    public const int Red = (int)ETeamType.ERed, Blue = (int)ETeamType.EBlue, Slots = 4;

    /// <summary>In place of the winning team.</summary>
    public const int Draw = -1;

    public static bool IsSlot(int team, int slot) => team is Red or Blue && slot is >= 0 and < Slots;

    /// <summary>The slots of the room page by their numbers: blue's, then red's.</summary>
    public static (int Team, int Slot) SlotOf(int number) => (number < Slots ? Blue : Red, number % Slots);

    /// <summary>Where a newcomer sits: in red's first slot if that is free, else in the free one with the lowest number.</summary>
    public static (int Team, int Slot) AllocIndex(IEnumerable<(int Team, int Slot)> taken) =>
        Enumerable.Range(0, 2 * Slots).Select(SlotOf).Prepend((Red, 0)).Except(taken).FirstOrDefault();

    public static Color ColorOf(int team) => Application.Current.Scene.Templates.Theme.Color(team == Red ? "team.red" : "team.blue");

    /// <summary>Whether a team has no robot left in play. Who plays alone needs no opponent.</summary>
    public static bool JudgeTeamDead(IReadOnlyList<(int Team, bool IsAlive)> players) =>
        players.Where(static player => player.IsAlive).DistinctBy(static player => player.Team).Count() < Math.Min(2, players.Count);

    /// <summary>More strongholds win, then more knock-outs, whatever ended the match.</summary>
    public static int Winner((int Strongholds, int Kills) red, (int Strongholds, int Kills) blue) =>
        red.CompareTo(blue) switch { > 0 => Red, < 0 => Blue, _ => Draw };
}
