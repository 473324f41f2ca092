using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.SystemBattle;

namespace Wheelhouse.Workbench;

/// <summary>
/// One match of six whole applications on a bad network, in which machines are killed and packets damaged.
/// The seed decides everything, so it repeats a failure.
/// </summary>
public sealed class SeededMatch : IDisposable
{
    const int Players = 6;

    /// <summary>Bytes of IP, UDP and transport headers on each packet.</summary>
    const int Headers = 32;

    /// <summary>Seconds that a match may take beyond its play: countdown, a guest that never loads, setting up, the result.</summary>
    const int Slack = 60;

    /// <summary>A race has no time limit; one that takes more seconds than this hangs.</summary>
    const int LongestRace = 240;

    /// <summary>The seeds take them in turn.</summary>
    static readonly string[] modes = ["Race", "Team", "Arena"];

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("wheelhouse-");
    readonly SteppedClock clock = new();
    readonly List<BattleBot> bots = [];
    readonly List<string> faults = [];
    readonly int seed;
    readonly Random random;
    long frames;

    SeededMatch(int seed) => (this.seed, random) = (seed, new(seed));

    /// <param name="Faults">Exceptions, logged errors, hangs and tables that differ.</param>
    /// <param name="Seconds">Of the engine's time.</param>
    /// <param name="Hits">That were credited.</param>
    /// <param name="BytesPerSecond">The most that the host sent to one guest, as the mean over the play.</param>
    /// <param name="Skills">That were sent.</param>
    /// <param name="Revivals">At a reviver.</param>
    public sealed record Outcome(string[] Faults, double Seconds, int Hits, double BytesPerSecond, int Skills, int Revivals);

    BattleBot Host => bots[0];
    IEnumerable<BattleBot> Living => bots.Where(static bot => !bot.IsKilled);

    public static Outcome Play(int seed)
    {
        using var match = new SeededMatch(seed);
        double rate = 0;
        try
        {
            match.Start();
            rate = match.Fight(match.Gather());
        }
        catch (Exception error) { match.Fail(error is TimeoutException ? error.Message : error.ToString()); }
        int hits = match.bots.Select(static bot => bot.Hits).DefaultIfEmpty().Max();
        return new([.. match.faults.Distinct()], match.frames / 60.0, hits, rate,
            match.bots.Sum(static bot => bot.Skills), match.bots.Sum(static bot => bot.Revivals));
    }

    public void Dispose()
    {
        foreach (var bot in bots) bot.Kill();
        folder.Delete(recursive: true);
    }

    void Start()
    {
        double least = random.NextDouble() * 0.06, most = least + random.NextDouble() * 0.06;
        var network = new MemoryNetwork(clock, seed) { Delay = (least, most), Loss = random.NextDouble() * 0.1 };
        for (int i = 0; i < Players; i++)
        {
            var platform = new Platform { Fonts = Program.Fonts, Clock = clock, Random = new(random.Next()), Report = static _ => { } };
            var wiring = ToolWiring.In(folder.CreateSubdirectory($"{i}").FullName) with { Language = "en" };
            var application = wiring.Start(platform, OnWritten);
            new Headless(application.Scene, clock).ToMenu();
            bots.Add(new(network.Add()));
            bots[i].OpenLobby($"P{i}", avatar: i);
        }
        Seconds(3);
    }

    /// <returns>The seconds of play that the host has set.</returns>
    int Gather()
    {
        string mode = modes[Math.Abs(seed % modes.Length)];
        Host.Create(mode);
        foreach (var guest in bots.Skip(1))
        {
            Until("joining", 20, () =>
            {
                if (guest is { State: State.Lobby, Heard: { } room }) guest.Join(room);
                return guest.Seat is not null;
            });
        }
        int minutes = random.Next(1, 3);
        if (mode == "Team") SetUpTeams(minutes);
        else if (mode == "Race") Host.Send(BattleRaceEventID.EventID_SetRoomInfo, random.Next(2, 10 / minutes), minutes, random.Next(1, 3));
        else Host.Send(BattleArenaEventID.EventID_SetRoomInfo, minutes, random.Next(2, 9), random.Next(2), random.Next(3));
        Seconds(1);
        foreach (var bot in bots) bot.Ready();
        Until("the start", 10, () => Host.Manager.IsInMatch);
        return mode == "Race" ? LongestRace : 60 * minutes;
    }

    /// <summary>All ask for slots at once, some for the same. No team can be left empty, since it takes two to seat six.</summary>
    void SetUpTeams(int minutes)
    {
        Seconds(1);
        Host.Send(BattleTeamEventID.EventID_UI2ChangeGameTime, minutes);
        Host.Send(BattleTeamEventID.EventID_UI2ChangeMaxHp, random.Next(2, 9));
        Host.Send(BattleTeamEventID.EventID_UI2ChangeGunTyp, random.Next(2));
        Host.Send(BattleTeamEventID.EventID_UI2ChangeReviveEnable, Math.Min(1, random.Next(4)));
        Host.Send(BattleTeamEventID.EventID_UI2ChangeStronghold, random.Next(Strongholds.All + 1));
        for (int round = 0; round < 4; round++)
        {
            foreach (var bot in bots)
                bot.Send(BattleTeamEventID.EventID_UI2RoomRequestChangeIndex, random.Next(2), random.Next(Teams.Slots));
            Seconds(0.2f);
        }
    }

    /// <returns>The most bytes a second that the host sent to one guest.</returns>
    double Fight(int seconds)
    {
        var killed = random.Next(10) switch { 0 => Host, < 4 => bots[random.Next(1, Players)], _ => null };
        var damaged = random.Next(6) == 0 ? bots[random.Next(1, Players)] : null;
        long began = frames, killAt = frames + random.Next(60 * (Math.Min(seconds, 120) + 10));
        damaged?.Machine.Damage = 0.02;
        Dictionary<int, long> sent = [];
        Host.Machine.Sent += (peer, packet) => sent[peer] = sent.GetValueOrDefault(peer) + packet.Length + Headers;

        Until("the end of the match", seconds + Slack, () =>
        {
            if (frames == killAt) killed?.Kill();
            if (frames % 3 == 0)
                foreach (var bot in Living) bot.Play(Living.Where(static other => other.Plays));
            return Living.All(static bot => bot.State == State.Lobby || bot.Results.Count > 0);
        });
        Seconds(2);

        if (Host.IsKilled) return 0;
        foreach (var bot in Living.Where(bot => bot != damaged || bot.Results.Count > 0))
        {
            if (bot.Results is not [var table] || table != Host.Results.FirstOrDefault())
                Fail($"P{bots.IndexOf(bot)} lacks the host's table");
        }
        return sent.Values.Max() / Math.Min(seconds, (frames - began) / 60.0);
    }

    void Seconds(float seconds)
    {
        long end = frames + (long)(seconds * 60);
        Until("a pause", seconds, () => frames == end);
    }

    void Until(string what, double seconds, Func<bool> happened)
    {
        for (long last = frames + (long)(seconds * 60); !happened(); frames++)
        {
            if (frames > last) throw new TimeoutException($"waited {seconds} s for {what}");
            foreach (var bot in Living) bot.Scene.WaitForWork();
            clock.Advance(Headless.FrameTime);
            foreach (var bot in Living) Headless.Step(bot.Scene);
        }
    }

    void OnWritten(LogType type, string message)
    {
        if (type is LogType.Error or LogType.Exception) Fail(message);
    }

    void Fail(string fault)
    {
        lock (faults) faults.Add(fault);
    }
}
