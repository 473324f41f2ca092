using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>The own player: what each mode adds to it, and the objects that drive its robot and report for it.</summary>
public abstract partial class BattlePlayer
{
    bool mIsLocal;

    /// <summary>Speaks to this machine's robot. Copies of other players have none.</summary>
    protected internal IControl mController { get; private set; } = null!;

    /// <summary>What the own player does with its robot from loading to the end. Copies of other players have none.</summary>
    internal RobotCourse Course { get; private set; } = null!;

    /// <summary>Whether the robot of this mode may shoot.</summary>
    protected internal virtual bool MayFire => true;

    /// <summary>On the own player: whether it has nothing left to play for, though the match goes on.</summary>
    protected internal virtual bool HasFinished => false;

    /// <summary>On the own player: whether a lost robot costs it the match.</summary>
    internal bool NeedsRobot => !HasFinished && !IsGameOver;

    /// <summary>Where the marker boards stand in this mode.</summary>
    protected internal abstract (MarkerLayout Layout, int Count) Boards { get; }

    /// <summary>The rules that change when play begins.</summary>
    protected internal abstract IEnumerable<(int Rule, int Value)> RulesOfPlay { get; }

    /// <summary>On the own player: tells the robot the result.</summary>
    protected internal abstract void OnBattleEnd(int result);

    /// <summary>Called on the own player with the markers that its robot sees, in play and unless it is blinded.</summary>
    protected internal abstract void OnRobotCatchMarker(List<ZylVisionRect> markers);

    /// <summary>Called on the owner's machine when the host has the player's new health.</summary>
    protected virtual void ChangeHP(float hp) => Debuger.Log("base changehp");

    protected internal override void BecameOwn()
    {
        Require(!mIsLocal);
        mIsLocal = true;
        mController = ControllerFactory.Current;
        Scene.Try(Room.All<AutoLobbyPlayer>().Count(), static players => EventMachine.SendEvent(EventID_EnterBattle, players));
        Course = new(this);
        PlayerStart();
    }

    /// <summary>Starts the own player. Handlers that are added here end with it.</summary>
    protected virtual void PlayerStart()
    {
        CmdSetID(ID);
        CmdSetTeamNum(TeamNum);
        CmdSetName(Name);
        CmdSetAvatarID(AvaterID);
        CmdSetMaxHP(GameRules.Match.MaxHP.Value);
        CmdSetHP(GameRules.Match.MaxHP.Value);
        string robot = $"Robot-{ID}";
        if (ControllerFactory.IsSimulated) mSimulatedRobot.CreateVirtualScene(robot);
        mController.CreateConnect(robot, "none");
        CmdSetState(state.ClientReady);
        Course.Begin();
    }

    protected override void OnDestroy() => PlayerStop();

    /// <summary>Says on every machine that the player is gone; its owner's also lets go of the robot.</summary>
    void PlayerStop()
    {
        Scene.Try(ID, static id => EventMachine.SendEvent(EventID_DestroyBattlePlayer, id));
        if (mIsLocal) Course.End();
        else if (Room.All<BattleJudge>().Any(static judge => !judge.IsOver)) TellLeft();
    }

    /// <summary>Each machine notices by itself that a player has gone. When the match ends for all, its referee goes first.</summary>
    void TellLeft()
    {
        if (Name == "") return;
        EventMachine.SendEvent(EventID_PublicScreenInfo,
            BattlePublicScreenInfoType.Left, Name, NoticeColor, Languages.GetTextByKey("battle_play_left"));
    }
}
