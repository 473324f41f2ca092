/*
 * Holds the switches for zoom and aim assist and the set of buffs on the own robot. Handlers
 * change this state, report it through EventMachine and call ShowActions, which derives the look
 * of all buttons from it. Gamepad events go through Press to the button on the screen, so both
 * ways of input share one path. ConnectActions does the subscribing and is called once, from
 * OnCreate.
 */
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Battle;

/// <summary>Zoom, aim assist and skills.</summary>
public sealed partial class ViewBattleFPV
{
    /// <summary>The buffs of a dizzy or blinded robot, which starts no program.</summary>
    static readonly int[] badBuffIDs = [1501, 1502];

    [At("ButtonDigitalZoom")] readonly Button mZoom = null!;
    [At("ButtonAutoAimed")] readonly Button mAutoAim = null!;
    [At("ButtonCustomSkill")] readonly Button mCustomSkill = null!;
    [At("CustomSkillPanel")] readonly CustomSkillPanel mSkill = null!;
    [At("ButtonRandomSkill")] readonly RandomSkillButton mRandomSkill = null!;

    /// <summary>The buffs that act on the own robot.</summary>
    readonly HashSet<int> buffStatus = [];
    bool mIsZoom, mIsAutoAimed;

    /// <summary>Told whether the custom skill runs now.</summary>
    public event Action<bool>? CustomSkillChanged;

    /// <summary>
    /// One of the two is enough: buffs 1501 and 1504 together give true, 1504 alone gives false.
    /// </summary>
    bool isInBadBuffEffect => buffStatus.Overlaps(badBuffIDs);

    void ConnectActions()
    {
        mSkill.Asked += static (start, answer) => EventMachine.SendEvent(EventID_UI2RobotCustomSkill, start, answer);
        mSkill.Changed += OpenCustomSkillPanel;
        this.Bus(EventID_RobotBuff, OnRobotBuff);
        this.Bus(EventID_MarkerEnable, OnMarkerEnable);
        this.Bus(Event_RobotIsConnect, OnRobotIsConnect);
        this.Bus(Event_GamePadMouseRightButton, OnGamePadMouseRightButton);
        this.Bus(Event_GamePadC2, OnGamePadC2);
        this.Bus(Event_GamePadFn, OnGamePadFn);
        // This sets only the look, once. The buttons can still be pressed; OnAutoAimed and
        // OnSendCustomSkill ask SimulatorLimits themselves.
        foreach (var button in (Button[])[mAutoAim, mCustomSkill])
            button.Node.Get<States>()!.Set("unavailable", Driven is UnRealController);
    }

    /// <summary>
    /// Call it after any change to the state it reads, since nothing here is updated by itself.
    /// </summary>
    void ShowActions()
    {
        bool isDown = mPlayerState != PlayerStateInBattle.ENormal;
        // While the custom skill runs, its panel takes the place of zoom, random skill and aim
        // assist.
        mZoom.Node.Active = mRandomSkill.Node.Active = Plays && !mSkill.IsCustomSkillRuning;
        mAutoAim.Node.Active = mZoom.Node.Active && mArmed;
        mCustomSkill.Node.Active = Plays;
        mSkill.Node.Active = Plays && mSkill.IsCustomSkillRuning;
        // The button stays visible during a run but can't start a second one.
        mCustomSkill.Interactable = !isDown && !mSkill.IsCustomSkillRuning && !isInBadBuffEffect;
        mAutoAim.Interactable = mRandomSkill.Node.Get<CanvasGroup>()!.Interactable = !isDown;
        mZoom.Node.Get<States>()!.Set("on", mIsZoom);
        mAutoAim.Node.Get<States>()!.Set("on", mIsAutoAimed);
    }

    void OnGamePadMouseRightButton(bool down) => Press(down, mZoom);

    /// <summary>
    /// Held is null when no child matches the last skill's ID, and Press then does nothing.
    /// </summary>
    void OnGamePadC2(bool down) => Press(down, mRandomSkill.Held);

    /// <summary>
    /// The same key starts the custom skill and, while it runs, presses the Close button of its
    /// panel.
    /// </summary>
    void OnGamePadFn(bool down) => Press(down, mSkill.IsCustomSkillRuning ? mSkill.Node.Get<Button>("Close") : mCustomSkill);

    void Press(bool down, Button? button)
    {
        // Only the press counts; acting on the release too would switch zoom or aim assist
        // straight back.
        if (down && !isBattleEnd && button is not null) WinButtonClick.ButtonInvoke(button);
    }

    void OnCameraDigitalZoom()
    {
        mIsZoom = !mIsZoom;
        Scene.PlaySound(mIsZoom ? "zoom_in" : "zoom_out");
        EventMachine.SendEvent(EventID_UI2RobotCameraDigitalZoom, mIsZoom ? CameraZoom.Close : CameraZoom.Whole);
        ShowActions();
    }

    void OnAutoAimed()
    {
        // Asked before the switch flips, or the button would show aim assist as on though no event
        // was sent.
        if (SimulatorLimits.Refuses(Driven)) return;
        mIsAutoAimed = !mIsAutoAimed;
        EventMachine.SendEvent(EventID_UI2RobotAutoAimed, mIsAutoAimed);
        ShowActions();
    }

    /// <summary>The robot looks for markers or for other robots, never for both.</summary>
    void OnMarkerEnable()
    {
        mIsAutoAimed = false;
        ShowActions();
    }

    void OnSkillAActive() => EventMachine.SendEvent(EventID_UI2RobotInfraredRay, 0);

    void OnSkillBActive() => EventMachine.SendEvent(EventID_UI2RobotInfraredRay, 1);

    void OnSendRandomSkill() => EventMachine.SendEvent(EventID_SendRandomSkill);

    void OnSendCustomSkill()
    {
        if (!SimulatorLimits.Refuses(Driven)) mSkill.Start();
    }

    void OnRobotBuff(int buff, bool added, int player)
    {
        Debuger.Log($"ViewBattleFPV----->OnRobotBuff: buffID:{buff},isAdd:{added},playerID:{player}");
        if (player != mCurrPlayerID) return;
        // As a set, it counts a buff that is reported twice once, and a single removal clears it.
        if (added) buffStatus.Add(buff);
        else buffStatus.Remove(buff);
        // Read before OnBuff, which can end the skill: only a change from running to stopped may
        // undo its effects, not every buff that comes while none runs.
        bool ran = mSkill.IsCustomSkillRuning;
        mSkill.OnBuff(buff, added);
        if (ran && !mSkill.IsCustomSkillRuning) UndoCustomSkill();
        ShowActions();
    }

    /// <summary>The program may have changed what the camera looks for and how far it zooms.</summary>
    void UndoCustomSkill()
    {
        // The button follows when OnRobotBuff calls ShowActions afterwards.
        mIsZoom = false;
        EventMachine.SendEvent(EventID_MarkerEnable, true, null);
        EventMachine.SendEvent(EventID_UI2RobotCameraDigitalZoom, CameraZoom.Whole, false);
    }

    void OpenCustomSkillPanel(bool runs)
    {
        Debuger.LogWarning(runs ? "CustomSkillAnimStart" : "CustomSkillAnimStop");
        if (runs) EventMachine.SendEvent(Event_Analytic, "qx_app_battle_function_usage", "battle_custom_skill");
        // Comes before the event, so that listeners find the buttons already switched.
        ShowActions();
        CustomSkillChanged?.Invoke(runs);
    }

    void OnRobotIsConnect(bool connected)
    {
        // Only a lost connection matters here; a new one changes nothing.
        if (!connected) mSkill.Forget();
    }
}
