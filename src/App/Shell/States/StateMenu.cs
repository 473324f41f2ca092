/*
 * Runs the main menu and leads from it into a module or back to the sign-in. Enter subscribes,
 * starts the loading task and SystemMenu; Exit stops SystemMenu, and the base class disposes the
 * subscriptions and stops the load.
 */
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Shell;

/// <summary>The main menu, from which the user enters the modules.</summary>
sealed class StateMenu() : ApplicationState(progress: 0.25f)
{
    public override void Enter()
    {
        Subscriptions.Bus(CommonEventID.Event_Logic_EnterModule, OnOpenModule);
        Subscriptions.Bus(CommonEventID.Event_Logic_Logout, OnLogout);
        base.Enter();
        SendEnter<StateMenu>();
        SystemManager.StartSystem<SystemMenu>();
        AccountManager.Instance.CheckIsTokenInvalid();
        PageKit.Prepare();
    }

    public override void Exit()
    {
        SystemManager.StopSystem<SystemMenu>();
        base.Exit();
    }

    protected override IEnumerator<Wait> Arrive()
    {
        yield return Wait.Seconds(0.25f);
        // Begins the timing that the same event with false ends after the load. If the state is
        // left in between, the task stops and no end is sent.
        EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_enter_menu_time", true);
        yield return LoadWithProgress("Menu");
        EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_enter_menu_time", false);
        DevicePaltform.SetAPPQuality(UserSettings.APPQuatily.Value);
        Loading.SetValue(1);
    }

    void OnOpenModule(ModuleType module)
    {
        if (ModuleSystems.Find(module) is not { } system)
        {
            Debuger.LogError($"Nothing runs {module}");
            return;
        }
        // Stored before the change of state, because StateModule reads it to start and stop the
        // system: MT_Battle, for example, stores typeof(SystemBattle). An earlier module's entry
        // may exist already, hence allowExist.
        DataPool.CreateChildData("CurrentModuleType", system, allowExist: true);
        Root.ChangeState(LogicState.State.GS_Module);
    }

    void OnLogout() => Root.ChangeState(LogicState.State.GS_LoginAndRegister);
}
