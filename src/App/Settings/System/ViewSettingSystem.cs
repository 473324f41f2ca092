/*
 * Fills the system page and passes the user's choices on to the robot or the stored settings.
 * OnCreate shows what is known locally, subscribes to the robot, lets FollowPower and FollowCare
 * add their subscriptions, and finally handles the present state of the link. Each time a robot
 * links, its voice language and volume are read anew; when it goes, waiting ends and the free
 * space is emptied.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Settings;

/// <summary>The page on languages, privacy, and the robot's voice, power and care.</summary>
public sealed partial class ViewSettingSystem : SettingPage
{
    /// <summary>
    /// The voices offered to the user: every defined language except zhHant.
    /// </summary>
    static readonly ZylLanguageType[] voices = [.. Enum.GetValues<ZylLanguageType>().Except([ZylLanguageType.zhHant])];

    [At(Rows + "AppVersionNode/Text")] readonly Text mVersion = null!;
    [At(Rows + "Languages/LanguageNode/CurrentLan")] readonly Text mLanguageLabel = null!;
    [At(Rows + "Languages/DeviceLanguageNode/CurrentLan")] readonly Text mVoiceLabel = null!;
    [At(Rows + "DeviceAudioNode/Slider")] readonly SettingBinding mVolume = null!;
    [At(Rows + "Privacy/GPSNode/SwitchButton")] readonly SettingBinding mGps = null!;
    [At(Rows + "Privacy/ProductImproveNode/SwitchButton")] readonly SettingBinding mProductImprove = null!;
    /// <summary>
    /// Preselected in the voice choice; English until the robot names another or the user picks
    /// one.
    /// </summary>
    ZylLanguageType CurrentSystemSpeakerLanguageID = ZylLanguageType.en;

    protected override void OnCreate()
    {
        mVersion.Value = $"Wheelhouse {Application.Version}";
        ShowLanguage();
        mGps.Refresh();
        // The parent is the whole GPS row, which disappears where the platform offers no location.
        mGps.Node.Parent!.Active = Outside.Current.Location is not null;
        this.Robot(ZylVyrmekSystemConnection, OnVyrmekConnection);
        this.Robot(ZylVyrmekSystemSpeakerLanguage, ShowVoice);   // it may follow the language of this program
        FollowPower();
        FollowCare();
        // Handles a link that already stood before the page opened. Coming after FollowCare, it
        // also empties the free space when there is no robot.
        OnVyrmekConnection(mControl.IsConnect);
    }

    /// <summary>
    /// The spinner does not belong to the page's nodes, so it would stay up after the page if it
    /// were not closed here.
    /// </summary>
    protected override void OnDestroy() => StopWaiting();

    void OnVyrmekConnection(bool connected)
    {
        if (connected)
        {
            // Read on each link, because another robot may have come with its own voice and
            // volume.
            Pull<ZylResult>(ZylVyrmekSystemSpeakerLanguage, OnSpeakerLanguageRead);
            Pull<ZylResult>(ZylVyrmekSystemSpeakerVolumn, result => mVolume.Show(result.Value!.IntValue));
            return;
        }
        // A robot that is gone won't say that it has finished
        StopWaiting();
        mFreeSpace.Value = "";
    }

    void OnChangeLanguage() => LanguageChoice.Ask(ShowLanguage);

    /// <summary>
    /// Runs at creation and again after a choice, so the usage figures get the language both times.
    /// </summary>
    void ShowLanguage()
    {
        mLanguageLabel.Key = LanguageChoice.NameKey(Languages.CurrentLanguageType);
        SettingUsage.Value("system_language", (int)Languages.CurrentLanguageType);
    }

    void OnSpeakerLanguageRead(ZylResult result)
    {
        // Must come before the count, which reads the field that ShowVoice sets.
        ShowVoice(result.Value!.IntValue);
        SettingUsage.Value("system_voice_language", (int)CurrentSystemSpeakerLanguageID);
    }

    void ShowVoice(long code)
    {
        var language = Languages.RobotLanguageType2AppLanguageType((ZylLanguageType)code);
        // A code that maps to no known language leaves the label and the remembered voice as they
        // were.
        if (!Enum.IsDefined(language)) return;
        CurrentSystemSpeakerLanguageID = language;
        mVoiceLabel.Key = LanguageChoice.NameKey(language);
    }

    void OnSpeakerLanguageType() =>
        LanguageChoice.Choose(voices, CurrentSystemSpeakerLanguageID, "setting_system_voice_popup_title", language =>
        {
            // Field and label change at once, without waiting for the robot. A later report passes
            // through ShowVoice and overrides both.
            CurrentSystemSpeakerLanguageID = language;
            mControl.SendDeviceSpeakerLanguage(language);
            mVoiceLabel.Key = LanguageChoice.NameKey(language);
        }, until: RobotPrompts.IsLost);

    /// <summary>
    /// The cast drops the fraction: 49.9 is sent as 49.
    /// </summary>
    void OnSpeakerVolume(float value) => mControl.SendDeviceSpeakerVolumn((long)value);

    void OnProductImprove(bool on)
    {
        mProductImprove.Store(on);
        // Consent is written to the file immediately instead of waiting for the settings to close.
        SettingManager.SaveSettingToXML();
    }

    void OnResetTutorial()
    {
        EventMachine.SendEvent(CommonEventID.Event_ResetTutorial);
        Toast.Tell("setting_system_reset_tutorial_sucess", ToastSheme.Sucess);
        StatisticManager.Set([StatisticType.ResetNoviceGuide, StatisticType.ResetNoviceProgram], 1);
    }

    void OnPrivacyTerms()
    {
        // Without an address for the policy, the panel inside the settings frame is shown instead.
        if (ZylServerURLManager.GetPage(ZylServerURL.UserCenterPrivacyPolicy) is { } page) Links.Open(page);
        else Frame["PolicyPanel"].Active = true;
    }
}
