using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>The state while nobody is signed in.</summary>
sealed class StateLoginAndRegister : ApplicationState
{
    public override void Enter()
    {
        Subscriptions.Bus(CommonEventID.Event_Logic_LoginSucess, OnLoginSucess);
        base.Enter();
        SendEnter<StateLoginAndRegister>();
    }

    public override void Exit()
    {
        SystemManager.StopIfRunning(typeof(SystemLoginAndRegister));
        base.Exit();
    }

    protected override IEnumerator<Wait> Arrive() => LogicRoot.LoadScene("LoginAndRegister", OnLoaded, add: false);

    static void OnLoaded()
    {
        Loading.SetValue(1);
        SystemManager.StartSystem<SystemLoginAndRegister>();
    }

    /// <summary>Leads on after the sign-in, and to the first-run setup whoever has never begun it.</summary>
    void OnLoginSucess() => Root.ChangeState(
        StatisticManager.GetStatisticValue(StatisticType.GuidanceStep) == 0 ? LogicState.State.GS_Guidance : LogicState.State.GS_Menu);
}
