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
    [At("ButtonDigitalZoom")] readonly Button zoom = null!;
    [At("ButtonCustomSkill")] readonly Button customSkill = null!;
    [At("CustomSkillPanel")] readonly CustomSkillPanel skill = null!;
    [At("PausePanel")] readonly PausePanel pause = null!;
    [At("Claw")] readonly Node claw = null!;
    [At("Notices/Unlinked")] readonly Node unlinked = null!;
    [At("Notices/Safety")] readonly Node safetyNotice = null!;
    readonly RobotLock paused = new(), safety = new(Event_RobotLockGun);
    readonly Sounds sounds = Application.Current.Part<Sounds>();
    bool IsRobotConnect, isSettingOpen;

    /// <summary>Whether the module lets the robot be driven by now.</summary>
    public bool mIsPlay { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        mStateMachine = new(this);
        this.Bus(Event_StatePlay, () => mIsPlay = true);
        this.Bus(Event_BloodEnable, OnBloodEnable);
        this.Bus(Event_RobotIsConnect, (bool connected) => OnRobotIsConnect(connected));
        this.Bus(Event_RobotHPChange, (float health) => SetDead(health == 0));
        this.Bus(Event_RobotClawConnect, (bool connected) => claw.Active = connected);
        this.Bus(Event_RobotBuff, (int id, bool on) => skill.OnBuff(id, on));
        this.Bus(Event_UIView_Open, (ModuleType view) => OnView(view, open: true));
        this.Bus(Event_UIView_Close, (ModuleType view) => OnView(view, open: false));
        this.Bus(Event_UI2AutoFollow, OnAutoFollow);
        this.Bus(Event_GamePadMouseRightButton, (bool down) => Press(down, zoom));
        this.Bus(Event_GamePadFn, OnGamePadFn);
        this.Bus(ChallengerEventID.StartChallengerMode, _ => OnStartChallengerMode());
        this.Bus(ChallengerEventID.EndChallengerMode, _ => SetGlobalState(State.Challenger, false));
        this.Bus(ChallengerEventID.ReadyAnimaEnd, _ => OnReadyAnimaEnd());
        skill.Asked += static (start, answer) => EventMachine.SendEvent(Event_UI2RobotCustomSkill, start, answer);
        skill.Changed += runs => ChangeState(runs ? State.CustomSkill : State.Safe);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Scene.Input.MultiTouch = true;
        StatisticManager.Count(StatisticType.EnterSinglePlayer);
    }

    protected override void OnDestroy()
    {
        paused.Held = safety.Held = dead.Held = sounds.Paused = sounds.KnockedOut = false;
        base.OnDestroy();
    }

    static void Press(bool down, Button button)
    {
        if (down) WinButtonClick.ButtonInvoke(button);
    }

    /// <summary>A skill that still runs can be stopped also when its panel is hidden.</summary>
    void OnGamePadFn(bool down)
    {
        if (!skill.IsCustomSkillRuning) Press(down, customSkill);
        else if (down) skill.OnStopCustomSkill();
    }

    void OpenSetting() => CommonEvents.OpenView(ModuleType.MT_Setting);

    void OpenPause() => SetPaused(true);

    void BackToPlay() => SetPaused(false);

    /// <summary>The keys of the two buttons answer "Stay?".</summary>
    void BackToMenu() => InfoShow.ShowSelectPrompt(Languages.GetTextByKey("single_play_quit_info"), Quit,
        cancelText: Languages.GetTextByKey("single_play_quit_yes"), actionText: Languages.GetTextByKey("single_play_quit_no"));

    void Quit()
    {
        ChangeState(State.Safe);
        EventMachine.SendEvent(Event_UIEnd);
    }

    void SetPaused(bool on)
    {
        if (paused.Held == on) return;
        paused.Held = sounds.Paused = on;
        Show();
        TellPause();
        if (on) pause.Open();
        else pause.Close();
    }

    void OnView(ModuleType view, bool open)
    {
        if (view != ModuleType.MT_Setting) return;
        isSettingOpen = open;
        TellPause();
    }

    void TellPause() => EventMachine.SendEvent(Event_UI2Pause, paused.Held || isSettingOpen);

    void OnOpenManualSafety(bool on)
    {
        safety.Held = safetyNotice.Active = on;
        pause.ShowSafety(on);
        Scene.PlaySound(on ? "safety_on" : "safety_off");
        EventMachine.SendEvent(Event_UI2ManualSafety, on);
    }

    void SetCameraType(int type) => EventMachine.SendEvent(Event_UI2RobotCameraMode, type);

    void OnRobotRevived() => EventMachine.SendEvent(Event_RobotRevied);

    void OnCameraDigitalZoom()
    {
        if (HasRobot()) ChangeState(Current == State.Zoom ? State.Safe : State.Zoom);
    }

    void OnOpenAutoFollowPanel(bool open)
    {
        if (!mIsDead && HasRobot()) ChangeState(open ? State.Follow : State.Safe);
    }

    void OnAutoFollow(bool follow)
    {
        if (!follow) OnOpenAutoFollowPanel(false);
    }

    void OnSendCustomSkill()
    {
        if (HasRobot()) skill.Start();
    }

    void OnRobotIsConnect(bool connected)
    {
        ChangeState(State.Safe);
        IsRobotConnect = connected;
        unlinked.Active = !connected;
    }

    /// <summary>Tells the user when there is none.</summary>
    bool HasRobot()
    {
        if (!IsRobotConnect) Toast.Tell("single_device_not_connect", ToastSheme.Warning);
        return IsRobotConnect;
    }
}
