using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>One of the modules runs.</summary>
sealed class StateModule : ApplicationState
{
    /// <summary>The loading page covers the module's first page while that fills, however long the scene takes.</summary>
    const string CoverClock = "ModuleLoading";

    static Type Chosen => DataPool.FindChild("CurrentModuleType")!.GetValue<Type>();

    public override void Enter()
    {
        ClockMachine.It.CreateClock(CoverClock, 2, static () => Loading.SetValue(1));
        Subscriptions.Bus(CommonEventID.Event_Logic_EnterMenu, OnOpenMenu);
        base.Enter();
        SendEnter<StateModule>();
    }

    public override void Exit()
    {
        ClockMachine.It.DestroyClock(CoverClock);
        SystemManager.StopIfRunning(Chosen);
        base.Exit();
    }

    protected override IEnumerator<Wait> Arrive() => LogicRoot.LoadScene("Module", StartModule, add: false);

    static void StartModule() => SystemManager.StartSystem(Chosen);

    void OnOpenMenu() => Root.ChangeState(LogicState.State.GS_Menu);
}
