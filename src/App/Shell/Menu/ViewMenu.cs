/*
 * Shows the main menu and passes the user's choices on. OnCreate fades the page in, marks the
 * entries used last, subscribes to version and account events and then fills in the user. The
 * version texts come from SystemMenu over the bus. Modules are entered by an event that StateMenu
 * handles, while settings, support and account open as views without a change of state.
 */
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;

namespace Wheelhouse.Shell;

/// <summary>The main menu: ways into the modules and pages, with the robot beside them.</summary>
public sealed class ViewMenu : UIView, ICancel
{
    [At(".")] readonly CanvasGroup group = null!;
    [At("version")] readonly Text version = null!;
    [At("FirmVersion")] readonly Text firmVersion = null!;
    [At("FirmwareUpgradeStateInfo")] readonly Node firmwareState = null!;
    [At("FirmwareUpgradeStateInfo/ImageBg")] readonly Button firmware = null!;
    [At("More/Drama")] readonly Button story = null!;
    [At("More/MediaLibrary")] readonly Button mediaLibrary = null!;
    [At("Top/customButton/Image")] readonly PlayerPicture picture = null!;
    [At("Top/customButton/Text")] readonly Text player = null!;

    /// <summary>Asks whether to end the program: there is nothing to go back to from here but the desktop.</summary>
    public void Cancel() => Prompts.Ask("menu_popup_quit_desc", "common_popup_title_tip", Quit);

    protected override void OnCreate()
    {
        group.Alpha = 0;
        Scene.Tweens.Fade(group, 1, 0.5f);
        // RanLast compares with the module type StateMenu stored when a module was entered, and
        // gives false while none is stored. The firmware button looks at the previous application
        // state instead.
        story.First = ModuleSystems.RanLast(ModuleType.MT_Drama);
        mediaLibrary.First = ModuleSystems.RanLast(ModuleType.MT_MediaLibrary);
        firmware.First = LogicRoot.Instance?.Last == LogicState.State.GS_FirmwareUpgrade;
        this.Bus(MenuEventID.Event_UpdateVersion, OnUpdateVersion);
        this.Bus(MenuEventID.Event_UpdateFirmVersion, OnUpdateFirmVersion);
        this.Bus(AccountEvent.User_Login, OnUser);
        this.Bus(AccountEvent.User_Logout, OnUser);
        this.Bus(AccountEvent.User_UpdateProfile, OnUser);
        // The models are loaded first because OnUser reads the avatar and name from them. The
        // event after it runs OnUser through the subscriptions above, so the page is filled
        // without waiting for the next sign-in or sign-out.
        AccountManager.Instance.LoadModelsFromFile();
        EventMachine.SendEvent(AccountManager.Instance.isLogin ? AccountEvent.User_Login : AccountEvent.User_Logout);
    }

    void OnClickSettingButton() => CommonEvents.OpenView(ModuleType.MT_Setting);
    void OnClickFeedbackButton() => CommonEvents.OpenView(ModuleType.MT_Support);
    void OnClickTutorialButton() => SystemTutorial.OnShowModuleTutorial(StatisticType.EnterMenu);
    void OnClickDrama() => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_Drama);
    void OnClickMediaLibrary() => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_MediaLibrary);

    void OnClickAccountButton()
    {
        if (AccountManager.Instance.isLogin) CommonEvents.OpenView(ModuleType.MT_Account);
    }

    static void Quit()
    {
        Debuger.Log("quit the programe");
        // ChangeState waits while the scene is still saving, and once GS_End is asked for it
        // accepts no other state.
        LogicRoot.Instance!.ChangeState(LogicState.State.GS_End);
    }

    void OnUpdateVersion(string text) => version.Value = text;

    void OnUpdateFirmVersion(string text)
    {
        firmVersion.Value = text;
        // "00.00.00" hides the node; a reported version shows it, and so does "N/A".
        firmwareState.Active = firmVersion.Value != SystemMenu.UnknownVersion;
    }

    /// <summary>Shows the user's name. Who has signed out keeps it until somebody signs in.</summary>
    void OnUser()
    {
        picture.Avatar = AccountManager.Instance.GetCurrentUserAvatarId();
        // A null or empty name fails this pattern and leaves the text as it was, though the
        // picture has already changed.
        if (AccountManager.Instance.LumadexProfileModel.name is { Length: > 0 } name)
        {
            player.Key = null;
            player.Value = name;
        }
    }
}
