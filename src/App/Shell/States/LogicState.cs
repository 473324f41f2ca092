using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>Where the application is, from its start over sign-in and menu into a module and back, to its end.</summary>
public sealed class LogicState : LogicRoot
{
    public enum State { GS_Initialize, GS_LoginAndRegister, GS_Guidance, GS_FirmwareUpgrade, GS_Menu, GS_Module, GS_End }

    FrameTask? comingGuidance;

    protected override void RegisterStates()
    {
        Add(State.GS_Initialize, new StateInitialize());
        Add(State.GS_LoginAndRegister, new StateLoginAndRegister());
        Add(State.GS_Guidance, new StateGuidance());
        Add(State.GS_FirmwareUpgrade, new StateFirmwareUpgrade());
        Add(State.GS_Menu, new StateMenu());
        Add(State.GS_Module, new StateModule());
        Add(State.GS_End, new StateEnd());
    }

    protected override void OnStart()
    {
        mStateMachine.SetCurrentState(State.GS_Initialize);
        this.Bus(CommonEventID.Event_Logic_Guidance, OnEnterGuidanceState);
        this.Bus(CommonEventID.Event_Logic_FirmwareUpgrade, OnEnterFirmwareUpgradeState);
        this.Bus(CommonEventID.Event_Logic_TokenInvalid, OnTokenInvalid);
        this.Bus(CommonEventID.Event_Logic_VersionComparison, OnVersionComparison);
        Scene.Closing += OnClosing;
    }

    protected override void OnDestroy()
    {
        if (mStateMachine.CurrentState is null) return;   // a second one, which never began
        Scene.Closing -= OnClosing;
        mStateMachine.End();
        SystemManager.StopAll();
    }

    void Add(State key, ApplicationState state)
    {
        state.SetRoot(this);
        mStateMachine.Add(key, state);
    }

    /// <summary>Closing the window leaves the current state as quitting does, while its pages can still save.</summary>
    void OnClosing() => ChangeState(State.GS_End);

    void OnTokenInvalid() => ChangeState(State.GS_LoginAndRegister);

    void OnEnterFirmwareUpgradeState(bool enter) => ChangeState(enter ? State.GS_FirmwareUpgrade : State.GS_Menu);

    void OnEnterGuidanceState(bool enter)
    {
        comingGuidance?.Stop();
        if (!enter) ChangeState(State.GS_Menu);
        else if (Current != State.GS_Guidance) comingGuidance = Run(EnterGuidanceState());
    }

    /// <summary>Begins the first-run setup, through which nobody is led before having signed in.</summary>
    IEnumerator<Wait> EnterGuidanceState()
    {
        while (Current == State.GS_LoginAndRegister) yield return Wait.Seconds(0.25f);
        yield return Wait.Seconds(1);
        if (Current != State.GS_Guidance) ChangeState(State.GS_Guidance);
    }

    void OnVersionComparison() => Run(VersionComparisonInfoShow());

    /// <summary>Shows the notice on the robot's firmware. Only menu and modules leave room for it.</summary>
    IEnumerator<Wait> VersionComparisonInfoShow()
    {
        while (Current is not (State.GS_Menu or State.GS_Module)) yield return Wait.Seconds(0.25f);
        EventMachine.SendEvent(CommonEventID.Event_Logic_VersionComparisonInfoShow, Current == State.GS_Module);
    }
}
