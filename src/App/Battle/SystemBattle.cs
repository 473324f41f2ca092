/*
 * Drives a battle through a state machine whose states are the nested classes. start prepares the
 * data, the view and the task runner and then enters the lobby; stop undoes this. The states share
 * mManager, the network of the moment, which the lobby creates and CloseNetwork destroys, and
 * mLastState, which tells a state where it was entered from. Disconnecting, going to the
 * background or changing the Wi-Fi leads back to the lobby.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>The battle module: from the lobby into a room, from there into matches and back. Its screens reach it over the bus.</summary>
public sealed partial class SystemBattle : ISystem
{
    const int FrameRate = 60;

    readonly StateMachine<SystemBattle, State> mStateMachine;
    readonly Subscriptions mSubscriptions = new(ControllerFactory.Current);
    CoroutineTool mCoroutineTool = null!;
    /// <summary>
    /// Null until the lobby has started the network, and again after CloseNetwork.
    /// </summary>
    AutoNetworkManager? mManager;
    /// <summary>
    /// Set whenever a module state is left. The room state opens or joins only when this is Lobby;
    /// coming back from a match it keeps the running network.
    /// </summary>
    State mLastState;
    int _frameRate;

    public enum State { Lobby, Room, Battle, Exit }

    public SystemBattle() => mStateMachine = new(this);

    public State Current => mStateMachine.CurrentStateKey;

    static IWindow? Window => Application.Current.Scene.Platform.Window;

    public void start()
    {
        Loading.SetTipInfo(ModuleType.MT_Battle);
        mCoroutineTool = CoroutineTool.CreateCoroutineTool("SystemBattleObj");
        DataPool.CreateChildData(BattleData.Key, BattleData.Key);
        CommonEvents.OpenView(ModuleType.MT_Battle);
        mSubscriptions.Bus(EventID_Disconnect, OnDisconnect);
        mSubscriptions.Bus(CommonEventID.EventID_InBackground, OnBackground);
        mSubscriptions.Bus(CommonEventID.EventID_WifiSSIDChange, OnWifiSSIDChange);
        mSubscriptions.Bus(EventID_UI2ClearJudgeData, OnClearJudgeData);
        mCoroutineTool.Node.Add<DeviceConnectListener>();

        // Entering the lobby runs a task and sends events, so the coroutine tool, the data and the
        // view must be there by now.
        InitState();
        // The rate found here is given back in stop; it counts as 0 where there is no window.
        _frameRate = Window?.FrameRate ?? 0;
        Window?.FrameRate = FrameRate;
    }

    public void stop()
    {
        // Goes first, so that a disconnect caused by the closing below no longer leads to the
        // lobby. The state is left before the network and the coroutine tool go, since its Exit
        // may still use both.
        mSubscriptions.Dispose();
        CommonEvents.CloseView(ModuleType.MT_Battle);
        DataPool.DeleteChild(BattleData.Key);
        ExitState();
        CloseNetwork();
        CoroutineTool.DeleteCoroutineTool(mCoroutineTool);
        Window?.FrameRate = _frameRate;
    }

    /// <summary>Keeps the room that is created or joined, in place of the last one.</summary>
    static void CreateHostInfoData(HostInfo room)
    {
        BattleData.Delete(nameof(HostInfo));
        BattleData.Write(nameof(HostInfo), nameof(HostInfo), TaggedFieldText.Fields(room));
    }

    void InitState()
    {
        mStateMachine.Add(State.Lobby, new StateLobby());
        mStateMachine.Add(State.Room, new StateRoom());
        mStateMachine.Add(State.Battle, new StateBattle());
        mStateMachine.Add(State.Exit, new StateExit());
        mStateMachine.SetCurrentState(State.Lobby);
    }

    void ExitState() => mStateMachine.ChangeState(State.Exit);

    void OnDisconnect() => BackToLobby();

    static void OnClearJudgeData() => JudgeData.Clear();

    void BackToLobby()
    {
        // Does nothing in the lobby or at the end. A disconnect heard while the lobby restarts the
        // network thus does not enter it again.
        if (Current is State.Room or State.Battle) mStateMachine.ChangeState(State.Lobby);
    }

    void OnBackground(bool inBackground)
    {
        // Coming back to the foreground changes nothing.
        if (inBackground) BackToLobby();
    }

    void OnWifiSSIDChange()
    {
        InfoShow.ClosePrompt();
        // The way back is handed to the prompt, not taken here.
        Prompts.Tell("battle_can_not_change_network_desc", "common_popup_warning", BackToLobby);
    }

    /// <summary>Leaves the room, if there is one, and stops hearing of others.</summary>
    void CloseNetwork()
    {
        // May be called with no manager, as on the first entry into the lobby. The node is
        // destroyed at once because RestartNetwork creates the next manager right afterwards.
        mManager?.Discovery.CloseDiscovery();
        mManager?.Node.DestroyNow();
        mManager = null;
        GlobeValue.IsRoomSimulator = null;
    }

    /// <summary>What the robot and the statistics call the mode's room and match; null for an unknown mode.</summary>
    static (ZylAppPage Room, ZylAppPage Match, string Name)? PagesOf(string mode)
    {
        switch (mode)
        {
            case "Race": return (ZylAppPage.MultiPlayerRoomRace, ZylAppPage.MultiPlayerPlayingRace, "battle_race");
            case "Arena": return (ZylAppPage.MultiPlayerRoomArena, ZylAppPage.MultiPlayerPlayingArena, "battle_arena");
            case "Team": return (ZylAppPage.MultiPlayerRoomTeam, ZylAppPage.MultiPlayerPlayingTeam, "battle_team");
        }
        // Callers go on without a page: the robot is told none and no stay is counted.
        Debuger.LogError($"----->:unknown mode:{mode}");
        return null;
    }

    /// <summary>The state at the end. Entering it only ends the one before.</summary>
    sealed class StateExit : State<SystemBattle>;

    /// <summary>A state whose handlers, task and spinner end with it.</summary>
    abstract class ModuleState : State<SystemBattle>
    {
        FrameTask? task;

        protected SystemBattle Root { get; private set; } = null!;
        protected Subscriptions Handlers { get; } = new(ControllerFactory.Current);

        /// <summary>
        /// Sealed, so that Root is set before any state's own Enter uses it.
        /// </summary>
        public sealed override void Enter(SystemBattle owner)
        {
            Root = owner;
            Enter();
        }

        public override void Exit(SystemBattle owner)
        {
            Handlers.Dispose();
            // A finished task has closed its spinner itself; only one cut short leaves it to be
            // closed here.
            if (task is { Done: false }) Waitting.CloseWitting();
            task?.Stop();
            // Current still names the state being left at this point. An override must call this
            // base method, or the next state gets a wrong origin.
            owner.mLastState = owner.Current;
        }

        protected abstract void Enter();

        protected void ChangeTo(State state) => Root.mStateMachine.ChangeState(state);

        /// <summary>Shows a spinner with a text for as long as some steps take.</summary>
        protected void RunWaiting(string textKey, IEnumerable<Wait> steps)
        {
            // A state has one task at a time; a new one stops the last.
            task?.Stop();
            task = Root.mCoroutineTool.Run(Waiting());

            IEnumerator<Wait> Waiting()
            {
                Waitting.ShowWaitting(Languages.GetTextByKey(textKey));
                // The steps run only as this loop asks for them, so their work begins after the
                // spinner is shown.
                foreach (var wait in steps) yield return wait;
                Waitting.CloseWitting();
            }
        }
    }
}
