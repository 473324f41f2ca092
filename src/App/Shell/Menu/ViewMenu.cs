using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;

namespace Wheelhouse.Shell;

/// <summary>The main menu: ways into the modules and pages, with the robot beside them.</summary>
public sealed class ViewMenu : UIView, ICancel
{
    /// <summary>What the small buttons open: a page over the menu, or a module in its place.</summary>
    static readonly (string Button, ModuleType Opens)[] ways =
    [
        ("Top/Icons/Support", ModuleType.MT_Support), ("Top/Icons/Setting", ModuleType.MT_Setting),
        ("Top/customButton", ModuleType.MT_Account),
        ("More/Drama", ModuleType.MT_Drama), ("More/MediaLibrary", ModuleType.MT_MediaLibrary), ("More/Tutorial", ModuleType.MT_Tutorial),
    ];

    [At(".")] readonly CanvasGroup group = null!;
    [At("version")] readonly Text version = null!;
    [At("FirmVersion")] readonly Text firmVersion = null!;
    [At("FirmwareUpgradeStateInfo")] readonly Node firmwareState = null!;
    [At("Top/customButton/Image")] readonly PlayerPicture picture = null!;
    [At("Top/customButton/Text")] readonly Text player = null!;

    /// <summary>There is nothing to go back to from here but the desktop.</summary>
    public void Cancel() => InfoShow.ShowSelectPrompt(Languages.GetTextByKey("menu_popup_quit_desc"), Quit);

    protected override void OnCreate()
    {
        group.Alpha = 0;
        Scene.Tweens.Fade(group, 1, 0.5f);
        foreach (var (path, opens) in ways)
        {
            var button = Node.Get<Button>(path);
            button.Interactable = ModuleSystems.Find(opens) is not null || UIViewRoot.HasTemplate(opens);
            button.Click += () => Open(opens);
        }

        this.Bus(MenuEventID.Event_UpdateVersion, OnUpdateVersion);
        this.Bus(MenuEventID.Event_UpdateFirmVersion, OnUpdateFirmVersion);
        this.Bus(AccountEvent.User_Login, OnUser);
        this.Bus(AccountEvent.User_Logout, OnUser);
        this.Bus(AccountEvent.User_UpdateProfile, OnUser);
        AccountManager.Instance.LoadModelsFromFile();
        EventMachine.SendEvent(AccountManager.Instance.isLogin ? AccountEvent.User_Login : AccountEvent.User_Logout);
    }

    static void Open(ModuleType page)
    {
        if (page == ModuleType.MT_Account && !AccountManager.Instance.isLogin) return;
        if (page == ModuleType.MT_Tutorial) SystemTutorial.OnShowModuleTutorial(StatisticType.EnterMenu);
        else if (ModuleSystems.Find(page) is not null) EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, page);
        else CommonEvents.OpenView(page);
    }

    void Quit()
    {
        Debuger.Log("quit the programe");
        Scene.Platform.Window?.Close();
    }

    void OnUpdateVersion(string text) => version.Value = text;

    void OnUpdateFirmVersion(string text)
    {
        firmVersion.Value = text;
        firmwareState.Active = firmVersion.Value != SystemMenu.UnknownVersion;
    }

    /// <summary>Who has signed out keeps the name until somebody signs in.</summary>
    void OnUser()
    {
        picture.Avatar = AccountManager.Instance.GetCurrentUserAvatarId();
        if (AccountManager.Instance.LumadexProfileModel.name is { Length: > 0 } name) (player.Key, player.Value) = (null, name);
    }
}
