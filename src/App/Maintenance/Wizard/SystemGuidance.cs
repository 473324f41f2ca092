using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Maintenance.GuidanceEventID;

namespace Wheelhouse.Maintenance;

/// <summary>The first-run wizard: waits for the robot, holds the steps for motors and armour, and remembers how far the user got.</summary>
public sealed partial class SystemGuidance : ISystem
{
    /// <summary>The keys of the step table.</summary>
    public const string ConnectStep = "DeviceConnect", MotorStep = "MotorAddress", ArmorStep = "AmorAddress";

    /// <summary>
    /// The wizard's steps. From <see cref="start"/> to <see cref="Finish"/> they are also the values of the stored step counter.
    /// </summary>
#pragma warning disable CS8981 // the name is in lower case
    public enum state { none, start, MotorAddress = 3, AmorAddress, Finish, end }
#pragma warning restore CS8981

    public enum StepState { none, executing, success, failure }

    readonly Subscriptions mSubscriptions = new(ControllerFactory.Current);
    readonly Dictionary<string, StepState> mSteps = [];
    StateMachine<SystemGuidance, state> mStateMachine = null!;
    bool mOldIsInGuidanceState;

    public state Current => mStateMachine.CurrentStateKey;

    bool LacksMotor => mSteps.GetValueOrDefault(MotorStep) == StepState.executing;

    /// <summary>Tells the wizard how a step went; outside its run that is only recorded.</summary>
    public static void Report(string step, StepState outcome) => CommonEvents.GuidanceStep(step, (int)outcome);

    public void start()
    {
        mSubscriptions.Bus(CommonEventID.Event_Logic_EnterGuidance, OnEnterGuidance);
        mSubscriptions.Bus(CommonEventID.Event_Logic_StateEnter, OnLogicStateChange);
        mSubscriptions.Bus(CommonEventID.Event_GuidanceStep, (string step, int outcome) => { mSteps[step] = (StepState)outcome; });
        mSubscriptions.Bus(CommonEventID.Event_RobotIsConnect, OnRobotIsConnect);
        mSubscriptions.Bus(EventID_UI2GuidanceActive, OnGuidanceActive);
        mSubscriptions.Bus(EventID_UI2GuidanceState, ChangeState);
        InitilizeState();
    }

    public void stop() => mSubscriptions.Dispose();

    public void update()
    {
        if (GlobeValue.IsInGuidanceState != mOldIsInGuidanceState && !GlobeValue.IsInUpgrading)
        {
            mOldIsInGuidanceState = GlobeValue.IsInGuidanceState;
            if (mOldIsInGuidanceState) EventMachine.SendEvent(CommonEventID.Event_Logic_Guidance, true);
        }
        mStateMachine.Execute();
        if (mSteps.GetValueOrDefault(ConnectStep) != StepState.failure) return;
        mSteps.Remove(ConnectStep);   // the user has closed the page, whichever it showed
        EventMachine.SendEvent(EventID_GuidanceFailure);
    }

    void InitilizeState()
    {
        mStateMachine = new(this);
        mStateMachine.Add(state.none, new Resting());
        mStateMachine.Add(state.start, new WaitingForRobot());
        mStateMachine.Add(state.MotorAddress, new SetupStep(state.MotorAddress, GuidancePage.Motors, next: state.AmorAddress));
        mStateMachine.Add(state.AmorAddress, new SetupStep(state.AmorAddress, GuidancePage.Armor, next: state.Finish));
        mStateMachine.Add(state.Finish, new SetupStep(state.Finish, GuidancePage.Finish, next: null));
        mStateMachine.Add(state.end, new Ending());
        mStateMachine.SetCurrentState(state.none);
    }

    void ChangeState(state next) => mStateMachine.ChangeState(next);

    void OnEnterGuidance()
    {
        CommonEvents.OpenView(ModuleType.MT_Guidance);
        var stored = (state)StatisticManager.GetStatisticValue(StatisticType.GuidanceStep);
        ChangeState(stored is state.MotorAddress or state.AmorAddress ? stored : state.start);
    }

    /// <summary>Something else has taken the screen, such as a firmware upgrade; the wizard must not end that 5 s later.</summary>
    void OnLogicStateChange()
    {
        if (!GlobeValue.IsInGuidanceState && Current is not (state.none or state.end)) ChangeState(state.end);
    }

    static void OnGuidanceActive(state step)
    {
        EventMachine.SendEvent(CommonEventID.Event_Guidance, step.ToString());
        if (step == state.AmorAddress) CommonEvents.OpenView(ModuleType.MT_ArmorAddress);
    }

    void OnRobotIsConnect(bool connected)
    {
        if (connected || Current is not (state.MotorAddress or state.AmorAddress)) return;
        var page = Current == state.MotorAddress ? ModuleType.MT_MotorAddress : ModuleType.MT_ArmorAddress;
        Prompts.Tell("guidance_disconnect_info", "guidance_disconnect_info_title", button: "guidance_disconnect_info_button", then: () =>
        {
            if (UIViewRoot.ViewIsExist(page)) CommonEvents.CloseView(page);
            EventMachine.SendEvent(EventID_GuidanceFailure);
        }, until: () => ControllerFactory.Current.IsConnect);
    }
}
