using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>One of the modules runs.</summary>
sealed class StateModule : ApplicationState
{
    static Type Chosen => DataPool.FindChild("CurrentModuleType")!.GetValue<Type>();

    public override void Enter()
    {
        EventMachine.Register(CommonEventID.Event_Logic_EnterMenu, OnOpenMenu);
        base.Enter();
        SendEnter<StateModule>();
    }

    public override void Exit()
    {
        if (SystemManager.FindSystem(Chosen) is not null) SystemManager.StopSystem(Chosen);
        EventMachine.Unregister(CommonEventID.Event_Logic_EnterMenu, OnOpenMenu);
        base.Exit();
    }

    protected override IEnumerator<Wait> Arrive() => LogicRoot.LoadScene("Module", () => Run(StartModule()), add: false);

    IEnumerator<Wait> StartModule()
    {
        Root.Scene.Try(Chosen, static system => SystemManager.StartSystem(system));   // the loading page goes in any case
        yield return Wait.Seconds(2);   // the module's first page fills meanwhile
        Loading.SetValue(1);
    }

    void OnOpenMenu() => Root.ChangeState(LogicState.State.GS_Menu);
}
