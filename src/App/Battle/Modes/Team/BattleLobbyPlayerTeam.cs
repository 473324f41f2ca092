/*
 * Seats a player in a Team room, moves the seat between slots and reports when it leaves. A move
 * travels in steps: the page's event, a command, a request event that the host's machine checks
 * for a free slot, and a grant event on which the seat with the matching Key writes its slot and
 * team. Changes of these synced values lead to a refresh, and UpdatePlayerInfo brings the robot's
 * colour, the room page and the rules up to date. Changing only the team goes through GrantTeam
 * instead.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>A seat in a Team room: a slot of the red or the blue team. The room's settings are those of the host's seat.</summary>
public sealed partial class BattleLobbyPlayerTeam : AutoLobbyPlayer
{
    public readonly Action<int, int> CmdOnRequestChangeIndex;
    public readonly Action<int> CmdSetSlotIndex;
    public readonly Action CmdSynExitRoom, RpcExitRoom;
    public readonly Action<bool> RpcRequestChangeIndexResult;

    readonly Synced<int> mIndex;
    readonly Synced<bool> mExitRoom;

    public BattleLobbyPlayerTeam()
    {
        (mWaterGunType, RpcWaterGunType) = Setting(StartGun, least: 0, most: 1);
        (mGameTime, RpcGameTime) = Setting(StartMinutes, least: 1, most: 10);
        (mMaxHp, RpcMaxHp) = Setting(StartHealth, least: 1, most: 20);
        (mReviveEnable, RpcReviveEnable) = Setting(start: 1, least: 0, most: 1);
        (mStronghold, RpcStronghold) = Setting(start: 3, least: 0, most: Strongholds.All);
        // Red stands for either team here, since the slot numbers 0 to 3 are the same for both.
        mIndex = Sync(0, SetIndex, static slot => Teams.IsSlot(Teams.Red, slot));
        mExitRoom = Sync(false, SetExitRoom);

        CmdOnRequestChangeIndex = Command<int, int>(RequestChangeIndex);
        // Changes the slot within the present team, by the same checks as a full move.
        CmdSetSlotIndex = Command<int>(slot => RequestChangeIndex(TeamID, slot));
        CmdSynExitRoom = Command(() => mExitRoom.Value = true);
        RpcExitRoom = HostCall(TellExit);
        RpcRequestChangeIndexResult = HostCall<bool>(static _ => { });
    }

    /// <summary>The slot within its team.</summary>
    public int Index => mIndex.Value;

    /// <summary>How the team's events name the seat.</summary>
    public string Key => $"{NetId}";

    IEnumerable<BattleLobbyPlayerTeam> Seats => Room.All<BattleLobbyPlayerTeam>();

    /// <summary>The slot is chosen at once, so that two who join together can't ask for the same.</summary>
    protected internal override void Prepare(bool isHost, IReadOnlyList<AutoLobbyPlayer> others)
    {
        base.Prepare(isHost, others);
        (mTeamID.Value, mIndex.Value) = Teams.AllocIndex(others.Cast<BattleLobbyPlayerTeam>().Select(static s => (s.TeamID, s.Index)));
        // Only a newcomer who finds red's first slot taken gets the log lines. The next choices
        // are blue's slots 0 to 3, then red's 1 to 3.
        if ((TeamID, Index) == (Teams.Red, 0)) return;
        Debuger.LogWarning($"位置没有玩家:{TeamID} {Index}");
        Debuger.Log("重新分配");
    }

    protected internal override void Spawned()
    {
        // The host's copy of each seat has to hear grants, because that copy writes the new slot
        // and team.
        if (IsOnHost) this.Bus(EventID_RoomRequestChangeIndexResult, OnRequesJudgeChangeIndexResult);
    }

    protected override void start()
    {
        this.Bus(BattleEventID.EventID_UI2EnterLobby, OnBackToLobby);
        this.Bus(EventID_UI2RoomRequestChangeIndex, OnRequestChangeIndex);
        ConfigueRobot();
        // Judging moves and changing settings is the host's work, so other machines hear neither.
        if (!IsOnHost) return;
        this.Bus(EventID_RequestHostJudgeChangeIndex, OnRequesJudgeChangeIndex);
        HearSettings();
    }

    protected override void UpdatePlayerInfo()
    {
        // Other players' seats are updated on this machine too; without the test they would give
        // its robot their team's colour.
        if (IsMine)
        {
            WriteLocalPlayerData(TeamNum);
            ControllerFactory.Current.SendRobotColor(Teams.LightOf(TeamID));
        }
        TellRoomPage();
        // Whoever joins later receives the settings as synced values without the host call, so
        // they are passed on here as well.
        UpdateJudgeInfo();
        EventMachine.SendEvent(EventID_UpdateLobbyPlayerInfo, this);
    }

    /// <summary>
    /// A player alone in the room may get ready. With more, both teams need somebody: three players
    /// who are all blue are told that red is missing.
    /// </summary>
    protected override bool CanReady(out string info)
    {
        string? missing = Seats.Count() == 1 ? null
            : Seats.All(static seat => seat.TeamID != Teams.Red) ? "battle_room_conquest_needmorered"
            : Seats.All(static seat => seat.TeamID == Teams.Red) ? "battle_room_conquest_needmoreblue" : null;
        info = missing is null ? "" : Languages.GetTextByKey(missing);
        return missing is null;
    }

    /// <summary>
    /// The seat keeps its slot number when it changes sides: from red 2 only blue 2 will do.
    /// Returning the present team refuses the wish.
    /// </summary>
    protected override int GrantTeam(int wanted) => Teams.IsSlot(wanted, Index) && !IsReady && IsFree(wanted, Index) ? wanted : TeamID;

    void SetIndex(int slot) => Refresh();

    void SetExitRoom(bool left) => TellExit();

    void OnRequestChangeIndex(int team, int slot) => CmdOnRequestChangeIndex(team, slot);

    /// <summary>
    /// Counts the asking seat as well, so a move to the slot it already has is refused.
    /// </summary>
    bool IsFree(int team, int slot) => !Seats.Any(seat => seat.TeamID == team && seat.Index == slot);

    void RequestChangeIndex(int team, int slot)
    {
        Require(Teams.IsSlot(team, slot));
        // A seat that is ready stays where it is; its request is dropped without an answer.
        if (!IsReady) EventMachine.SendEvent(EventID_RequestHostJudgeChangeIndex, Key, team, slot);
    }

    void OnRequesJudgeChangeIndex(string seat, int team, int slot)
    {
        Debuger.Log($"OnRequesJudgeChangeIndex------------->{seat} {team} {slot}");
        // When the slot is taken only the log tells of it, and the seat keeps its place.
        if (IsFree(team, slot)) EventMachine.SendEvent(EventID_RoomRequestChangeIndexResult, seat, team, slot);
        else Debuger.Log("已经有玩家了");
    }

    void OnRequesJudgeChangeIndexResult(string seat, int team, int slot)
    {
        // A grant reaches more seats than the one that asked; without this test they would all
        // move to the same slot.
        if (seat == Key)
        {
            mIndex.Value = slot;
            mTeamID.Value = team;
        }
    }

    void OnBackToLobby()
    {
        Debuger.Log($"退出房间:{NetId}isServer:{IsOnHost} isclient:{true} isloccalplayer:{IsMine}");
        // The change of the synced flag runs SetExitRoom, which tells the screens by Key which
        // seat has left.
        mExitRoom.Value = true;
    }

    void TellExit() => EventMachine.SendEvent(EventID_PlayerExitRoom, Key);
}
