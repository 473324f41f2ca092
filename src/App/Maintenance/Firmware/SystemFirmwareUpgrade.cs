using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Frame.FirmwareUpgradeState;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Keeps the robot's firmware current. It holds the releases of server, cache and robot; its states decide what follows.</summary>
public partial class SystemFirmwareUpgrade : ISystem
{
    readonly StateMachine<SystemFirmwareUpgrade, FirmwareUpgradeState> mStateMachine;
    readonly Subscriptions mSubscriptions;
    readonly GamePadFirmware mGamePad;
    readonly RobotUpgradeRequest mRequest;
    readonly bool mIsServerHere = WebSwitch.StaysHere(new(FirmwareForms.DiscoveryAddress));

    /// <summary>Whether the secret store has yet to say who was signed in.</summary>
    bool mAwaitsUser = true;

    public SystemFirmwareUpgrade()
    {
        mStateMachine = new(this);
        mSubscriptions = new(mController);
        mGamePad = new(this);
        mRequest = new(this);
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

    internal static bool mIsOpenFirmwareView => UIViewRoot.ViewIsExist(ModuleType.MT_FirmwareUpgrade);

    bool mIsLogin => mStateMachine.CurrentState is not null;

    Reachability Network =>
        AssumedNetwork ?? (mIsServerHere || ZylNetworkManager.DefaultManager.IsOnline ? Reachability.Local : Reachability.None);

    public void start()
    {
        RegisterStates();
        mSubscriptions.Bus(CommonEventID.Event_Logic_EnterFirmwareUpgrade, OnLogicFirmwareUpgrade);
        mSubscriptions.Bus(CommonEventID.Event_Logic_LoginSucess, OnLoginSucess);
        mSubscriptions.Bus(CommonEventID.Event_UIView_Open, OnOpenFirmwareUpgradeView);
        mSubscriptions.Bus(CommonEventID.Event_UIView_Close, OnViewClosed);
        mSubscriptions.Bus(Event_UI2Exit, OnCloseFirmwareUpgrade);
        mSubscriptions.Bus(Event_GetCurrentState, OnGetCurrentState);
        mSubscriptions.Bus(Event_GetDeviceCfg, OnGetDeviceCfg);
        mSubscriptions.Bus(Event_GetAppCacheCfg, OnGetAppCacheCfg);
        mSubscriptions.Bus(Event_UIGetGamePadAppFirmVersion, OnGetAppGamePadVersion);
        mSubscriptions.Bus(CommonEventID.Event_GamePadIsConnect, mGamePad.OnGamePadConnect);
        mSubscriptions.Bus(CommonEventID.Event_UIView_DeviceRequestUpgrade, mRequest.OnDeviceRequestUpgrade);
        mSubscriptions.Robot(ZylKeys.ZylVyrmekSystemConnection, OnDeviceConnectChange);
        mSubscriptions.Robot(ZylKeys.ZylVyrmekBatteryPowerPercent, OnVyrmekBatteryPowerPercent);
        ListenToChannel();
        mDownloader.RegisteCompleteBack(sigDownError);
    }

    public void stop()
    {
        mStateMachine.End();
        mSubscriptions.Dispose();
        LeaveChannel();
        mDownloader.UnRegisteCompleteBack(sigDownError);
    }

    public void update()
    {
        if (mAwaitsUser && !AccountManager.Instance.IsRestoring)
        {
            mAwaitsUser = false;
            if (AccountManager.Instance.isLogin) OnLoginSucess();
        }
        if (!mIsLogin) return;
        mStateMachine.Execute();
        mRequest.Poll();
        if (Network == mNetworkState) return;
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

    void OnGetAppGamePadVersion() => mGamePad.UpdateGamePadVersionInfo();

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
