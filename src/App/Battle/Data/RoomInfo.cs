/*
 * Turns a host's room into the text it broadcasts, and turns that text, with the sender's address
 * in front, back into a room. Both directions depend on one order of fields, so GetBaseInfo and
 * Parse have to change together. Each player takes two fields in the middle, which is why the
 * places of the Guid and version behind them depend on the player count.
 */
using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>A room as its host announces it on the network.</summary>
public sealed record RoomInfo(string Name, string Mode, int Time, int HPMax, int MaxNum, string Guid, int BattleVersion)
{
    public const string Separator = "@@@";

    /// <summary>The <see cref="MaxNum"/> with which a host announces that its room is gone.</summary>
    public const int Closed = 0;

    /// <summary>The address that the announcement came from.</summary>
    public string Ip { get; init; } = "";
    public bool IsPlaying { get; init; }
    /// <summary>
    /// Set together with PlayerHeads through Players, so that the same index means the same player
    /// in both lists.
    /// </summary>
    public IReadOnlyList<string> PlayerNames { get; private init; } = [];
    public IReadOnlyList<int> PlayerHeads { get; private init; } = [];
    public int Num => PlayerNames.Count;

    public IReadOnlyList<(string Name, int Avatar)> Players
    {
        get => [.. PlayerNames.Zip(PlayerHeads)];
        init
        {
            PlayerNames = [.. value.Select(static player => player.Name)];
            PlayerHeads = [.. value.Select(static player => player.Avatar)];
        }
    }

    /// <summary>The text that is broadcast.</summary>
    public string GetBaseInfo() =>
        Fields(Name, Mode, Time, Num, MaxNum, IsPlaying, HPMax) + GetPlayersInfo() + Fields(Guid, BattleVersion) + '\0';

    /// <summary>Reads the sender's address with its announcement; null when it is damaged.</summary>
    public static RoomInfo? Parse(string text)
    {
        const int FirstPlayer = 8;
        // A separator follows each value, so the last piece is just the closing '\0' and is
        // dropped. Text without a separator leaves no fields, and Number(3) then rejects it.
        string[] fields = text.Split(Separator)[..^1];
        // The order matters: once Number(7) has succeeded, fields[6] is sure to exist.
        if (Number(3) is not { } time || Number(4) is not { } count || Number(5) is not { } most || Number(7) is not { } health
            || !bool.TryParse(fields[6], out bool playing) || count < 0 || count > fields.Length)
        {
            return null;
        }
        List<(string, int)> players = [];
        int next = FirstPlayer;
        for (; players.Count < count; next += 2)
        {
            // Testing the avatar's field first also proves that the name before it exists. Two
            // players fill fields 8 to 11, so the Guid is then at 12 and the version at 13.
            if (Number(next + 1) is not { } avatar) return null;
            players.Add((BattleText.SafeName(fields[next]), avatar));
        }
        if (Number(next + 1) is not { } version) return null;
        var room = new RoomInfo(fields[1], fields[2], time, health, most, fields[next], version);
        return room with { Ip = fields[0], IsPlaying = playing, Players = players };

        int? Number(int index) =>
            index < fields.Length && int.TryParse(fields[index], CultureInfo.InvariantCulture, out int number) ? number : null;
    }

    /// <summary>Asks the battle module to join this room.</summary>
    public void Enter() => EventMachine.SendEvent(
        BattleEventID.EventID_UI2EnterRoom, Ip, Name, Mode, Time, HPMax, MaxNum, Num, IsPlaying, Guid, BattleVersion);

    string GetPlayersInfo() => string.Concat(Players.Select(static player => Fields(player.Name, player.Avatar)));

    static string Fields(params object[] values) =>
        string.Concat(values.Select(static value => Convert.ToString(value, CultureInfo.InvariantCulture) + Separator));
}
