using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Battle;

/// <summary>The cockpit of a match, the same in all modes. It begins as a bare picture; the mode's screen shows the controls.</summary>
public sealed partial class ViewBattleFPV : CockpitView
{
    [At("JoystickPanel")] readonly Node sticks = null!;
    [At("FirePanel")] readonly Node fire = null!;
    [At("ReticlePanel")] readonly Node reticle = null!;
    [At("OverheatPanel")] readonly Node heat = null!;
    [At("GimbalInfo")] readonly Node gimbal = null!;
    [At("MediaPanel")] readonly CanvasGroup media = null!;
    [At("PublicScreenPanel/PublicScreen")] readonly PublicScreen notices = null!;

    /// <summary>The views that lie over the match.</summary>
    readonly HashSet<ModuleType> covers = [];
    int mCurrPlayerID = -1;
    bool started, armed, isBattleEnd, isDown, liesStill;

    public PublicScreen Notices => notices;

    /// <summary>While set, sticks and fire buttons are away.</summary>
    public bool LiesStill
    {
        set
        {
            liesStill = value;
            Show();
        }
    }

    bool Plays => started && !isBattleEnd;

    /// <param name="withGun">False leaves out all that has to do with firing.</param>
    public void ShowControls(bool withGun)
    {
        (started, armed) = (true, withGun);
        sticks.Get<States>("KeyHints").Set("unarmed", !withGun);
        Show();
    }

    /// <summary>The match is over for this player: the controls go, and the robot stays locked.</summary>
    public void End()
    {
        isBattleEnd = true;
        Show();
        TellPause();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Node.GetInParents<ViewBattle>()!.StatusIsOverPicture = true;
        this.Bus(Event_UIView_Open, (ModuleType view) => OnView(view, open: true));
        this.Bus(Event_UIView_Close, (ModuleType view) => OnView(view, open: false));
        this.Bus(EventID_BattleEnd, End);
        this.Bus(BattleArenaEventID.EventID_RobotDead, OnDead);
        this.Bus(BattleTeamEventID.EventID_RobotDead, OnDead);
        this.Bus(BattleArenaEventID.EventID_RobotRevive, OnRobotRevive);
        this.Bus(BattleTeamEventID.EventID_RobotRevive, OnRobotRevive);
        ConnectActions();
    }

    /// <summary>The instruments are hidden only now, so that they have been created and follow the robot from the beginning.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        mCurrPlayerID = BattleData.LocalID;
        Show();
    }

    void OnView(ModuleType view, bool open)
    {
        if (view is ModuleType.MT_Toast or ModuleType.MT_Loading or ModuleType.MT_Waitting or ModuleType.MT_GamePadStatus) return;
        Debuger.Log($"ShowCursor{open}");
        if (open) covers.Add(view);
        else covers.Remove(view);
        if (open || covers.Count == 0) TellPause();
    }

    void TellPause() => EventMachine.SendEvent(EventID_UI2Pause, covers.Count > 0 || isBattleEnd);

    /// <summary>A robot that is down has stopped looking for others.</summary>
    void OnDead()
    {
        (mIsAutoAimed, isDown) = (false, true);
        Show();
    }

    void OnRobotRevive()
    {
        isDown = false;
        Show();
    }

    void Show()
    {
        sticks.Active = Plays && !liesStill;
        fire.Active = Plays && armed && !liesStill;
        reticle.Active = heat.Active = Plays && armed;
        gimbal.Active = Node.GetInParents<ViewBattle>()!.Status.Node.Active = started;
        media.Alpha = Plays ? 1 : 0;
        media.Interactable = media.BlocksPointers = Plays;
        ShowActions();
    }
}
