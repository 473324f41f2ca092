using Engine;

namespace Wheelhouse.Frame;

// What start-up and states ask of parts that aren't built yet. Whoever builds one takes its lines out of here.

static class DevicePaltform
{
    public static void SetAPPQuality(int level) { }
}

/// <summary>Everyone is signed in as a local user, and forgotten when the program ends.</summary>
sealed class AccountManager : Singleton<AccountManager>
{
    public bool isLogin { get; set; }
    public void InitAccount() { }
    public void CheckIsTokenInvalid() { }
}

sealed class SystemLoginAndRegister : ISystem
{
    public void start()
    {
        AccountManager.Instance.isLogin = true;
        EventMachine.SendEvent(CommonEventID.Event_Logic_LoginSucess);
    }
}

/// <summary>Leads past the setup, which so counts as never begun.</summary>
sealed class SystemGuidance : ISystem
{
    public void start() => EventMachine.Register(CommonEventID.Event_Logic_EnterGuidance, OnEnterGuidance);

    void OnEnterGuidance(object?[] args) => EventMachine.SendEvent(CommonEventID.Event_Logic_Guidance, false);
}

/// <summary>Loads what is stored; of its settings, only the input in use begins anew each time.</summary>
sealed class SystemSetting : ISystem
{
    public void start()
    {
        SettingManager.LoadSettingFormXML();
        ConfigurationManager.LoadConfigurationFormXml();
        Languages.SetCurrentLanguageType((Outside.Current.Language ?? SettingManager.GetValue<string>("System", "Language")) switch
        {
            "cn" => ZylLanguageType.zh,
            "jp" => ZylLanguageType.ja,
            var name => Enum.TryParse<ZylLanguageType>(name, ignoreCase: true, out var language) && Enum.IsDefined(language) ? language : ZylLanguageType.en,
        });
        SettingManager.SetValue(0, "Control", "Controller");
    }
}

/// <summary>An empty page with a way back.</summary>
sealed class SystemSinglePlayer : ISystem
{
    public void start() => CommonEvents.OpenView(ModuleType.MT_SinglePlayer);
    public void stop() => CommonEvents.CloseView(ModuleType.MT_SinglePlayer);
}

sealed class ViewSinglePlayer : UIView
{
    void Back() => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
}

sealed class SystemMenu : ISystem;
sealed class SystemQXConnection : ISystem;
sealed class SystemMessageCenter : ISystem;
sealed class SystemQuestionnaire : ISystem;
sealed class SystemCountryCode : ISystem;
sealed class SystemUploadDsp : ISystem;
sealed class SystemMotorAddress : ISystem;
sealed class SystemFirmwareUpgrade : ISystem;
sealed class SystemGamePadStatus : ISystem;
sealed class SystemTutorial : ISystem;
sealed class SystemVersionComparison : ISystem;

sealed class ZylBulletinManager : Component;
sealed class ZylCountryCodeManager : Component;
sealed class ZylSubscribeController : Component;
sealed class ZylDspReceiveController : Component;
sealed class LumadexManager : Component;
sealed class AnalyticManager : Component;
sealed class CrashReportTool : Component;
