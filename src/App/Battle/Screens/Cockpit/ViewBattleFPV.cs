using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Battle;

/// <summary>The cockpit of a match, the same in all modes. It begins as a bare picture; the mode's screen shows the controls.</summary>
public sealed partial class ViewBattleFPV : CockpitView
{
    [At("JoystickPanel")] readonly Node mSticks = null!;
    [At("FirePanel")] readonly Node mFire = null!;
    [At("ReticlePanel")] readonly Node mReticle = null!;
    [At("OverheatPanel")] readonly Node mHeat = null!;
    [At("GimbalInfo")] readonly Node mGimbal = null!;
    [At("MediaPanel")] readonly CanvasGroup mMedia = null!;
    [At("PublicScreenPanel")] readonly States mNotices = null!;

    /// <summary>The views that lie over the match.</summary>
    readonly HashSet<ModuleType> mCovers = [];
    int mCurrPlayerID = -1;
    bool mStarted, mArmed, isBattleEnd, mLiesStill;
    PlayerStateInBattle mPlayerState;

    /// <summary>Where the notices of the match go.</summary>
    public States Notices => mNotices;

    /// <summary>Whether the robot lies still. While it does, sticks and fire buttons are away.</summary>
    public bool LiesStill
    {
        set
        {
            mLiesStill = value;
            Show();
        }
    }

    bool Plays => mStarted && !isBattleEnd;
    int mPopWindowCount => mCovers.Count;

    /// <param name="withGun">False leaves out all that has to do with firing.</param>
    public void ShowControls(bool withGun)
    {
        mStarted = true;
        mArmed = withGun;
        mSticks.Get<States>("KeyHints").Set("unarmed", !withGun);
        Show();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Node.GetInParents<ViewBattle>()!.StatusIsOverPicture = true;
        this.Bus(Event_UIView_Open, OnViewOpen);
        this.Bus(Event_UIView_Close, OnViewClose);
        this.Bus(EventID_BattleEnd, OnBattleEnd);
        this.Bus(BattleArenaEventID.EventID_ShowFinalRankUI, OnShowFinalRank);
        this.Bus(BattleRaceEventID.EventID_ShowFinalRankUI, OnShowFinalRank);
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

    /// <summary>The controls go, and the robot stays locked.</summary>
    void OnBattleEnd()
    {
        isBattleEnd = true;
        Show();
        TellPause();
    }

    /// <summary>A player with a final rank is done; in a race, before the others are.</summary>
    void OnShowFinalRank() => OnBattleEnd();

    void OnViewOpen(ModuleType view) => ShowCursor(view, open: true);

    void OnViewClose(ModuleType view) => ShowCursor(view, open: false);

    void ShowCursor(ModuleType view, bool open)
    {
        if (view is ModuleType.MT_Toast or ModuleType.MT_Loading or ModuleType.MT_Waitting or ModuleType.MT_GamePadStatus) return;
        Debuger.Log($"ShowCursor{open}");
        if (open) mCovers.Add(view);
        else mCovers.Remove(view);
        if (open || mPopWindowCount == 0) TellPause();
    }

    void TellPause() => EventMachine.SendEvent(EventID_UI2Pause, mPopWindowCount > 0 || isBattleEnd);

    /// <summary>A robot that is down has stopped looking for others.</summary>
    void OnDead()
    {
        mIsAutoAimed = false;
        mPlayerState = PlayerStateInBattle.EDead;
        Show();
    }

    void OnRobotRevive()
    {
        mPlayerState = PlayerStateInBattle.ENormal;
        Show();
    }

    void Show()
    {
        mSticks.Active = Plays && !mLiesStill;
        mFire.Active = Plays && mArmed && !mLiesStill;
        mReticle.Active = mHeat.Active = Plays && mArmed;
        mGimbal.Active = Node.GetInParents<ViewBattle>()!.Status.Node.Active = mStarted;
        mMedia.Alpha = Plays ? 1 : 0;
        mMedia.Interactable = mMedia.BlocksPointers = Plays;
        ShowActions();
    }
}
