using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>The own player from start to stop: it sets the robot up, answers the referee and decides when it may move.</summary>
public abstract partial class BattlePlayer
{
    /// <summary>The camera's zoom in percent while it has none.</summary>
    const int WholePicture = 100;

    DriveScope mDriving = null!;
    bool mIsLocal, mPlaying, mCovered, mEnded, mHasRulesOfPlay;

    /// <summary>The rules that came from the referee.</summary>
    string? mHostRules;

    /// <summary>Of this machine's robot; only the own player has one.</summary>
    protected internal IControl mController { get; private set; } = null!;

    /// <summary>Whether the start animation has ended; markers count from then on.</summary>
    protected bool isStart { get; private set; }

    protected virtual bool MayFire => true;

    /// <summary>On the own player: whether its robot's game has ended ahead of the match.</summary>
    protected internal virtual bool HasFinished => false;

    /// <summary>Where the marker boards stand in this mode.</summary>
    protected abstract (MarkerLayout Layout, int Count) Boards { get; }

    /// <summary>The rules that change when play begins.</summary>
    protected abstract IEnumerable<(string Rule, int Value)> RulesOfPlay { get; }

    /// <summary>The rules that the robot plays by.</summary>
    protected internal string TableOfPlay => MatchRules.With(mHostRules ?? MatchRules.Table, RulesOfPlay);

    /// <summary>On the own player: tells the robot the result.</summary>
    protected abstract void OnBattleEnd(int result);

    /// <summary>On the own player: the markers that its robot sees, in play and unless it is blinded.</summary>
    protected abstract void OnRobotCatchMarker(List<ZylVisionRect> markers);

    protected internal override void BecameOwn()
    {
        Require(!mIsLocal);
        mIsLocal = true;
        mController = ControllerFactory.Current;
        Scene.Try(Room.All<AutoLobbyPlayer>().Count(), static players => EventMachine.SendEvent(EventID_EnterBattle, players));
        mDriving = Own(new DriveScope(mController, locked: true));
        PlayerStart();
    }

    /// <summary>On the own player. Handlers that are added here end with it.</summary>
    protected virtual void PlayerStart()
    {
        CmdSetID(ID);
        CmdSetTeamNum(TeamNum);
        CmdSetName(Name);
        CmdSetAvatarID(AvaterID);
        CmdSetMaxHP(MatchRules.Get("MaxHP"));
        CmdSetHP(MatchRules.Get("MaxHP"));
        string robot = $"Robot-{ID}";
        if (GlobeValue.IsSimulator) CreateVirtualScene(robot);
        mController.CreateConnect(robot, "none");
        CmdSetState(state.ClientReady);

        // These are heard also while the robot is away, so that it finds the right rules and locks when it comes
        this.Bus(EventID_RobotSyncConfiguration, (string table) => mHostRules = table);
        this.Bus(EventID_UI2Pause, OnBattlePause);
        this.Bus(EventID_BattleEnd, () => SetAndLock(ref mEnded, true));
        this.Bus(EventID_StartAnimEnd, OnStartAnimEnd);
        this.Bus(CommonEventID.Event_RobotCatchMarker, (List<ZylVisionRect> markers) =>
        {
            if (isStart && !isBlind) OnRobotCatchMarker(markers);
        });
        Run(ConfigurationRobot());
    }

    protected override void OnDestroy() => PlayerStop();

    /// <summary>On every copy. The own player leaves its robot alive and harmless.</summary>
    void PlayerStop()
    {
        Scene.Try(ID, static id => EventMachine.SendEvent(EventID_DestroyBattlePlayer, id));
        if (!mIsLocal) return;
        mController.StopCustomSkill();
        mController.SetRobotState(RobotState.Revive);
        mController.SendSystemSafeMode(ZylSystemSafeMode.ShootForbidden);
        mController.SendDetectionEnable(ZylDetectionType.Off);
        mController.SendCameraDigitalZoom(WholePicture, isSmooth: false);
        mController.SetUpMarkers(MarkerLayout.Usual);
    }

    IEnumerator<Wait> ConfigurationRobot()
    {
        while (!mController.IsConnect) yield return Wait.Seconds(0.1f);
        mController.SetRobotState(RobotState.Revive);
        mController.SendCameraDigitalZoom(WholePicture, isSmooth: false);
        mDriving.GunLock = !MayFire;
        mController.SendSystemSafeMode(ZylSystemSafeMode.ShootNoRestriction);
        HearRobot();
        TakeControls();
        this.Bus(EventID_BattleEnd, OnBattleEnd);
        this.Bus(EventID_RobotSyncConfiguration, OnSyncConfiguration);
        this.Bus(EventID_RobotSyncBattleInfo, OnSyncBattleInfo);
        this.Bus(EventID_JudgeStateChange, OnJudgeStateChange);
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
    }

    void OnSyncConfiguration(string table)
    {
        Debuger.LogWarning($"下发配置表:{table}");
        mController.SendJudgeConfiguration(table, accepted => Advance(accepted, state.ConfigReady));
    }

    void OnSyncBattleInfo(string table)
    {
        if (State != state.BattleInfoReady) mController.SendBattleInfo(table, accepted => Advance(accepted, state.BattleInfoReady));
    }

    void Advance(bool accepted, state reached)
    {
        if (accepted && !mPlaying) CmdSetState(reached);
    }

    void OnJudgeStateChange(int step)
    {
        switch ((BattleJudge.state)step)
        {
            case BattleJudge.state.ScynBattleInfo: CmdSycnRobotInfo(); break;
            case BattleJudge.state.Ready:
                mController.SetUpMarkers(Boards.Layout, Boards.Count);
                mController.SendBattleBegin(TeamNum, ID);
                break;
            case BattleJudge.state.Playing:
                SetAndLock(ref mPlaying, true);
                CmdSetState(state.Playing);
                break;
            case BattleJudge.state.GameEnd: SetAndLock(ref mEnded, true); break;
        }
    }

    void OnBattlePause(bool paused) => SetAndLock(ref mCovered, paused);

    void OnStartAnimEnd()
    {
        EventMachine.SendEvent(EventID_MarkerEnable, true, null);
        SendRulesOfPlay();
        isStart = true;
    }

    /// <summary>Only until the robot has them, because a rule table heals it.</summary>
    void SendRulesOfPlay()
    {
        if (!mHasRulesOfPlay) mController.SendJudgeConfiguration(TableOfPlay, accepted => mHasRulesOfPlay |= accepted);
    }

    /// <summary>Changes one of the conditions under which the robot may move.</summary>
    void SetAndLock(ref bool condition, bool value)
    {
        condition = value;
        mDriving.ControlLock = !mPlaying || mCovered || mEnded;
    }
}
