using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Usage;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Settings;

/// <summary>Puts the stored settings in force at the start, and keeps those in step that follow the robot or the user's consent.</summary>
public sealed class SystemSetting : ISystem
{
    const string Answered = "PrivicayRequest";

    /// <summary>Stored while the robot's sounds were switched without a robot, which learns it when it links.</summary>
    const string UnsentAudio = "UnsentAudio";

    /// <summary>How long a linked robot may be without its gamepad until that counts as pulled out.</summary>
    const float SecondsOfLoss = 1;

    const string GamePadClock = "RobotsGamePad";

    readonly Subscriptions subscriptions = new(ControllerFactory.Current);
    GamePad gamePad;
    bool isEnableAnalytic;

    /// <summary>Whether the robot's gamepad is there, and what became of it if not.</summary>
    enum GamePad
    {
        /// <summary>Away. It takes over when it comes.</summary>
        Away,
        Attached,

        /// <summary>Lost a moment ago or with the link, while another device was chosen. Back in time, it leaves that choice.</summary>
        LostUnused,
    }

    public void start()
    {
        SettingManager.LoadSettingFormXML();
        ConfigurationManager.LoadConfigurationFormXml();
        Languages.SetCurrentLanguageType(ReadLanguage(Outside.Current.Language ?? UserSettings.Language.Value));
        UserSettings.Controller.Value = ControllerType.CT_MouseKeyboard;   // whatever was used last time: a desktop always has these
        subscriptions.Robot(ZylVyrmekGamePadConnection, OnGamePadConnect);
        subscriptions.Robot(ZylCameraIsTimeSynced, OnCameraIsTimeSynced);
        subscriptions.Value(UserSettings.Audio, OnAudio);
        subscriptions.Bus(CommonEventID.Event_RobotIsConnect, OnRobotConnect);
        subscriptions.Bus(CommonEventID.Event_PrivicayRequest, OnPrivacyRequest);
        ClockMachine.It.CreateClock(2, FollowConsent);   // once usage can be counted
    }

    public void stop() => subscriptions.Dispose();

    /// <summary>A language by its name, its number, or one of two short forms.</summary>
    static ZylLanguageType ReadLanguage(string text) => text switch
    {
        "cn" => ZylLanguageType.zh,
        "jp" => ZylLanguageType.ja,
        _ => Enum.TryParse<ZylLanguageType>(text, ignoreCase: true, out var language) && Enum.IsDefined(language)
            ? language
            : ZylLanguageType.en,
    };

    /// <summary>
    /// The gamepad at the robot goes before all others, and has to be told how fast to turn. The last report is repeated whenever a page
    /// begins to listen, which must not undo the user's choice of another device. Neither must a link that was lost and is back.
    /// </summary>
    void OnGamePadConnect(bool connected)
    {
        Debuger.Log("SystemSetting OnGamePadConnect");
        if (connected == (gamePad == GamePad.Attached)) return;
        var device = UserSettings.Controller;
        if (connected)
        {
            if (gamePad == GamePad.Away) device.Value = ControllerType.CT_GamepPad;
            gamePad = GamePad.Attached;
            foreach (var axis in SensitivityAxis.All) axis.SendToGamePad();
        }
        else if (device.Value == ControllerType.CT_GamepPad)
        {
            gamePad = GamePad.Away;
            device.Value = ControllerType.CT_MouseKeyboard;
        }
        else
        {
            gamePad = GamePad.LostUnused;
            WaitForGamePad(subscriptions.Control.IsConnect);
        }
        EventMachine.SendEvent(CommonEventID.Event_GamePadIsConnect, connected);
    }

    /// <summary>Gives up a gamepad that a linked robot lacks for a moment. Which of two losses is told first is up to the robot.</summary>
    void WaitForGamePad(bool linked)
    {
        ClockMachine.It.DestroyClock(GamePadClock);
        if (linked) ClockMachine.It.CreateClock(GamePadClock, SecondsOfLoss, GiveGamePadUp);
    }

    void GiveGamePadUp()
    {
        if (gamePad == GamePad.LostUnused) gamePad = GamePad.Away;
    }

    static void OnAudio(bool on)
    {
        if (ControllerFactory.Current.IsConnect) ZylPlayerPrefs.DeleteKey(UnsentAudio);
        else ZylPlayerPrefs.SetInt(UnsentAudio, 1);
    }

    void OnRobotConnect(bool connected)
    {
        WaitForGamePad(connected);
        if (!connected || !ZylPlayerPrefs.HasKey(UnsentAudio)) return;
        ZylPlayerPrefs.DeleteKey(UnsentAudio);
        ControllerFactory.Current.SendAudio(UserSettings.Audio.Value);
    }

    /// <summary>The camera has no clock that lasts; its pictures get this machine's time.</summary>
    static void OnCameraIsTimeSynced(bool synced)
    {
        if (synced)
        {
            Debuger.Log("---------->SyncTime: true");
            return;
        }
        var now = Application.Current.Scene.Now;
        Debuger.Log($"---------->SyncTime:{now.Year}-{now.Month}-{now.Day}-{now.Hour}-{now.Minute}-{now.Second}");
        ZylCommandController.Instance.SetValueForKey(ZylCameraDate, new ZylCameraDateParamValue
        {
            year = now.Year,
            month = now.Month,
            day = now.Day,
            hour = now.Hour,
            minute = now.Minute,
            second = now.Second,
        });
    }

    /// <summary>Asks, until it is answered once, whether usage may be counted.</summary>
    static void OnPrivacyRequest()
    {
        if (ZylPlayerPrefs.HasKey(Answered)) return;
        StatisticManager.Count(StatisticType.PrivacyRequest);
        Prompts.Ask("account_window_plan_content", "account_window_plan_title", () => Answer(true),
            yes: "account_window_plan_button", cancel: () => Answer(false));
    }

    static void Answer(bool agrees)
    {
        UserSettings.ProductImprove.Value = agrees;
        SettingManager.SaveSettingToXML();
        ZylPlayerPrefs.SetInt(Answered, agrees ? 1 : 0);
    }

    void FollowConsent()
    {
        subscriptions.Value(UserSettings.ProductImprove, OnEnableAnalytic);
        OnEnableAnalytic(UserSettings.ProductImprove.Value);
    }

    /// <summary>Counts who takes part, at each start and when it is switched on.</summary>
    void OnEnableAnalytic(bool enabled)
    {
        if (enabled && !isEnableAnalytic)
            AnalyticTool.Event("qx_app_join_product_improve", new Dictionary<string, string> { ["type"] = "Yes" });
        isEnableAnalytic = enabled;
    }
}
