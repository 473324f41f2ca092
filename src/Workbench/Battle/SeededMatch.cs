using Wheelhouse.Battle;
using static Wheelhouse.Battle.SystemBattle;

namespace Wheelhouse.Workbench;

/// <summary>
/// One match of six whole applications on a bad network, in which players have bad luck and packets are damaged. Whoever is left must
/// then be able to play another. The seed decides everything, so it repeats a failure.
/// </summary>
public sealed class SeededMatch
{
    /// <summary>Bytes of IP, UDP and transport headers on each packet.</summary>
    const int Headers = 32;

    /// <summary>Seconds that a match may take beyond its play: countdown, a guest that never loads, setting up, the result.</summary>
    const int Slack = 60;

    /// <summary>A race has no time limit; one that takes more seconds than this hangs.</summary>
    const int LongestRace = 240;

    /// <summary>The seeds take them in turn.</summary>
    static readonly string[] modes = ["Race", "Team", "Arena"];

    readonly BattleGroup group;
    readonly Random random;
    readonly string mode;
    BattleBot? host;

    /// <summary>The frame in which all were last seen in one room.</summary>
    long together;

    SeededMatch(BattleGroup group, Random random, string mode) => (this.group, this.random, this.mode) = (group, random, mode);

    /// <param name="Faults">Errors, hangs, tables that differ, messages that outlive their cause, and who can't play on.</param>
    /// <param name="Story">The players' bad luck.</param>
    /// <param name="Seconds">Of the engine's time.</param>
    /// <param name="Hits">That were credited.</param>
    /// <param name="BytesPerSecond">The most that the host sent to one guest, as the mean over the play.</param>
    /// <param name="Skills">That were sent.</param>
    /// <param name="Revivals">At a reviver.</param>
    public sealed record Outcome(
        string[] Faults, string[] Story, double Seconds, int Hits, double BytesPerSecond, int Skills, int Revivals);

    /// <summary>Opens the room that all others look for.</summary>
    BattleBot Leader => group.Living.First();

    bool AreTogether => Leader.State == State.Room && Leader.Manager.Seats.Count() == group.Living.Count() &&
        group.Living.All(static bot => bot is { State: State.Room, Seat: not null });

    bool HasBegun => host is { IsKilled: false, State: State.Room or State.Battle, Manager.IsInMatch: true };

    public static Outcome Play(int seed)
    {
        var random = new Random(seed);
        using var group = new BattleGroup(seed, random);
        var match = new SeededMatch(group, random, modes[Math.Abs(seed % modes.Length)]);
        double rate = 0;
        try
        {
            group.Seconds(3);
            rate = match.Fight(match.Gather());
            match.PlayAgain();
        }
        catch (Exception error) { group.Fail(error is TimeoutException ? error.Message : error.ToString()); }
        var bots = group.Bots;
        return new(group.Faults, [.. group.Misfortune.Story], group.Frames / 60.0, bots.Max(static bot => bot.Hits), rate,
            bots.Sum(static bot => bot.Skills), bots.Sum(static bot => bot.Revivals));
    }

    /// <summary>
    /// All who are left meet in one room and start a match there. Who leaves or is lost before that comes back, unless it begins without
    /// them.
    /// </summary>
    /// <returns>The seconds of play that the host has set.</returns>
    int Gather()
    {
        int seconds = 0;
        while (!HasBegun)
        {
            group.Until("all to be in a room", 20, () =>
            {
                if (group.Frames % 60 == 0) group.DoEach(ComeToRoom);
                return AreTogether || HasBegun;
            });
            if (HasBegun) break;
            (host, together) = (Leader, group.Frames);
            seconds = SetUp(host);
            group.Until("the start", 10, () =>
            {
                if (group.Frames % 60 == 0) GetReady();
                return HasBegun || !AreTogether;
            });
        }
        return seconds;
    }

    void ComeToRoom(BattleBot bot)
    {
        if (bot.State is null) bot.OpenLobby();
        else if (bot.State == State.Lobby && bot == Leader) bot.Create(mode);
        else if (bot is { State: State.Lobby, Heard: { IsPlaying: false } room } && room.Ip == Leader.Machine.Address) bot.Join(room);
    }

    void GetReady()
    {
        // Few enough may all have gone to one team
        if (mode == "Team" && Leader.Seat is { } seat && group.Living.Skip(1).All(bot => bot.Seat?.TeamID == seat.TeamID))
            Leader.Send(BattleTeamEventID.EventID_UI2RoomRequestChangeIndex, Teams.Opponent(seat.TeamID), 0);
        group.DoEach(static bot =>
        {
            if (bot is { State: State.Room, Seat.IsReady: false }) bot.Ready();
        });
    }

    int SetUp(BattleBot host)
    {
        int minutes = random.Next(1, 3);
        if (mode == "Team") SetUpTeams(host, minutes);
        else if (mode == "Race") host.Send(BattleRaceEventID.EventID_SetRoomInfo, random.Next(2, 10 / minutes), minutes, random.Next(1, 3));
        else host.Send(BattleArenaEventID.EventID_SetRoomInfo, minutes, random.Next(2, 9), random.Next(2), random.Next(3));
        group.Seconds(1);
        return mode == "Race" ? LongestRace : 60 * minutes;
    }

    /// <summary>All ask for slots at once, some for the same.</summary>
    void SetUpTeams(BattleBot host, int minutes)
    {
        group.Seconds(1);
        host.Send(BattleTeamEventID.EventID_UI2ChangeGameTime, minutes);
        host.Send(BattleTeamEventID.EventID_UI2ChangeMaxHp, random.Next(2, 9));
        host.Send(BattleTeamEventID.EventID_UI2ChangeGunTyp, random.Next(2));
        host.Send(BattleTeamEventID.EventID_UI2ChangeReviveEnable, Math.Min(1, random.Next(4)));
        host.Send(BattleTeamEventID.EventID_UI2ChangeStronghold, random.Next(Strongholds.All + 1));
        for (int round = 0; round < 4; round++)
        {
            group.DoEach(bot => bot.Send(BattleTeamEventID.EventID_UI2RoomRequestChangeIndex, random.Next(2), random.Next(Teams.Slots)));
            group.Seconds(0.2f);
        }
    }

    /// <returns>The most bytes a second that the host sent to one guest.</returns>
    double Fight(int seconds)
    {
        var damaged = random.Next(6) == 0 ? group.Bots[random.Next(1, BattleGroup.Size)] : null;
        long began = group.Frames;
        damaged?.Machine.Damage = 0.02;
        Dictionary<int, long> sent = [];
        host!.Machine.Sent += (peer, packet) => sent[peer] = sent.GetValueOrDefault(peer) + packet.Length + Headers;

        group.Until("the end of the match", seconds + Slack, () =>
        {
            group.Play();
            return group.Living.All(static bot => bot.State is State.Lobby or null || bot.Results.Count > 0);
        });
        group.Seconds(2);
        double played = Math.Min(seconds, (group.Frames - began) / 60.0);
        damaged?.Machine.Damage = 0;
        CompareTables(damaged);
        return sent.Values.DefaultIfEmpty().Max() / played;
    }

    /// <summary>
    /// Everybody has the host's table, but who was lost by bad luck or damage may have none, and nobody may when the host was.
    /// </summary>
    void CompareTables(BattleBot? damaged)
    {
        bool hostWasLost = group.Misfortune.MayHaveLost(host!, together);
        foreach (var bot in group.Living)
        {
            bool mayLack = hostWasLost || bot == damaged || group.Misfortune.MayHaveLost(bot, together);
            if (bot.Results is [] && mayLack) continue;
            if (bot.Results is not [var table] || table != host!.Results.FirstOrDefault()) group.Fail($"{bot.Name} lacks the host's table");
        }
    }

    /// <summary>Whatever has happened, all who are left can play the next match, and nothing covers their screens.</summary>
    void PlayAgain()
    {
        group.Misfortune.Cease();
        group.Until("the end of all bad luck", 1, () => group.Frames > group.Misfortune.End);
        Gather();
        group.Until("all to play again", 40, () => group.Living.All(static bot => bot.Plays));
        var poses = group.Living.ToDictionary(static bot => bot, static bot => bot.Pose);
        long end = group.Frames + 180;
        group.Until("a pause", 3, () =>
        {
            group.Play();
            return group.Frames == end;
        });
        foreach (var (bot, pose) in poses)
        {
            if (bot.Pose == pose) group.Fail($"{bot.Name} can't drive in the next match");
            if (PromptReader.Waits(bot)) group.Fail($"{bot.Name} still waits in the next match");
        }
    }
}
