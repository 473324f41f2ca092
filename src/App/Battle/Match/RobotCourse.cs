using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Battle;

/// <summary>
/// Takes the own player's robot through a match: gives it rules and markers when the referee says so, and lets it move only during play.
/// </summary>
sealed class RobotCourse
{
    readonly BattlePlayer mPlayer;
    readonly DriveScope mDriving;
    readonly RobotHealth mHealth;
    readonly CockpitOrders mOrders;
    bool mIsConnect = true, mPlaying, mCovered, mEnded, mStarted, mHasRulesOfPlay;

    /// <summary>The rules that came from the referee.</summary>
    string? mHostRules;

    /// <summary>The last step of the match that the referee has announced.</summary>
    BattleJudge.state mStep;

    public RobotCourse(BattlePlayer player)
    {
        mPlayer = player;
        mDriving = player.Own(new DriveScope(player.mController, locked: true));
        mHealth = new(player);
        mOrders = new(player);
    }

    /// <summary>Whether the robot was told that the match begins. Until then it can't know that a game runs.</summary>
    public bool HasBegun { get; private set; }

    /// <summary>The rules that the robot plays by.</summary>
    public string TableOfPlay => MatchRules.With(mHostRules ?? GameRules.Match.Table, mPlayer.RulesOfPlay);

    IControl mController => mPlayer.mController;

    public void Begin()
    {
        // These are heard also while the robot is away, so that it finds the right rules and locks when it comes
        mPlayer.Bus(EventID_RobotSyncConfiguration, (string table) => mHostRules = table);
        mPlayer.Bus(EventID_JudgeStateChange, OnJudgeStateChange);
        mPlayer.Bus(EventID_UI2Pause, OnBattlePause);
        mPlayer.Bus(EventID_BattleEnd, OnEnd);
        mPlayer.Bus(EventID_StartAnimEnd, OnStartAnimEnd);
        mPlayer.Bus(CommonEventID.Event_RobotCatchMarker, OnMarkers);
        mPlayer.Run(ConfigurationRobot());
    }

    /// <summary>Leaves the robot alive and harmless.</summary>
    public void End()
    {
        mController.StopCustomSkill();
        mController.SetRobotState(RobotState.Revive);
        mController.SendSystemSafeMode(ZylSystemSafeMode.ShootForbidden);
        mController.SendDetectionEnable(ZylDetectionType.Off);
        mController.SendCameraDigitalZoom(CameraZoom.Whole, isSmooth: false);
        mController.SetUpMarkers(MarkerLayout.Usual);
    }

    /// <summary>Sets how long the robot's invincibility lasts. As every rule table, this heals the robot.</summary>
    public void SendInvincibleTime(float seconds, Action<bool>? answer = null) =>
        mController.SendJudgeConfiguration(MatchRules.WithBuffTime(TableOfPlay, GameRules.Match.Invincible, (int)(seconds * 1000)), answer);

    /// <summary>
    /// Revives the robot. It can't be hit for as long as its rules let the invincibility last, so they change for this moment.
    /// </summary>
    public void Revive(float safeSeconds)
    {
        SendInvincibleTime(safeSeconds);
        mController.SetRobotState(RobotState.ReviveWithWudi);
        mController.SendJudgeConfiguration(TableOfPlay);
    }

    IEnumerator<Wait> ConfigurationRobot()
    {
        while (!mController.IsConnect) yield return Wait.Seconds(0.1f);
        mController.SetRobotState(RobotState.Revive);
        mController.SendCameraDigitalZoom(CameraZoom.Whole, isSmooth: false);
        mDriving.GunLock = !mPlayer.MayFire;
        mController.SendSystemSafeMode(ZylSystemSafeMode.ShootNoRestriction);
        mPlayer.Own(new Subscriptions(mController)).Robot(ZylVyrmekSystemConnection, OnVyrmekSystemConnection);
        mHealth.HearRobot();
        mOrders.Take();
        mPlayer.Bus(EventID_BattleEnd, mPlayer.OnBattleEnd);
        mPlayer.Bus(EventID_RobotSyncConfiguration, OnSyncConfiguration);
        mPlayer.Bus(EventID_RobotSyncBattleInfo, OnSyncBattleInfo);
        SendBegin();
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
    }

    void OnVyrmekSystemConnection(bool connected)
    {
        bool isBack = connected && !mIsConnect;
        mIsConnect = connected;
        Debuger.Log($"battle-----> OnVyrmekSystemConnection: mIsConnect:{connected}");
        if (!isBack) return;
        SendBegin();
        EventMachine.SendEvent(EventID_MarkerEnable, true, null);
        if (mStarted) SendRulesOfPlay();
    }

    void OnSyncConfiguration(string table)
    {
        Debuger.LogWarning($"下发配置表:{table}");
        mController.SendJudgeConfiguration(table, accepted => Advance(accepted, BattlePlayer.state.ConfigReady));
    }

    void OnSyncBattleInfo(string table)
    {
        if (mPlayer.State == BattlePlayer.state.BattleInfoReady) return;
        mController.SendBattleInfo(table, accepted => Advance(accepted, BattlePlayer.state.BattleInfoReady));
    }

    void Advance(bool accepted, BattlePlayer.state reached)
    {
        if (accepted && !mPlaying) mPlayer.CmdSetState(reached);
    }

    void OnJudgeStateChange(int step)
    {
        mStep = (BattleJudge.state)step;
        switch (mStep)
        {
            case BattleJudge.state.ScynBattleInfo: mPlayer.CmdSycnRobotInfo(); break;
            case BattleJudge.state.Ready: SendBegin(); break;
            case BattleJudge.state.Playing:
                mPlaying = true;
                Lock();
                mPlayer.CmdSetState(BattlePlayer.state.Playing);
                break;
            case BattleJudge.state.GameEnd: OnEnd(); break;
        }
    }

    /// <summary>Tells the robot once that the match begins, when the referee is ready and the robot linked.</summary>
    void SendBegin()
    {
        if (HasBegun || mEnded || mStep < BattleJudge.state.Ready || !mController.IsConnect) return;
        HasBegun = true;
        mController.SetUpMarkers(mPlayer.Boards.Layout, mPlayer.Boards.Count);
        mController.SendBattleBegin(mPlayer.TeamNum, mPlayer.ID);
    }

    void OnStartAnimEnd()
    {
        EventMachine.SendEvent(EventID_MarkerEnable, true, null);
        SendRulesOfPlay();
        mStarted = true;
    }

    /// <summary>A rule table also heals the robot, so after one was accepted another would be a free repair.</summary>
    void SendRulesOfPlay()
    {
        if (!mHasRulesOfPlay) mController.SendJudgeConfiguration(TableOfPlay, accepted => mHasRulesOfPlay |= accepted);
    }

    /// <summary>The start animation and the referee's clock end within a few frames of each other; markers count after both.</summary>
    void OnMarkers(List<ZylVisionRect> markers)
    {
        if (mStarted && mPlaying && !mHealth.IsBlind) mPlayer.OnRobotCatchMarker(markers);
    }

    void OnBattlePause(bool paused)
    {
        mCovered = paused;
        Lock();
    }

    void OnEnd()
    {
        mEnded = true;
        Lock();
    }

    void Lock() => mDriving.ControlLock = !mPlaying || mCovered || mEnded;
}
