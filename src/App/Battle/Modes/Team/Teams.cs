using Engine;

namespace Wheelhouse.Battle;

/// <summary>The two teams: their seats, their colours, and the rules by which one of them wins.</summary>
public static class Teams
{
    public const int Red = (int)ETeamType.ERed, Blue = (int)ETeamType.EBlue, Slots = 4;

    /// <summary>In place of the winning team.</summary>
    public const int Draw = -1;

    /// <summary>In place of the surviving team.</summary>
    public const int BothSurvive = -1, NobodySurvives = 2;

    public static int Opponent(int team) => team == Red ? Blue : Red;

    /// <summary>The team that a stronghold leans to.</summary>
    public static int Leader(float progress) => progress > 0 ? Blue : Red;

    public static bool IsSlot(int team, int slot) => team is Red or Blue && slot is >= 0 and < Slots;

    /// <summary>The slots of the room page by their numbers: blue's, then red's.</summary>
    public static (int Team, int Slot) SlotOf(int number) => (number < Slots ? Blue : Red, number % Slots);

    /// <summary>Where a newcomer sits: in red's first slot if that is free, else in the free one with the lowest number.</summary>
    public static (int Team, int Slot) AllocIndex(IEnumerable<(int Team, int Slot)> taken) =>
        Enumerable.Range(0, 2 * Slots).Select(SlotOf).Prepend((Red, 0)).Except(taken).FirstOrDefault();

    public static Color ColorOf(int team) => Application.Current.Scene.Templates.Theme.Color(team == Red ? "team.red" : "team.blue");

    /// <summary>The team that is left when the other has no robot in play. Who plays alone needs no opponent.</summary>
    public static int JudgeTeamDead(IReadOnlyList<(int Team, bool IsAlive)> players)
    {
        if (players is [var alone]) return alone.IsAlive ? BothSurvive : Opponent(alone.Team);
        bool red = players.Contains((Red, true)), blue = players.Contains((Blue, true));
        return red && blue ? BothSurvive : red ? Red : blue ? Blue : NobodySurvives;
    }

    /// <summary>More strongholds win, then more knock-outs, whatever ended the match.</summary>
    public static int Winner((int Strongholds, int Kills) red, (int Strongholds, int Kills) blue) =>
        red.CompareTo(blue) switch { > 0 => Red, < 0 => Blue, _ => Draw };
}
