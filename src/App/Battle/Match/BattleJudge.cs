using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>
/// The referee of a match. Every machine has a copy, and the host's decides: it sets all robots up, then its mode plays and settles.
/// </summary>
public abstract class BattleJudge : NetObject
{
    /// <summary>How often, a second apart, it looks whether all players have taken a step before it goes on without them.</summary>
    const int Checks = 4;

    /// <summary>Seconds from the last step of the set-up until the referee is ready, which is when the robots are put down.</summary>
    internal const float ReadyPause = 2;

    readonly Action<int> RpcChangeJudgeState;
    readonly Action<string> RpcSyncConfiguration, RpcSyncBattleInfo;
    bool mIsServer;

#pragma warning disable CS8981 // "State" is the property
    /// <summary>The steps of a match, in their order.</summary>
    public enum state { Init, ScynPlayer, ScynConfig, ScynBattleInfo, Ready, Playing, GameEnd }
#pragma warning restore CS8981

    protected BattleJudge()
    {
        RpcChangeJudgeState = HostCall<int>(static step =>
        {
            Require(Enum.IsDefined((state)step));
            EventMachine.SendEvent(EventID_JudgeStateChange, step);
        });
        RpcSyncConfiguration = HostCall<string>(static table => TellTable(EventID_RobotSyncConfiguration, table));
        RpcSyncBattleInfo = HostCall<string>(static table => TellTable(EventID_RobotSyncBattleInfo, table));
    }

    /// <summary>
    /// The step that the match is in, known on the host only. Each time it is set all machines are told, also when it stays the same.
    /// </summary>
    public state State
    {
        get;
        protected set
        {
            field = value;
            RpcChangeJudgeState((int)value);
        }
    }

    /// <summary>Whether play has ended; known on every machine.</summary>
    public abstract bool IsOver { get; }

    /// <summary>What the host's copy listens to, from <see cref="ServerStart"/> to <see cref="ServerStop"/>.</summary>
    protected Subscriptions Handlers { get; } = new(ControllerFactory.Current);

    /// <summary>Whether rooms of a mode can be created and joined.</summary>
    public static bool Knows(string mode) => Application.Current.Scene.Templates.Has(AutoNetworkManager.TemplateOf(mode, "BattleJudge"));

    /// <summary>Creates a mode's referee on every machine. Called on the host.</summary>
    internal static void CreateJudge(NetRoom room, string mode) =>
        room.Spawn<BattleJudge>(AutoNetworkManager.TemplateOf(mode, "BattleJudge"));

    /// <summary>The players in the order of their ids.</summary>
    public List<T> GetAllPlayers<T>() where T : BattlePlayer => [.. Room.All<T>().OrderBy(static player => player.ID)];

    public T? GetPlayer<T>(int id) where T : BattlePlayer => Room.All<T>().FirstOrDefault(player => player.ID == id);

    /// <summary>Called on the host before the match: the moment to listen to the players.</summary>
    protected abstract void ServerStart();

    /// <summary>Called on the host when the referee goes. Its tasks end with it.</summary>
    protected virtual void ServerStop() => Handlers.Dispose();

    /// <summary>Referees the play, from its start until the state is <see cref="state.GameEnd"/>.</summary>
    protected abstract IEnumerator<Wait> JudgePlaying();

    /// <summary>Sends the results and leaves time to see the end; then all return to the room.</summary>
    protected abstract IEnumerator<Wait> JudgeSettlement();

    /// <summary>Declares the host call that stores a mode's results on every machine.</summary>
    /// <param name="time">That machine's copy of the clock.</param>
    /// <param name="winner">In a mode with teams, the one that has won.</param>
    protected Action<IReadOnlyList<T>> ResultCall<T>(Func<object> time, Func<int>? winner = null) where T : class
    {
        var call = HostCall<int, string>((count, text) =>
            JudgeData.Store(time(), TaggedFieldText.Read<T>(count, text), winner?.Invoke()));
        return results => call(results.Count, TaggedFieldText.Write(results));
    }

    protected internal override void Spawned()
    {
        mIsServer = IsOnHost;
        if (!mIsServer) return;
        ServerStart();
        Run(JudgeRunning());
    }

    protected override void OnDestroy()
    {
        Debuger.Log("battleJudge-----> OnDestroy");
        if (mIsServer) ServerStop();
    }

    IEnumerator<Wait> JudgeRunning()
    {
        yield return Wait.For(Run(JudgeReady()));
        yield return Wait.For(Run(JudgePlaying()));
        yield return Wait.For(Run(JudgeSettlement()));
        EventMachine.SendEvent(EventID_ReturnToRoom);
    }

    IEnumerator<Wait> JudgeReady()
    {
        Debuger.Log("battleJudge-----> 0.开始同步");
        yield return Wait.Until(() => Room.All<BattlePlayer>().Count() == Room.Machines);
        yield return Wait.Seconds(1);

        State = state.Init;
        Debuger.Log("battleJudge-----> 1.等待所有玩家被创建");
        foreach (var wait in UntilAll(BattlePlayer.state.ClientReady)) yield return wait;

        State = state.ScynPlayer;
        Debuger.Log("battleJudge-----> 2.同步配置表");
        RpcSyncConfiguration(GameRules.Match.Table);
        foreach (var wait in UntilAll(BattlePlayer.state.ConfigReady)) yield return wait;

        State = state.ScynConfig;
        Debuger.Log("battleJudge-----> 3.同步技能表");
        string allPlayerSkillInfo = SkillTableText(GetAllPlayers<BattlePlayer>());
        foreach (var wait in UntilAll(BattlePlayer.state.BattleInfoReady))
        {
            RpcSyncBattleInfo(allPlayerSkillInfo);
            yield return wait;
        }

        State = state.ScynBattleInfo;
        Debuger.Log("battleJudge-----> 4.同步结束");
        yield return Wait.Seconds(ReadyPause);
        State = state.Ready;
        yield return Wait.Seconds(5);
    }

    IEnumerable<Wait> UntilAll(BattlePlayer.state reached)
    {
        for (int check = 0; check < Checks; check++)
        {
            yield return Wait.Seconds(1);
            if (GetAllPlayers<BattlePlayer>() is [_, ..] players && players.TrueForAll(player => player.State == reached)) break;
        }
    }

    /// <summary>The number of players, then of each its id, its number of skills, and their ids.</summary>
    static string SkillTableText(List<BattlePlayer> players) =>
        BattleText.Table([players.Count, .. players.SelectMany(static p => new[] { p.ID, 2, p.SkillAID, p.SkillBID })]);

    static void TellTable(BattleEventID kind, string table)
    {
        Require(BattleText.Numbers(table) is not null);
        EventMachine.SendEvent(kind, table);
    }
}
