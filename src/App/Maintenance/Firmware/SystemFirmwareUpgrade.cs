using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FirmwareUpgradeState;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Keeps the robot's firmware current. It holds the releases of server, cache and robot; its states decide what follows.</summary>
public partial class SystemFirmwareUpgrade : ISystem
{
    /// <summary>Asking the system for its networks is too slow for every frame.</summary>
    const int NetworkPollFrames = 30;

    readonly StateMachine<SystemFirmwareUpgrade, FirmwareUpgradeState> mStateMachine;
    readonly Subscriptions subscriptions;
    readonly GamePadFirmware gamePad;
    readonly RobotUpgradeRequest request;
    readonly bool isServerHere = WebSwitch.StaysHere(new(FirmwareForms.DiscoveryAddress));

    /// <summary>Until the secret store has said who was signed in.</summary>
    bool awaitsUser = true;

    public SystemFirmwareUpgrade()
    {
        (mStateMachine, subscriptions, gamePad, request) = (new(this), new(mController), new(this), new(this));
        Server = new(Cache);
    }

    /// <summary><see cref="Initialize"/> also before anybody has signed in.</summary>
    public FirmwareUpgradeState State => mStateMachine.CurrentStateKey;

    /// <summary>Stands in for the machine's own network. No desktop knows of carrier data, so only this can tell of it.</summary>
    public Reachability? AssumedNetwork { get; set; }

    internal Reachability mNetworkState { get; private set; }
    internal IControl mController { get; } = ControllerFactory.GetControl(ConnectMode.Real)!;
    internal ZylFirmwareUpgradeController mFirmwareUpgradeController { get; } = ZylFirmwareUpgradeController.Instance;
    internal bool IsUserClickDownload { get; set; }

    /// <summary>The next check takes its time, so that the user sees that there is one.</summary>
    internal bool mNeedWaitChecking { get; set; } = true;

    static bool mIsOpenFirmwareView => UIViewRoot.ViewIsExist(ModuleType.MT_FirmwareUpgrade);

    bool mIsLogin => mStateMachine.CurrentState is not null;

    Reachability Network => AssumedNetwork ?? (isServerHere || Outside.Current.IsOnline() ? Reachability.Local : Reachability.None);

    public void start()
    {
        RegisterStates();
        subscriptions.Bus(CommonEventID.Event_Logic_EnterFirmwareUpgrade, OnLogicFirmwareUpgrade);
        subscriptions.Bus(CommonEventID.Event_Logic_LoginSucess, OnLoginSucess);
        subscriptions.Bus(CommonEventID.Event_UIView_Open, OnOpenFirmwareUpgradeView);
        subscriptions.Bus(CommonEventID.Event_UIView_Close, OnViewClosed);
        subscriptions.Bus(Event_UI2Exit, OnCloseFirmwareUpgrade);
        subscriptions.Bus(Event_GetCurrentState, OnGetCurrentState);
        subscriptions.Bus(Event_GetDeviceCfg, OnGetDeviceCfg);
        subscriptions.Bus(Event_GetAppCacheCfg, OnGetAppCacheCfg);
        subscriptions.Bus(Event_UIGetGamePadAppFirmVersion, OnGetAppGamePadVersion);
        subscriptions.Bus(CommonEventID.Event_GamePadIsConnect, gamePad.OnGamePadConnect);
        subscriptions.Bus(CommonEventID.Event_UIView_DeviceRequestUpgrade, request.OnDeviceRequestUpgrade);
        subscriptions.Robot(ZylKeys.ZylVyrmekSystemConnection, OnDeviceConnectChange);
        subscriptions.Robot(ZylKeys.ZylVyrmekBatteryPowerPercent, OnVyrmekBatteryPowerPercent);
        ListenToChannel();
        downloader.RegisteCompleteBack(sigDownError);
    }

    public void stop()
    {
        mStateMachine.End();
        subscriptions.Dispose();
        LeaveChannel();
        downloader.UnRegisteCompleteBack(sigDownError);
    }

    public void update()
    {
        if (awaitsUser && !AccountManager.Instance.IsRestoring)
        {
            awaitsUser = false;
            if (AccountManager.Instance.isLogin) OnLoginSucess();
        }
        if (!mIsLogin) return;
        mStateMachine.Execute();
        request.Poll();
        if (Application.Current.Scene.Frame % NetworkPollFrames != 0 || Network == mNetworkState) return;
        mNetworkState = Network;
        EventMachine.SendEvent(Event_NetChange);
    }

    public void ChangeState(FirmwareUpgradeState state)
    {
        Debuger.Log($"SystemFirmwareUpgrade: {State} -> {state}");
        mStateMachine.ChangeState(state);
    }

    internal void AnnounceState() => EventMachine.SendEvent(Event_UIChangeState, State, IsUserClickDownload);

    protected virtual void RegisterStates()
    {
        mStateMachine.Add(Initialize, new StateInitialize(this));
        mStateMachine.Add(LoadCheckingCfg, new StateCheckingCfg(this));
        mStateMachine.Add(LastVersion, new StateLastVersion(this));
        mStateMachine.Add(LoadCheckCfgFailed, new StateLoadCheckCfgFailed(this));
        mStateMachine.Add(HaveNewCfgDown, new StateHaveNewCfgDown(this));
        mStateMachine.Add(Downloading, new StateDownloading(this));
        mStateMachine.Add(WaitInstall, new StateWaitInstall(this));
        mStateMachine.Add(UpLoadtoDevice, new StateUpLoadtoDevice(this));
        mStateMachine.Add(DeviceUpgradeing, new StateDeviceUpgradeing(this));
        mStateMachine.Add(WaitDeviceReboot, new StateWaitDeviceReboot(this));
    }

    void OnGetCurrentState() => AnnounceState();

    void OnGetAppCacheCfg() => AnnounceCacheVersion();

    void OnGetAppGamePadVersion() => gamePad.UpdateGamePadVersionInfo();

    void OnLoginSucess()
    {
        if (mIsLogin) return;
        mNetworkState = Network;
        mStateMachine.SetCurrentState(Initialize);
    }

    void OnOpenFirmwareUpgradeView(ModuleType view)
    {
        if (view != ModuleType.MT_FirmwareUpgrade) return;
        mNeedWaitChecking |= State == LoadCheckCfgFailed;
        if (State is LoadCheckCfgFailed or LastVersion or HaveNewCfgDown or WaitInstall) ChangeState(LoadCheckingCfg);
        else AnnounceState();
    }

    /// <summary>The page also goes without its exit, as when the sign-in runs out.</summary>
    static void OnViewClosed(ModuleType view) => GlobeValue.IsInUpgrading &= view != ModuleType.MT_FirmwareUpgrade;

    static void OnCloseFirmwareUpgrade()
    {
        // It leads to the menu, which must not take the place of the sign-in
        if (AccountManager.Instance.isLogin) EventMachine.SendEvent(CommonEventID.Event_Logic_FirmwareUpgrade, false);
        GlobeValue.IsInUpgrading = false;
    }
}
