/*
 * Handles the input and events of the solo cockpit page. Button and gamepad handlers check whether
 * a request is possible, change the page's state and send an event, on which the game module acts.
 * Reports come back over the same bus and change the state in turn. OnCreate builds the state
 * machine and all subscriptions, and OnDestroy releases the locks and sounds that the page holds.
 * Pause and an open settings view are separate flags that reach the module as one value.
 */
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;
using static Wheelhouse.Play.SPEventID;

namespace Wheelhouse.Play;

/// <summary>The cockpit of someone who plays alone. It never speaks with the robot, but asks <see cref="SystemSinglePlayer"/>.</summary>
public sealed partial class ViewSinglePlayer : CockpitView
{
    [At("ButtonDigitalZoom")] readonly Button mZoom = null!;
    [At("ButtonCustomSkill")] readonly Button mCustomSkill = null!;
    [At("CustomSkillPanel")] readonly CustomSkillPanel mSkill = null!;
    [At("PausePanel")] readonly PausePanel mPause = null!;
    [At("Claw")] readonly Node mClaw = null!;
    [At("SwitchCamera")] readonly Node mSwitchCamera = null!;
    [At("Notices/Unlinked")] readonly Node mUnlinked = null!;
    [At("Notices/Safety")] readonly Node mSafetyNotice = null!;
    readonly RobotLock mPaused = new(), mSafety = new(Event_RobotLockGun);
    readonly Sounds mSounds = Application.Current.Part<Sounds>();
    bool IsRobotConnect, mIsSettingOpen;

    /// <summary>Whether the module lets the robot be driven by now.</summary>
    public bool mIsPlay { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Needed before the subscriptions, since most handlers read the current state.
        mStateMachine = new(this);
        this.Bus(Event_StatePlay, () => mIsPlay = true);
        this.Bus(Event_BloodEnable, OnBloodEnable);
        this.RobotLink(OnRobotIsConnect);
        // The comparison with exactly 0 works because the health is cut to a whole number before
        // it is sent.
        this.Bus(Event_RobotHPChange, (float health) => SetDead(health == 0));
        this.Bus(Event_RobotClawConnect, (bool connected) => mClaw.Active = connected);
        this.Bus(Event_RobotBuff, (int id, bool on) => mSkill.OnBuff(id, on));
        this.Bus(Event_UIView_Open, (ModuleType view) => OnView(view, open: true));
        this.Bus(Event_UIView_Close, (ModuleType view) => OnView(view, open: false));
        this.Bus(Event_UI2AutoFollow, OnAutoFollow);
        this.Bus(Event_GamePadMouseRightButton, (bool down) => Press(down, mZoom));
        this.Bus(Event_GamePadFn, OnGamePadFn);
        this.Bus(ChallengerEventID.StartChallengerMode, OnStartChallengerMode);
        this.Bus(ChallengerEventID.EndChallengerMode, () => SetGlobalState(State.Challenger, false));
        this.Bus(ChallengerEventID.ReadyAnimaEnd, OnReadyAnimaEnd);
        ShowSimulator(ControllerFactory.IsSimulated);
        mSkill.Asked += static (start, answer) => EventMachine.SendEvent(Event_UI2RobotCustomSkill, start, answer);
        // The panel reports when a skill starts or ends, and the page's state follows it; pressing
        // the button does not change the state by itself.
        mSkill.Changed += runs => ChangeState(runs ? State.CustomSkill : State.Safe);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Scene.Input.MultiTouch = true;
        StatisticManager.Count(StatisticType.EnterSinglePlayer);
    }

    protected override void OnDestroy()
    {
        // The sounds belong to the application and outlive the page, so they would stay paused or
        // muffled if it closed in such a state.
        mPaused.Held = mSafety.Held = mDead.Held = mSounds.Paused = mSounds.KnockedOut = false;
        base.OnDestroy();
    }

    /// <summary>What a simulated robot can't do looks so; a press tells why.</summary>
    void ShowSimulator(bool on)
    {
        mSwitchCamera.Active = on;
        // Marks the buttons but leaves them pressable, so that a press can reach the check that
        // refuses it.
        foreach (var button in (Button[])[mAutoFollow, mCustomSkill]) button.Node.Get<States>()!.Set("unavailable", on);
    }

    static void Press(bool down, Button button)
    {
        if (down) WinButtonClick.ButtonInvoke(button);
    }

    /// <summary>A skill that still runs can be stopped also when its panel is hidden.</summary>
    void OnGamePadFn(bool down)
    {
        // Starting goes through the button and its checks. Stopping calls the panel directly,
        // because Show makes the button unusable while the skill state lasts.
        if (!mSkill.IsCustomSkillRuning) Press(down, mCustomSkill);
        else if (down) mSkill.OnStopCustomSkill();
    }

    void OpenSetting() => CommonEvents.OpenView(ModuleType.MT_Setting);

    void OpenPause() => SetPaused(true);

    void BackToPlay() => SetPaused(false);

    /// <summary>The texts' names mislead: the one that ends in "yes" is what the button that stays says.</summary>
    void BackToMenu() => Prompts.Ask("single_play_quit_info", "common_popup_title_tip", Quit,
        yes: "single_play_quit_no", no: "single_play_quit_yes", until: () => Destroyed);

    void Quit()
    {
        // Comes first, so that leaving the zoom can still send its request while the module
        // listens. After Event_UIEnd the module leaves its play state and drops its subscriptions.
        ChangeState(State.Safe);
        EventMachine.SendEvent(Event_UIEnd);
    }

    void SetPaused(bool on)
    {
        // Without this test a repeated request would play the drawer's animation and sound again.
        if (mPaused.Held == on) return;
        mPaused.Held = mSounds.Paused = on;
        Show();
        TellPause();
        if (on) mPause.Open();
        else mPause.Close();
    }

    void OnView(ModuleType view, bool open)
    {
        // Other views opening or closing have no influence on driving.
        if (view != ModuleType.MT_Setting) return;
        mIsSettingOpen = open;
        TellPause();
    }

    /// <summary>
    /// Either reason is enough to hold the robot. If the settings close while the drawer is still
    /// open, true is sent again and the robot stays put.
    /// </summary>
    void TellPause() => EventMachine.SendEvent(Event_UI2Pause, mPaused.Held || mIsSettingOpen);

    void OnOpenManualSafety(bool on)
    {
        // Set before Show, which reads it for the safety notice.
        mSafety.Held = on;
        Show();
        mPause.ShowSafety(on);
        Scene.PlaySound(on ? "safety_on" : "safety_off");
        EventMachine.SendEvent(Event_UI2ManualSafety, on);
    }

    void SetCameraType(int type) => EventMachine.SendEvent(Event_UI2RobotCameraMode, type);

    void OnRobotRevived() => EventMachine.SendEvent(Event_RobotRevied);

    void OnCameraDigitalZoom()
    {
        // Works as a switch: from Zoom back to Safe, from another state to Zoom.
        if (HasRobot()) ChangeState(Current == State.Zoom ? State.Safe : State.Zoom);
    }

    void OnOpenAutoFollowPanel(bool open)
    {
        // The order of the tests matters, as the later ones can tell the user something: a dead
        // robot is refused silently, before any message.
        if (!mIsDead && HasRobot() && !SimulatorLimits.Refuses(Driven)) ChangeState(open ? State.Follow : State.Safe);
    }

    void OnAutoFollow(bool follow)
    {
        // Reacts to the end of following, which may be asked for elsewhere on the bus; true is
        // ignored here.
        if (!follow) OnOpenAutoFollowPanel(false);
    }

    void OnSendCustomSkill()
    {
        // Changes no state itself; that happens when the panel raises Changed.
        if (HasRobot() && !SimulatorLimits.Refuses(Driven)) mSkill.Start();
    }

    void OnRobotIsConnect(bool connected)
    {
        // Runs when a link comes as well as when it goes, so no zoom, following or skill carries
        // over from one link to the next.
        ChangeState(State.Safe);
        IsRobotConnect = connected;
        mUnlinked.Active = !connected;
    }

    /// <summary>Whether there is a robot. Tells the user when there is none.</summary>
    bool HasRobot()
    {
        if (!IsRobotConnect) Toast.Tell("single_device_not_connect", ToastSheme.Warning);
        return IsRobotConnect;
    }
}
