using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.SystemBattle;

namespace Wheelhouse.Workbench;

/// <summary>
/// What befalls the players of a seeded match, and when. Each phase brings its bad luck once, until all of it ceases.
/// </summary>
sealed class Misfortune(Random random, IReadOnlyList<BattleBot> bots)
{
    enum Phase { Lobby, Room, Loading, Play, Result }

    /// <summary>Seconds that a robot and a network may be away without costing their player the match.</summary>
    const double RobotGrace = 9.5, NetworkGrace = 2.5;

    static readonly (int Width, int Height)[] sizes = [(640, 360), (1024, 768), (800, 360), (1920, 1080)];

    readonly PriorityQueue<Action, long> due = new();
    readonly HashSet<Phase> seen = [];

    /// <summary>The frame until which each player had something that may cost it the match.</summary>
    readonly Dictionary<BattleBot, long> hardships = [];
    long frame;

    /// <summary>The frame in which all that is to come so far will be over.</summary>
    public long End { get; private set; }

    /// <summary>What has happened, for whoever looks into a failure.</summary>
    public List<string> Story { get; } = [];

    /// <summary>What is under way still happens.</summary>
    public void Cease() => seen.UnionWith(Enum.GetValues<Phase>());

    /// <summary>Called before each frame.</summary>
    public void Strike(long frame)
    {
        this.frame = frame;
        if (bots.FirstOrDefault(static bot => !bot.IsKilled) is { } first && PhaseOf(first) is { } phase && seen.Add(phase)) Plan(phase);
        while (due.TryPeek(out var deed, out long when) && when <= frame)
        {
            due.Dequeue();
            deed();
        }
    }

    /// <summary>
    /// Whether a player may have lost the match that began in a frame: only who left it, vanished, or was without its network or robot for
    /// longer than the rules forgive.
    /// </summary>
    public bool MayHaveLost(BattleBot bot, long began) => hardships.GetValueOrDefault(bot) >= began;

    static Phase? PhaseOf(BattleBot bot) => bot.State switch
    {
        State.Lobby => Phase.Lobby,
        State.Room => Phase.Room,
        State.Battle when bot.Plays => Phase.Play,
        State.Battle when bot.Manager.Judge is { IsOver: true } => Phase.Result,
        State.Battle => Phase.Loading,
        _ => null,
    };

    /// <summary>Draws how much happens in a phase, and when.</summary>
    void Plan(Phase phase)
    {
        var (most, seconds) = phase switch
        {
            Phase.Lobby => (2, 4),
            Phase.Room => (3, 6),
            Phase.Loading => (3, 12),
            Phase.Play => (5, 70),
            _ => (3, 7),
        };
        for (int i = random.Next(most + 1); i > 0; i--) After(random.NextDouble() * seconds, () => Befall(phase));
    }

    void Befall(Phase phase)
    {
        BattleBot[] living = [.. bots.Where(static bot => !bot.IsKilled)];
        var bot = random.Pick(living);
        var robot = bot.Robot;
        double seconds = random.OneIn(2) ? double.Lerp(0.1, 2, random.NextDouble()) : double.Lerp(2, 15, random.NextDouble());
        switch (random.Next(20))
        {
            case < 5:
                if (seconds > RobotGrace) Suffer(bot, seconds);
                Last("has no robot", robot.Drop, robot.Restore);
                break;
            case < 9:
                if (seconds > NetworkGrace) Suffer(bot, seconds);
                Last("has no network", () => bot.Machine.Cut = true, () => bot.Machine.Cut = false);
                break;
            case < 12:
                var page = random.Pick(ModuleType.MT_Setting, ModuleType.MT_QXConnection);
                if (bot.In(() => UIViewRoot.ViewIsExist(page))) break;
                Last($"looks at {page}", () => CommonEvents.OpenView(page), () => Close(page));
                break;
            case < 14 when bot.Plays:
                Last("is asked whether to leave", () => Tap(bot, Key.Escape), () =>
                {
                    if (bot.State == State.Battle && InfoShow.Layer is not null) Tap(bot, Key.Escape);
                });
                break;
            case < 16:
                var (width, height) = random.Pick(sizes);
                Note($"gets a window of {width} x {height}");
                bot.Scene.Resize(width, height);
                break;
            case 16:
                Note("leaves");
                Suffer(bot);
                if (bot.State == State.Lobby) bot.Send(BattleEventID.EventID_UI2BackToMenu);
                else bot.Leave();
                break;
            case 17:
                Last("turns to another window", () => bot.Scene.Input.Focus(false), () => bot.Scene.Input.Focus(true));
                break;
            case > 17 when living.Length > 2:
                Note("vanishes");
                Suffer(bot);
                bot.Kill();
                break;
        }

        void Note(string what) => Story.Add(FormattableString.Invariant($"{frame / 60.0:0.0} s, {phase}: {bot.Name} {what}"));

        void Last(string what, Action begin, Action end)
        {
            Note(FormattableString.Invariant($"{what} for {seconds:0.0} s"));
            bot.In(begin);
            After(seconds, () => bot.In(end), bot);
        }
    }

    static void Close(ModuleType page)
    {
        if (UIViewRoot.ViewIsExist(page)) CommonEvents.CloseView(page);
    }

    void Tap(BattleBot bot, Key key)
    {
        bot.Scene.Input.Press(key);
        After(0.05, () => bot.Scene.Input.Release(key), bot);
    }

    void Suffer(BattleBot bot, double seconds = 0) =>
        hardships[bot] = Math.Max(hardships.GetValueOrDefault(bot), frame + (long)(seconds * 60));

    void After(double seconds, Action deed, BattleBot? whose = null)
    {
        long when = frame + (long)(seconds * 60);
        End = Math.Max(End, when);
        due.Enqueue(() =>
        {
            if (whose is not { IsKilled: true }) deed();
        }, when);
    }
}
