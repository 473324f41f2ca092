using Engine;

namespace Wheelhouse.Battle;

/// <summary>The two teams: their seats, their colours, and the rules by which one of them wins.</summary>
public static class Teams
{
    public const int Red = (int)ETeamType.ERed, Blue = (int)ETeamType.EBlue, Slots = 4;

    /// <summary>Stands for the winning team when nobody has won.</summary>
    public const int Draw = -1;

    /// <summary>Stand for the surviving team when both survive, or neither.</summary>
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

    /// <summary>How a robot of the team shines.</summary>
    public static Color LightOf(int team) => team == Red ? new(255, 0, 0) : new(0, 0, 255);

    /// <summary>The team that is left when the other has no robot in play. Who plays alone needs no opponent.</summary>
    public static int JudgeTeamDead(IReadOnlyList<(int Team, bool IsAlive)> players)
    {
        if (players is [var alone]) return alone.IsAlive ? BothSurvive : Opponent(alone.Team);
        return (players.Contains((Red, true)), players.Contains((Blue, true))) switch
        {
            (true, true) => BothSurvive,
            (true, false) => Red,
            (false, true) => Blue,
            _ => NobodySurvives,
        };
    }

    /// <summary>The team that has won, whatever ended the match: more strongholds win, then more knock-outs.</summary>
    public static int Winner((int Strongholds, int Kills) red, (int Strongholds, int Kills) blue) =>
        red.CompareTo(blue) switch { > 0 => Red, < 0 => Blue, _ => Draw };
}
