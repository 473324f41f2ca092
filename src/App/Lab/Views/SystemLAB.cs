/*
 * Opens the lab's view, tells the robot which page is shown, and runs a small state machine until
 * the lab is left. StateInitialize listens for the closing of the lab and for deleted programs.
 * Closing leads to StateEnd, which asks for the menu by an event. stop undoes what start has set
 * up.
 */
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Lab.Views;

/// <summary>The lab as a module. The hub's <see cref="DriveScope"/> raises the frame rate, and puts it back.</summary>
public sealed class SystemLAB : ISystem
{
    public enum State { Initialize, End }

    StateMachine<SystemLAB, State>? mStateMachine;

    public void start()
    {
        GlobeValue.IsInLab = true;
        Loading.SetTipInfo(ModuleType.MT_LAB);
        CommonEvents.OpenView(ModuleType.MT_LAB);
        ControllerFactory.Current.SendCurrState(ZylAppPage.Lab, ZylAppScene.Coding);
        ControllerFactory.Current.SetUpMarkers(MarkerLayout.Lab);
        VirtualControlManager.Instance?.Init();
        RegisterStates();
        // Needs its counterpart in stop: a start without it would add the handler again, and each
        // change would then check the token twice.
        ZylNetworkManager.DefaultManager.OnReachabilityChanged += OnReachabilityChanged;
        // The event tells only of later changes, so the present state is passed in by hand.
        OnReachabilityChanged(ZylNetworkManager.DefaultManager.InternetReachable);
    }

    public void stop()
    {
        mStateMachine?.End();
        ZylNetworkManager.DefaultManager.OnReachabilityChanged -= OnReachabilityChanged;
        // The view may have been closed already by the time the module stops.
        if (UIViewRoot.ViewIsExist(ModuleType.MT_LAB)) CommonEvents.CloseView(ModuleType.MT_LAB);
        GlobeValue.IsInLab = false;
    }

    void RegisterStates()
    {
        mStateMachine = new(this);
        mStateMachine.Add(State.Initialize, new StateInitialize(this));
        mStateMachine.Add(State.End, new StateEnd());
        mStateMachine.SetCurrentState(State.Initialize);
    }

    static void OnReachabilityChanged(bool reachable)
    {
        // Checks the token only when the network is there; its loss needs no action.
        if (reachable) AccountManager.Instance.CheckIsTokenInvalid();
    }

    sealed class StateInitialize(SystemLAB mRoot) : State<SystemLAB>
    {
        readonly Subscriptions subscriptions = new(ControllerFactory.Current);

        public override void Enter(SystemLAB owner)
        {
            subscriptions.Bus(LABEventID.Event_UICloseLab, OnEnd);
            subscriptions.Bus(LABEventID.Event_DeleteScratch, OnDeleteScratch);
        }

        public override void Exit(SystemLAB owner) => subscriptions.Dispose();

        void OnEnd() => mRoot.mStateMachine!.ChangeState(State.End);

        /// <summary>
        /// Passes a deletion on to the robot as a command with the program's guid and sign.
        /// </summary>
        static void OnDeleteScratch(string guid, string sign) => ZylCommandController.Instance.performAction(
            ZylKeys.ZylVyrmekSystemControlScratch,
                new ZylControlScratchParamValue { type = ZylControlScratchType.Delete, guid = guid, sign = sign });
    }

    sealed class StateEnd : State<SystemLAB>
    {
        /// <summary>
        /// Only sends the request for the menu; stop does the tidying up.
        /// </summary>
        public override void Enter(SystemLAB owner) => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
    }
}
