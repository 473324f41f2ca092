using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>Nobody is signed in.</summary>
sealed class StateLoginAndRegister : ApplicationState
{
    public override void Enter()
    {
        EventMachine.Register(CommonEventID.Event_Logic_LoginSucess, OnLoginSucess);
        base.Enter();
        SendEnter<StateLoginAndRegister>();
    }

    public override void Exit()
    {
        EventMachine.Unregister(CommonEventID.Event_Logic_LoginSucess, OnLoginSucess);
        SystemManager.StopIfRunning(typeof(SystemLoginAndRegister));
        base.Exit();
    }

    protected override IEnumerator<Wait> Arrive() => LogicRoot.LoadScene("LoginAndRegister", OnLoaded, add: false);

    static void OnLoaded()
    {
        Loading.SetValue(1);
        SystemManager.StartSystem<SystemLoginAndRegister>();
    }

    /// <summary>Who has never begun the first-run setup is led to it.</summary>
    void OnLoginSucess() => Root.ChangeState(
        StatisticManager.GetStatisticValue(StatisticType.GuidanceStep) == 0 ? LogicState.State.GS_Guidance : LogicState.State.GS_Menu);
}
