using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Battle.BattlePublicScreenInfoType;

namespace Wheelhouse.Battle;

/// <summary>
/// One machine's player in a match. Every machine has a copy of every player; the owner's drives its robot and reports for it.
/// This file holds what the copies share.
/// </summary>
public abstract partial class BattlePlayer : NetObject
{
    public readonly Action<int> CmdSetID, CmdSetTeamNum, CmdSetAvatarID;
    public readonly Action<float> CmdSetHP, CmdSetMaxHP;
    public readonly Action<string> CmdSetName;
    public readonly Action<int, float> CmdSetDamageDone;
    public readonly Action<int, bool, int> CmdSetBuff;
    public readonly Action<state> CmdSetState;
    public readonly Action CmdSpawnRobot, CmdSycnRobotInfo;
    public readonly Action<BattlePublicScreenInfoType, int> CmdSycnPublicScreenInfo_One;
    public readonly Action<BattlePublicScreenInfoType, int, int> CmdSycnPublicScreenInfo_Two;

    readonly Synced<int> mID, mTeamNum, mSkillAID, mSkillBID, mAvatarID;
    readonly Synced<float> mHP, mMaxHP;
    readonly Synced<string> mName;
    readonly Synced<state> mState;
    readonly SimulatedStart mSimulatedRobot;

#pragma warning disable CS8981 // "State" is the property
    /// <summary>How far the player's robot has been set up.</summary>
    public enum state { Init, ClientReady, ConfigReady, BattleInfoReady, Playing, Dead }
#pragma warning restore CS8981

    protected BattlePlayer()
    {
        mID = Sync(-1, SetID, BattleValues.IsPlayerOrNone);
        mTeamNum = Sync(-1, isValid: BattleValues.IsTeamCount);
        mSkillAID = Sync(1101);
        mSkillBID = Sync(1102);
        mHP = Sync(-1f, SetHP, BattleValues.IsHealth);
        mMaxHP = Sync(-1f, SetMaxHP, BattleValues.IsHealth);
        mName = Sync("", SetName, BattleValues.IsName);
        mAvatarID = Sync(-1, SetAvatarID, BattleValues.IsAvatar);
        mState = Sync(state.Init);
        EndOfBaseValues();

        var RpcSetBuff = HostCall<int, bool, int>((buff, added, sender) =>
            EventMachine.SendEvent(EventID_RobotBuff, buff, added, ID, TeamID, sender));
        var RpcSycnRobotInfo = HostCall(TellRobotInfo);
        var RpcSycnPublicScreenInfo_One = HostCall<BattlePublicScreenInfoType, int>((kind, player) => ShowNotice(kind, player));
        var RpcSycnPublicScreenInfo_Two = HostCall<BattlePublicScreenInfoType, int, int>((kind, a, b) => ShowNotice(kind, a, b));

        mSimulatedRobot = new(this);
        CmdSpawnRobot = Command(mSimulatedRobot.SpawnRobot);
        // Who a player is comes from its seat, whatever the command says
        CmdSetID = Command<int>(_ => mID.Repeat());
        CmdSetTeamNum = Command<int>(_ => mTeamNum.Repeat());
        CmdSetHP = Command<float>(health => mHP.Value = health);
        CmdSetMaxHP = Command<float>(health => mMaxHP.Value = health);
        CmdSetName = Command<string>(_ => mName.Repeat());
        CmdSetAvatarID = Command<int>(_ => mAvatarID.Repeat());
        CmdSetDamageDone = Command<int, float>((attacker, damage) =>
        {
            Require(BattleValues.IsPlayer(attacker) && BattleValues.IsDamage(damage));
            EventMachine.SendEvent(EventID_RobotDamageDone, attacker, ID, damage, HP <= 0);
        });
        CmdSetBuff = Command(RpcSetBuff);
        CmdSetState = Command<state>(reached => mState.Value = reached);
        CmdSycnRobotInfo = Command(() =>
        {
            mID.Repeat();
            RpcSycnRobotInfo();
        });
        // A guest tells only what happened to itself; the referee's notices come through the host's player
        CmdSycnPublicScreenInfo_One = Command<BattlePublicScreenInfoType, int>((kind, player) =>
        {
            Require(kind < SkillAHit && (FromHost || player == ID));
            RpcSycnPublicScreenInfo_One(kind, player);
        });
        CmdSycnPublicScreenInfo_Two = Command<BattlePublicScreenInfoType, int, int>((kind, a, b) =>
        {
            Require(kind >= SkillAHit && (FromHost || kind <= SkillDHit && b == ID));
            RpcSycnPublicScreenInfo_Two(kind, a, b);
        });
    }

    public int ID => mID.Value;
    public int TeamNum => mTeamNum.Value;
    public int TeamID => Control.IControl.GetTeamID(TeamNum, ID);
    public int SkillAID => mSkillAID.Value;
    public int SkillBID => mSkillBID.Value;
    public float HP => mHP.Value;
    public float MaxHP => mMaxHP.Value;
    public string Name => mName.Value;
    public int AvaterID => mAvatarID.Value;
    public state State => mState.Value;

    /// <summary>What stands for the player in notices.</summary>
    protected virtual Engine.Color NoticeColor => BattleData.ColorOf(TeamID);

    /// <summary>The least seconds between two of the player's skills.</summary>
    protected abstract float SkillPause { get; }

    /// <summary>Whether the referee has ended play; scores don't change after that.</summary>
    protected bool IsGameOver => Room.All<BattleJudge>().Any(static judge => judge.IsOver);

    /// <summary>On the host, sets the values with which the player appears on every machine.</summary>
    protected internal virtual void Prepare(AutoLobbyPlayer seat)
    {
        mID.Value = seat.ID;
        mTeamNum.Value = seat.TeamNum;
        mName.Value = seat.PlayerName;
        mAvatarID.Value = seat.AvatarID;
    }

    protected internal override void Spawned()
    {
        SetID(ID);
        Room.IntroduceOnFloor(Owner, ID, SkillPause);
    }

    /// <summary>On the own player: its copy has the new health at once, the others when the host has heard of it.</summary>
    internal void TellHP(float health)
    {
        CmdSetHP(health);
        if (!IsOnHost) mHP.Value = health;
    }

    void SetID(int id) => Node.Name = $"Player-{id}";

    void SetName(string name) => TellRobotInfo();

    void SetAvatarID(int avatar) => TellRobotInfo();

    void SetMaxHP(float health) => TellHealth();

    void SetHP(float health)
    {
        if (mIsLocal) ChangeHP(health);
        TellHealth();
    }

    void TellHealth()
    {
        TellRobotInfo();
        if (mIsLocal) EventMachine.SendEvent(CommonEventID.Event_RobotHPChange, HP, MaxHP);
    }

    void TellRobotInfo() => EventMachine.SendEvent(EventID_SycnRobotInfo, ID, TeamID, HP, MaxHP, Name, AvaterID);

    /// <summary>Shows a notice about some players in this window.</summary>
    internal void ShowNotice(BattlePublicScreenInfoType kind, params int[] ids)
    {
        Require(ids.Length == (kind < SkillAHit ? 1 : 2));
        List<object> notice = [kind];
        foreach (int id in ids)
        {
            if (Room.All<BattlePlayer>().FirstOrDefault(player => player.ID == id) is not { Name: not "" } named) return;
            notice.AddRange(named.Name, named.NoticeColor);
        }
        EventMachine.SendEvent(EventID_PublicScreenInfo, [.. notice]);
    }
}
