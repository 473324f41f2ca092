using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.SystemBattle;

namespace Wheelhouse.Workbench;

/// <summary>A second application on the roaming user's network. It joins the user's rooms or opens its own, and plays.</summary>
sealed class Rival : IDisposable
{
    readonly BattleBot bot;
    readonly Random random;
    readonly Journal journal;
    readonly bool hosts;

    public Rival(string folder, SteppedClock clock, MemoryNetwork network, int seed, Journal journal)
    {
        (random, this.journal) = (new(seed), journal);
        hosts = random.OneIn(2);
        var platform = new Platform { Fonts = Program.Fonts, Clock = clock, Random = random, Report = static _ => { } };
        var application = (ToolWiring.In(folder) with { Language = "en" })
            .Start(platform, (type, message) => journal.OnWritten(type, $"{message} (the rival's)"));
        new Headless(application.Scene).ToMenu();
        bot = new(network.Add());
        bot.OpenLobby("Rival");
    }

    public Scene Scene => bot.Scene;

    /// <summary>Whether the match that it plays has another player.</summary>
    public bool PlaysAgainstUser => bot is { State: State.Battle, Plays: true } && bot.Manager.Room.All<BattlePlayer>().Count() > 1;

    public void Step()
    {
        if (Scene.Frame % 3 == 0 && bot.State is not null) bot.Play([]);
        if (Scene.Frame % 120 == 0) Decide();
        Headless.Step(Scene);
    }

    /// <summary>Switches the rival's machine off, without a word to the user.</summary>
    public void Dispose()
    {
        Scene.WaitForWork();
        bot.Kill();
        Scene.WaitForWork();
    }

    void Decide()
    {
        var (heard, state) = (bot.Heard, bot.State);
        bot.Heard = null;
        InfoShow.ClosePrompt();   // its user has read them
        if (state == State.Lobby && heard is { IsPlaying: false }) Do("joins", () => bot.Join(heard));
        else if (state == State.Lobby && hosts) Do("opens a room", () => bot.Create(random.Pick("Arena", "Race", "Team")));
        else if (state is State.Room or State.Battle && random.OneIn(state == State.Room ? 60 : 300)) Do("leaves", bot.Leave);
        else if (state == State.Room && bot.Manager.Seats.Count() > 1) GetReady();
    }

    /// <summary>Gets ready. A host makes the match short, so that some are played to their end.</summary>
    void GetReady()
    {
        bot.Send(BattleArenaEventID.EventID_SetRoomInfo, 1, 2, 0, 1);
        bot.Send(BattleRaceEventID.EventID_SetRoomInfo, 2, 1, 2);
        bot.Send(BattleTeamEventID.EventID_UI2ChangeGameTime, 1);
        bot.Ready();
    }

    void Do(string step, Action act) => journal.Do($"the rival {step}", act);
}
