/*
 * Hosts the settings pages, suspends driving while they are open and shows the number of unread
 * bulletins. OnCreate subscribes, takes over the controls through TakeOver, chooses the device tab
 * and starts following the bulletins. A chosen tab arrives in OnToggleChange, which hides the
 * built pages and has LoadView show or build the wanted one. What TakeOver and FollowBulletins
 * change is undone by actions registered with AtEnd, while OnDestroy writes the settings files.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.News;
using static Wheelhouse.Settings.ESettingViewType;

namespace Wheelhouse.Settings;

/// <summary>The frame of the settings: five pages, each built when its tab is first chosen. Closing it saves what they changed.</summary>
public sealed class ViewSetting : UIView
{
    [At("TopBar/bulletinButton/badageNumberSingle")] readonly Node mBadageNumberSingle = null!;
    [At("TopBar/bulletinButton/badageNumberDouble")] readonly Node mBadageNumberDouble = null!;
    [At("TopBar/bulletinButton/badageNumberMultiple")] readonly Node mBadageNumberMultiple = null!;
    [At("Tabs")] readonly TapToggle mTabs = null!;
    [At("RightBar")] readonly Node mRightBar = null!;
    /// <summary>
    /// Holds the pages built so far. They are hidden rather than destroyed, so a page keeps its
    /// state and subscriptions while another tab is shown.
    /// </summary>
    readonly Dictionary<ESettingViewType, Node> mPages = [];

    protected override void OnCreate()
    {
        this.Bus(CommonEventID.Event_Logic_StateEnter, OnLogicStateChange);
        this.Bus(SettingEventID.ShowTutorialPanel, OnShowTutorialPanels);
        TakeOver();
        mTabs.Index = (int)SettingView_Device;
        FollowBulletins();
    }

    protected override void OnDestroy()
    {
        SettingManager.SaveSettingToXML();
        ConfigurationManager.SaveSinglePlayerSettingToXml();
    }

    /// <summary>Each of these is given back at the end, also when the files can't be written.</summary>
    void TakeOver()
    {
        // Taken once into locals, so that the release reaches the same controller and input device
        // that were taken over, even if the current controller has changed meanwhile.
        var (control, device, controls) = (ControllerFactory.Current, InputDevice.Instance!, new RobotLock());
        bool multiTouchEnabledValue = Scene.Input.MultiTouch;
        Hold(on => controls.Held = on);
        // The function is disabled while the settings are open and enabled when they close, hence
        // the negation.
        Hold(on => control.SendFunctionEnable(ZylQxEnableFunctionType.OffControlFunction, !on));
        // Off while held, then back to the value read above: if multi-touch was off before, it
        // stays off after the release as well.
        Hold(on => Scene.Input.MultiTouch = multiTouchEnabledValue && !on);
        Hold(Toast.HideResidentMessage);
        Hold(on => device.KeepsChoice = on);

        // Applies the change at once and registers its reversal right after it, so that a new
        // takeover needs just one call. The action must work for both true and false.
        void Hold(Action<bool> set)
        {
            set(true);
            AtEnd(() => set(false));
        }
    }

    void OnToggleChange(ESettingViewType type)
    {
        // Hiding comes first, as LoadView only ever activates; otherwise two pages could be
        // visible together.
        foreach (var page in mPages.Values) page.Active = false;
        LoadView(type);
    }

    void LoadView(ESettingViewType type)
    {
        // A page is built under the right bar on its first visit and merely activated on later
        // ones.
        if (mPages.TryGetValue(type, out var page)) page.Active = true;
        else mPages[type] = Scene.Open(TemplateOf(type), mRightBar);
    }

    /// <summary>
    /// The device page is the default, so it also stands in for a value not listed here.
    /// </summary>
    static string TemplateOf(ESettingViewType type) => type switch
    {
        SettingView_Connect => "ConnectionScrollView",
        SettingView_Display => "DisplayScrollView",
        SettingView_Control => "ControlScrollView",
        SettingView_System => "SystemScrollView",
        _ => "DeviceScrollView",
    };

    void OnCloseSetting() => CommonEvents.CloseView(ModuleType.MT_Setting);

    public void OnConnectRobot() => CommonEvents.OpenView(ModuleType.MT_QXConnection);

    void OnMessageCenterButtonClick() => CommonEvents.OpenView(ModuleType.MT_MessageCenter);

    void OnClickBulletinButton() => CommonEvents.OpenView(ModuleType.MT_Bulletin);

    /// <summary>
    /// Entering another logic state closes the settings, which also saves them and gives the
    /// controls back.
    /// </summary>
    void OnLogicStateChange() => OnCloseSetting();

    /// <summary>
    /// Opens the tutorial for the device that a page asked for. A frame without the tutorial node
    /// logs an error, and a number other than 1 to 3 opens nothing.
    /// </summary>
    void OnShowTutorialPanels(int device)
    {
        if (Node.Find("TutorialPanels") is not { } tutorials)
        {
            Debuger.LogError("OnShowTutorialPanels: TutorialPanels is null");
            return;
        }
        string? panel = device switch
        {
            1 => "MoveAndControlTutorial/TutorialViewSingleMoveAndControl",
            2 => "GamePadConnectTutorial/TutorialViewGamePadConnect",
            3 => "MoveAndControlPCTutorial/TutorialViewSingleMoveAndControlPC",
            _ => null,
        };
        if (panel is not null) tutorials[panel].Active = true;
    }

    void FollowBulletins()
    {
        var news = ZylBulletinManager.DefaultManager;
        Languages.mListener += OnLanguageChanged;
        news.OnBulltinUpdated += OnBulletinUpdated;
        // Both publishers outlive this view. Without the removal they would keep it in memory and
        // go on calling it after its nodes are gone.
        AtEnd(() =>
        {
            Languages.mListener -= OnLanguageChanged;
            news.OnBulltinUpdated -= OnBulletinUpdated;
        });
        // Fetches the first count by hand, since the events above tell only of later changes.
        OnLanguageChanged();
    }

    void OnLanguageChanged() =>
        OnBulletinUpdated(Languages.CurrentLanguageType, ZylBulletinManager.DefaultManager.GetBulletins(Languages.CurrentLanguageType));

    void OnBulletinUpdated(ZylLanguageType language, List<ZylBulletin> all)
    {
        // Bulletins can arrive for a language that is not in use; counting them would overwrite
        // the number for the current one.
        if (language == Languages.CurrentLanguageType) OnUpdateBulletinBadageNumber(all.Count(static bulletin => !bulletin.HasRead));
    }

    /// <summary>
    /// Picks the badge by the digits: 7 shows the single one, 42 the double one, 100 the multiple
    /// one, and 0 none. The number is written into the first two whether visible or not; the third
    /// gets no text here.
    /// </summary>
    public void OnUpdateBulletinBadageNumber(int number)
    {
        mBadageNumberSingle.Active = number is > 0 and < 10;
        mBadageNumberDouble.Active = number is >= 10 and < 100;
        mBadageNumberMultiple.Active = number >= 100;
        mBadageNumberSingle.Get<Text>("Text").Value = mBadageNumberDouble.Get<Text>("Text").Value = $"{number}";
    }
}
