using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Play.SPEventID;

namespace Wheelhouse.Play;

/// <summary>One user plays alone with one robot. The page asks, and this alone speaks with the robot.</summary>
public sealed class SystemSinglePlayer : ISystem
{
    /// <summary>The camera's zoom in percent while it has none.</summary>
    internal const int WholePicture = 100;

    readonly IControl control = ControllerFactory.Current;
    readonly Subscriptions subscriptions;
    DriveScope? driving;

    public SystemSinglePlayer() => subscriptions = new(control);

    public void start()
    {
        Loading.SetTipInfo(ModuleType.MT_SinglePlayer);
        CommonEvents.OpenView(ModuleType.MT_SinglePlayer);
        Loading.SetValue(1);
        TakeRequests();
        control.CreateConnect("VirtualRobot", "Simulator");
    }

    /// <summary>Begins once the page has started to listen. A simulated robot has to be there, too; a real one may come later.</summary>
    public void update()
    {
        if (driving is null && (control.IsConnect || !GlobeValue.IsSimulator)) Begin();
    }

    public void stop()
    {
        // The page goes first: the robot has to hear of the rules that a game puts back
        CommonEvents.CloseView(ModuleType.MT_SinglePlayer);
        subscriptions.Dispose();
        VisionFollow.Close();
        if (driving is not null) End();
    }

    void Begin()
    {
        control.ControlLock = control.GunLock = true;   // as they are left
        driving = new(control, locked: false);
        EventMachine.SendEvent(Event_StatePlay);
        EventMachine.SendEvent(Event_BloodEnable, Rules.BloodCalcEnable);
        StatisticManager.Count(control.IsConnect ? StatisticType.SinglePlayerConnected : StatisticType.SinglePlayerNotConnected);
        if (!control.IsConnect) OfferConnection();

        new RobotReports(control, subscriptions).Begin();
        subscriptions.Robot(ZylVyrmekSystemConnection, OnConnection);
        subscriptions.Value(Rules.Node(nameof(Rules.Gun)), _ => StartGame());
        subscriptions.Value(Rules.Node(nameof(Rules.OverheatIncrease)), _ => SendRules());
        subscriptions.Value(Rules.Node(nameof(Rules.BloodCalcEnable)), value => EventMachine.SendEvent(Event_BloodEnable, value));
        subscriptions.Value(SettingManager.GetSettingData("Display", "RobotColor")!, value =>
        {
            if (Color.TryParse((string)value!, out var color)) control.SendRobotColor(color);
        });

        control.SendDetectionEnable(ZylDetectionType.Off);
        if (control.IsConnect) OnConnection(connected: true);
        else StartGame();   // the controller repeats its last page to a robot that links later
    }

    /// <summary>Leaves everything as it was, whichever way the module ends.</summary>
    void End()
    {
        driving!.Dispose();
        control.SendCurrState(ZylAppPage.Main, ZylAppScene.Normal);
        Secure();
        if (!control.IsConnect) control.AddListener(ZylVyrmekSystemConnection, OnReturn);
    }

    void Secure()
    {
        control.SendSystemSafeMode(ZylSystemSafeMode.ShootForbidden);
        control.SendCameraDigitalZoom(WholePicture, isSmooth: false);
        control.SendDetectionEnable(ZylDetectionType.Off);
    }

    /// <summary>A robot that was lost has yet to hear that nobody plays with it any more.</summary>
    void OnReturn(bool connected)
    {
        if (!connected) return;
        control.RemoveListener(ZylVyrmekSystemConnection, OnReturn);
        Secure();
    }

    internal static void OfferConnection() => InfoShow.ShowSelectPrompt(
        Languages.GetTextByKey("single_device_not_connect"), static () => CommonEvents.OpenView(ModuleType.MT_QXConnection),
        title: Languages.GetTextByKey("common_popup_normal"), actionText: Languages.GetTextByKey("setting_connect_desc"))?.CloseOnLink();

    void OnConnection(bool connected)
    {
        if (!connected) return;
        control.SendCameraDigitalZoom(WholePicture, isSmooth: false);   // the page ends its zoom with the link, too late to be heard
        control.SendSystemSafeMode(ZylSystemSafeMode.ShootNoRestriction);
        StartGame();
        control.SetRobotState(RobotState.Revive);
    }

    /// <summary>A robot takes up its rules, the gun among them, when it hears that a game is on.</summary>
    void StartGame()
    {
        SendRules();
        control.SendCurrState(ZylAppPage.SinglePlayer, ZylAppScene.Gaming);
    }

    void SendRules() => control.SendJudgeConfiguration(ConfigurationManager.GetConfigurationTable(ConfigurationType.SinglePlayer));

    void TakeRequests()
    {
        subscriptions.Bus(Event_UIEnd, static _ => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu));
        subscriptions.Bus(Event_UI2Pause, (bool paused) => driving?.ControlLock = paused);
        subscriptions.Bus(Event_UI2ManualSafety, (bool safe) => driving?.GunLock = safe);
        subscriptions.Bus(Event_RobotRevied, _ => control.SetRobotState(RobotState.ReviveWithWudi));
        subscriptions.Bus(Event_UI2RobotCameraDigitalZoom, (int percent) => control.SendCameraDigitalZoom(percent, isSmooth: true));
        subscriptions.Bus(Event_UI2RobotCameraMode, static (int mode) => VirtualCamera.Instance?.Mode = (CameraMode)mode);
        subscriptions.Bus(Event_UI2RobotControlClaw, (float grip, float lift) => control.SendControlClaw(grip, lift));
        subscriptions.Bus(Event_UIVisionDistance, (float distance) => control.SendVisionTrackingDistance(distance));
        subscriptions.Bus(Event_UI2AutoFollow, static (bool open) =>
        {
            if (open) VisionFollow.Open();
            else VisionFollow.Close();
        });
        subscriptions.Bus(Event_UI2RobotCustomSkill, (bool start, Action<bool>? answer) =>
        {
            if (start) control.SendCustomSkill(answer);
            else control.StopCustomSkill(answer);
        });
    }
}
