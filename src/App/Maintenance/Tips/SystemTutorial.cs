/*
 * Watches the bus for the moments when a tip is due and opens the tutorial view for it. The
 * statistic counters are the memory: zero means unseen, and showing a tip raises its counter. The
 * triggers are registered only if some tip is still unseen, and they keep the flags for open
 * views, connection, custom skill and challenge that decide whether a tip is due. A reset request
 * clears the counters and registers the triggers anew.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using static Wheelhouse.Frame.CommonEventID;
using static Wheelhouse.Frame.StatisticType;

namespace Wheelhouse.Maintenance;

/// <summary>Shows each of the eight tips once, when the user first meets what it explains.</summary>
public sealed class SystemTutorial : ISystem
{
    /// <summary>
    /// This list decides whether start watches at all, and what is skipped or reset, so a new tip
    /// belongs here too.
    /// </summary>
    static readonly StatisticType[] tips =
    [
        SingleMoveAndControl, SingleShootInfrared, SingleShootWaterGun, SingleTracking, SingleCustomSkill, GamePadConnect, EnterBattle,
        EnterMenu,
    ];

    /// <summary>The guides that other pages show, and that come back with the tips.</summary>
    static readonly StatisticType[] guides = [SingleChallengeShootGuide, SingleChallengeRaceGuide, BattleRaceGuide, BattleArenaGuide];

    /// <summary>
    /// Two sets, because the reset request must still be heard when the triggers are dropped or
    /// were never registered.
    /// </summary>
    readonly Subscriptions requests = new(ControllerFactory.Current), triggers = new(ControllerFactory.Current);
    bool isSinglePlayerViewOpen, isSettingViewOpen, isRobotConnect, isSingleCustomSkillRunning;

    /// <summary>A tip would hold the robot while the challenge's clock runs on, so it waits for its next occasion.</summary>
    bool isInChallenge;

    /// <summary>Has the wizard count as begun and all tips as seen, for tools and tests.</summary>
    public static void SkipFirstRun()
    {
        // Once the wizard has begun this does nothing, so tips that were reset later stay unseen.
        if (IsNew(GuidanceStep)) StatisticManager.Set([GuidanceStep, .. tips], 1);
    }

    /// <summary>Shows a tip, also one that was seen before.</summary>
    public static void OnShowModuleTutorial(StatisticType tip)
    {
        StatisticManager.Count(tip);
        if (UIViewRoot.ViewIsExist(ModuleType.MT_Tutorial)) Debuger.Log("ViewTutorial is open already");
        else CommonEvents.OpenView(ModuleType.MT_Tutorial);
        // ViewTutorial subscribes to this event in its OnCreate, so it has to be sent after the
        // view is opened.
        EventMachine.SendEvent(TutorialEventID.TutorialViewOpen, tip);
    }

    public void start()
    {
        requests.Bus(Event_ResetTutorial, OnResetTutorial);
        if (Array.Exists(tips, IsNew)) RegisterEvents();
    }

    public void stop()
    {
        requests.Dispose();
        triggers.Dispose();
    }

    static bool IsNew(StatisticType counter) => StatisticManager.GetStatisticValue(counter) == 0;

    static void ShowOnce(StatisticType tip, bool isDue = true)
    {
        // A tip that isn't due isn't counted either, and so stays new for its next occasion.
        if (isDue && IsNew(tip)) OnShowModuleTutorial(tip);
    }

    static void ResetTool() => StatisticManager.Set([.. tips, .. guides], 0);

    void OnResetTutorial()
    {
        ResetTool();
        // Without this, triggers still registered from start would be doubled and each event
        // handled twice.
        UnRegisterEvents();
        RegisterEvents();
    }

    void RegisterEvents()
    {
        // The tips may be reset from the cockpit's settings, while nothing was being watched
        isSinglePlayerViewOpen = UIViewRoot.ViewIsExist(ModuleType.MT_SinglePlayer);
        isSettingViewOpen = UIViewRoot.ViewIsExist(ModuleType.MT_Setting);
        isRobotConnect = ControllerFactory.Current.IsConnect;
        triggers.Bus(Event_UIView_Open, (ModuleType view) => OnView(view, open: true));
        triggers.Bus(Event_UIView_Close, (ModuleType view) => OnView(view, open: false));
        triggers.Bus(Event_RobotIsConnect, OnRobotIsConnect);
        triggers.Bus(Event_RobotFire, OnRobotFire);
        triggers.Bus(SPEventID.Event_UI2RobotCustomSkill, (bool starts) => ShowOnce(SingleCustomSkill, starts && !isInChallenge));
        triggers.Bus(SPEventID.Event_UI2AutoFollow, (bool opens) => ShowOnce(SingleTracking, opens));
        triggers.Bus(SPEventID.Event_RobotBuff, OnRobotBuff);
        triggers.Bus(GamePadEventID.Event_UIOpenStatusType,
            (GamePadStatusType status) => ShowOnce(GamePadConnect, status == GamePadStatusType.GamePadConnected && !isInChallenge));
        triggers.Bus(ChallengerEventID.StartChallengerMode, () => isInChallenge = true);
        triggers.Bus(ChallengerEventID.EndChallengerMode, () => isInChallenge = false);
    }

    void UnRegisterEvents() => triggers.Dispose();

    void OnView(ModuleType view, bool open)
    {
        switch (view)
        {
            case ModuleType.MT_Menu: ShowOnce(EnterMenu, open); break;
            case ModuleType.MT_Battle: ShowOnce(EnterBattle, open); break;
            case ModuleType.MT_Setting: isSettingViewOpen = open; break;
            case ModuleType.MT_SinglePlayer:
                isSinglePlayerViewOpen = open;
                // Covers a cockpit opened with the robot already connected; OnRobotIsConnect
                // covers the robot that comes later.
                ShowOnce(SingleMoveAndControl, open && isRobotConnect);
                break;
        }
    }

    void OnRobotIsConnect(bool connected)
    {
        // Must run before the flag is updated, since only the change from unconnected to connected
        // counts; a repeated report shows nothing.
        ShowOnce(SingleMoveAndControl, connected && !isRobotConnect && isSinglePlayerViewOpen && !isSettingViewOpen);
        isRobotConnect = connected;
    }

    void OnRobotFire()
    {
        // Shots count only in the open cockpit, with no settings over it, no custom skill running
        // and no challenge.
        if (!isSinglePlayerViewOpen || isSettingViewOpen || isSingleCustomSkillRunning || isInChallenge) return;
        ShowOnce(GameRules.Alone.Gun.Value == ZylGunType.Infrared ? SingleShootInfrared : SingleShootWaterGun);
    }

    void OnRobotBuff(int buff, bool active)
    {
        // Other buffs also arrive here and must not touch the flag.
        if (buff == GameRules.Alone.CustomSkill.BuffID) isSingleCustomSkillRunning = active;
    }
}
