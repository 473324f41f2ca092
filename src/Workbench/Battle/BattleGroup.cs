/*
 * Runs several applications on one shared clock and one in-memory network, and collects what goes
 * wrong in them. The constructor starts each application and sends its bot to the lobby. From then
 * on frames are counted only in Until, which brings the misfortune, reads the screens, advances
 * the clock and steps each living scene. Seconds waits through Until, and faults from logs and
 * screens meet in Fail.
 */
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Six players with bad luck, each with a whole application, on a bad network. They are stepped together.</summary>
sealed class BattleGroup : IDisposable
{
    public const int Size = 6;

    /// <summary>Frames between two looks at a screen.</summary>
    const int ReadingTime = 30;

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("wheelhouse-");
    readonly SteppedClock clock = new();
    readonly List<BattleBot> bots = [];
    readonly List<string> faults = [];

    public BattleGroup(int seed, Random random)
    {
        // Has a generator of its own, so its draws don't shift those of random. The list is still
        // empty here, but it is the same one that the loop fills.
        Misfortune = new(new(seed), bots);
        double least = random.NextDouble() * 0.06, most = least + random.NextDouble() * 0.06;
        var network = new MemoryNetwork(clock, seed) { Delay = (least, most), Loss = random.NextDouble() * 0.1 };
        for (int i = 0; i < Size; i++)
        {
            string name = $"P{i}";
            var platform = new Platform { Fonts = Program.Fonts, Clock = clock, Random = new(random.Next()), Report = static _ => { } };
            var wiring = ToolWiring.In(folder.CreateSubdirectory(name).FullName) with { Language = "en" };
            var application = wiring.Start(platform, (type, message) => OnWritten(name, type, message));
            new Headless(application.Scene, clock).ToMenu();
            // The bot takes Application.Current and its scene while it is constructed, so it must
            // be made before the next application starts.
            bots.Add(new(network.Add()) { Name = name });
            bots[i].OpenLobby(name, avatar: i);
        }
    }

    public IReadOnlyList<BattleBot> Bots => bots;
    public IEnumerable<BattleBot> Living => bots.Where(static bot => !bot.IsKilled);
    public Misfortune Misfortune { get; }
    public long Frames { get; private set; }

    /// <summary>What went wrong, each once.</summary>
    public string[] Faults => [.. faults];

    public void Dispose()
    {
        foreach (var bot in bots) bot.Kill();
        folder.Delete(recursive: true);
    }

    public void DoEach(Action<BattleBot> deed)
    {
        foreach (var bot in Living.ToArray()) deed(bot);
    }

    /// <summary>All who are in play go on with it.</summary>
    public void Play()
    {
        // When called from a condition of Until, which runs every frame, this sets the gamepads 20
        // times a second.
        if (Frames % 3 == 0) DoEach(bot => bot.Play(Living.Where(static other => other.Plays)));
    }

    public void Seconds(float seconds)
    {
        long end = Frames + (long)(seconds * 60);
        Until("a pause", seconds, () => Frames == end);
    }

    /// <summary>Lets time pass until something has happened. Patience begins when the players' bad luck is over.</summary>
    public void Until(string what, double seconds, Func<bool> happened)
    {
        for (long began = Frames; !happened(); Frames++)
        {
            // Misfortune.End is read anew each frame, so bad luck planned meanwhile extends the
            // wait. With began at 600, End at 900 and 10 seconds, it throws at frame 1501.
            if (Frames > Math.Max(began, Misfortune.End) + (long)(seconds * 60))
            {
                string states = string.Join(", ", Living.Select(static bot => $"{bot.Name} {bot.State}"));
                throw new TimeoutException($"waited {seconds} s for {what}: {states}");
            }
            Misfortune.Strike(Frames);
            if (Frames % ReadingTime == 0) DoEach(Read);
            // All have waited before the shared clock moves, and it moves once for all of them, so
            // they are stepped at the same time.
            foreach (var bot in Living) bot.Scene.WaitForWork();
            clock.Advance(Headless.FrameTime);
            foreach (var bot in Living) Headless.Step(bot.Scene);
        }
    }

    /// <summary>Notes a fault, with the time when it first showed.</summary>
    public void Fail(string fault)
    {
        lock (faults)
        {
            // Known faults begin with their time, so only their endings can be compared.
            if (!faults.Exists(known => known.EndsWith(fault, StringComparison.Ordinal)))
                faults.Add(FormattableString.Invariant($"{Frames / 60.0:0.0} s: {fault}"));
        }
    }

    void Read(BattleBot bot)
    {
        foreach (string text in PromptReader.Read(bot)) Fail($"{bot.Name} {text}");
    }

    void OnWritten(string name, LogType type, string message)
    {
        if (LogFaults.IsFault(type, message)) Fail($"{name} logs {message}");
    }
}
