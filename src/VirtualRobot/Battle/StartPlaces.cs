using Wheelhouse.Bridge;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>Where each player begins a match.</summary>
static class StartPlaces
{
    static readonly string[] arena = ["StartRed2", "StartBlue2", "StartRed7", "StartBlue7", "StartBlue13", "StartBlue14"];
    static readonly string[] race = [.. Row("StartBlue", from: 3)];
    static readonly string[] team = [.. Row("StartRed", from: 1), .. Row("StartBlue", from: 1)];

    /// <summary>Ids beyond a mode's places begin again with the first.</summary>
    public static Spot Of(ZylAppPage page, int playerID)
    {
        string[] names = page switch { ZylAppPage.MultiPlayerPlayingRace => race, ZylAppPage.MultiPlayerPlayingTeam => team, _ => arena };
        return ArenaPlan.Find(names[Math.Max(0, playerID) % names.Length]);
    }

    /// <summary>A start zone's places, up to its eighth and last.</summary>
    static IEnumerable<string> Row(string zone, int from) => Enumerable.Range(from, 9 - from).Select(number => $"{zone}{number}");
}
