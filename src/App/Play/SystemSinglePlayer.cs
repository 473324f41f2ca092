using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Play.SPEventID;

namespace Wheelhouse.Play;

/// <summary>One user plays alone with one robot. The page asks, and this alone speaks with the robot.</summary>
public partial class SystemSinglePlayer : ISystem
{
    readonly IControl mController = ControllerFactory.Current;
    readonly BaseData mCacheData = DataPool.CreateChildData("SinglePlayerModul", 0, allowExist: true)!;
    StateMachine<SystemSinglePlayer, State> mStateMachine = null!;

    public enum State { Initialize, Ready, Play, End, None }

    public void start()
    {
        Loading.SetTipInfo(ModuleType.MT_SinglePlayer);
        CommonEvents.OpenView(ModuleType.MT_SinglePlayer);
        RegisterStates();
    }

    public void update() => mStateMachine.Execute();

    public void stop()
    {
        ChangeState(State.None);
        ClosePage();
        DataPool.DeleteChild(mCacheData);
    }

    static void ClosePage()
    {
        if (UIViewRoot.ViewIsExist(ModuleType.MT_SinglePlayer)) CommonEvents.CloseView(ModuleType.MT_SinglePlayer);
    }

    protected virtual void RegisterStates() => mStateMachine = new IStateMachine<SystemSinglePlayer, State>(this);

    void ChangeState(State next) => mStateMachine.ChangeState(next);

    /// <summary>A robot takes up its rules, the gun among them, when it hears that a game is on.</summary>
    void StartGame()
    {
        SendRules();
        mController.SendCurrState(ZylAppPage.SinglePlayer, ZylAppScene.Gaming);
    }

    void SendRules() => mController.SendJudgeConfiguration(GameRules.Alone.Table);

    /// <summary>Lasts until the page has started to listen. A simulated robot has to be there, too; a real one may come later.</summary>
    sealed class StateInitialize : IState<SystemSinglePlayer>
    {
        public override void Enter()
        {
            Loading.SetValue(1);
            Root.mController.CreateConnect("VirtualRobot", "Simulator");
        }

        public override void Execute()
        {
            if (Root.mController.IsConnect || !ControllerFactory.IsSimulated) Root.ChangeState(State.Ready);
        }
    }

    /// <summary>Tells page and robot the rules, and lasts one frame.</summary>
    sealed class StateReady : IState<SystemSinglePlayer>
    {
        public override void Enter()
        {
            Root.mCacheData.CreatChildData("ReadyTimmer", 2f);
            EventMachine.SendEvent(Event_StateReady);
            EventMachine.SendEvent(Event_BloodEnable, GameRules.Alone.BloodCalcEnable.Value ? 1 : 0);
            EventMachine.SendEvent(Event_AssistedDrivingEnable, UserSettings.AssistedDriving.Value);
            bool connected = Root.mController.IsConnect;
            if (!connected) RobotPrompts.OfferConnection();
            StatisticManager.Count(connected ? StatisticType.SinglePlayerConnected : StatisticType.SinglePlayerNotConnected);
            Debuger.Log("下发配置表");
            Root.StartGame();   // the controller repeats its last page to a robot that links later
        }

        public override void Execute() => Root.ChangeState(State.Play);
    }

    sealed class StateEnd : IState<SystemSinglePlayer>
    {
        public override void Enter() => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
    }

    sealed class StateNone : IState<SystemSinglePlayer>;
}
