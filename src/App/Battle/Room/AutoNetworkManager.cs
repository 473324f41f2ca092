using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>Runs one room: who gets a seat, when a match starts, and which id each player has in it.</summary>
public sealed class AutoNetworkManager : Component
{
    public const string RoomScene = "RoomScene", PlayScene = "BattleScene";

    /// <summary>Player ids in a match, which the teams share out evenly.</summary>
    public const int PlayerSlots = 16;

    internal const float CountdownSeconds = 3;

    HostInfo info = null!;
    FrameTask? starting;

    /// <summary>The manager of this machine's room; null outside the battle module.</summary>
    public static AutoNetworkManager? Instance => Application.Current.Part<InstanceSlot<AutoNetworkManager>>().It;

    public NetRoom Room => field ??= Node.Get<NetRoom>()!;
    public NatDiscovery Discovery => field ??= Node.Get<NatDiscovery>()!;

    /// <summary>All seats, in the order in which they were taken.</summary>
    public IEnumerable<AutoLobbyPlayer> Seats => Room.All<AutoLobbyPlayer>();

    /// <summary>The match's referee; null outside a match.</summary>
    public BattleJudge? Judge => Room.All<BattleJudge>().FirstOrDefault();

    /// <summary>This machine's player; null outside a match.</summary>
    public BattlePlayer? OwnPlayer => Room.All<BattlePlayer>().FirstOrDefault(static player => player.IsMine);

    public bool IsInMatch => Room.SceneName == PlayScene;

    bool IsStarting => starting is { Done: false };
    bool TakesGuests => !IsStarting && !IsInMatch && Seats.Count() < info.MaxNum;
    bool HasBothTeams => Seats.DistinctBy(static seat => seat.TeamID == 0).Count() == 2;

    internal static AutoNetworkManager Create()
    {
        var node = Application.Current.Scene.Open("BattleNetworkManager");
        node.Survive();
        var manager = node.Get<AutoNetworkManager>()!;
        Application.Current.Part<InstanceSlot<AutoNetworkManager>>().It = manager;
        return manager;
    }

    /// <summary>The template of a mode's "LobbyPlayer", "BattlePlayer" or "BattleJudge".</summary>
    internal static string TemplateOf(string mode, string kind) => $"BattleJudge/Battle{mode}/{kind}{mode}";

    /// <summary>Opens a room on this machine; false when that fails.</summary>
    internal bool StartHost(HostInfo room)
    {
        Debuger.Log("battle----->OnLobbyStartHost");
        info = room;
        Room.TakesGuests = () => TakesGuests;
        Room.OwnFor = peer => IsInMatch ? CreatePlayer(peer) : SeatOf(peer) ?? CreateSeat(peer);
        Room.SceneLoaded += OnSceneLoaded;
        if (!BattleJudge.Knows(room.Mode) || !Room.Host(RoomScene)) return false;
        Room.GuestLeft += OnGuestLeft;
        this.Bus(EventID_RPCRoomReadySuccess, OnRoomReadySuccess);
        ClockMachine.It.CreateClock(1, StartHeartbeat);
        return true;
    }

    internal void StartClient(HostInfo room)
    {
        Debuger.Log("battle----->OnLobbyStartClient");
        info = room;
        if (!BattleJudge.Knows(room.Mode)) return;
        Room.KnownScenes.UnionWith([RoomScene, PlayScene]);
        Room.KnownTemplates.UnionWith([
            Template("LobbyPlayer"), Template("BattlePlayer"), Template("BattleJudge"),
            NetHeartbetTest.TemplateName, NetworkVirtualRobot.TemplateName, NetworkVirtualBullet.TemplateName,
        ]);
        Room.Ended += OnEnded;
        Room.Join(room.IPAddress);
    }

    /// <summary>Ends the match for everybody. Called on the host.</summary>
    internal void ReturnToRoom()
    {
        if (!Room.IsHost) return;
        // A guest that is slow to load must not count as ready for the next match
        foreach (var seat in Seats) seat.Unready();
        Room.ChangeScene(RoomScene);
    }

    string Template(string kind) => TemplateOf(info.Mode, kind);

    AutoLobbyPlayer? SeatOf(int peer) => Seats.FirstOrDefault(seat => seat.Owner == peer);

    AutoLobbyPlayer? CreateSeat(int peer) => peer != NetRoom.HostPeer && !TakesGuests ? null
        : Room.Spawn<AutoLobbyPlayer>(Template("LobbyPlayer"), peer, seat => seat.Prepare(peer == NetRoom.HostPeer, [.. Seats]));

    BattlePlayer? CreatePlayer(int peer) =>
        SeatOf(peer) is { } seat ? Room.Spawn<BattlePlayer>(Template("BattlePlayer"), peer, player => player.Prepare(seat)) : null;

    void StartHeartbeat() => NetHeartbetTest.CreateNetHeartbet(Room);

    void OnSceneLoaded(string scene)
    {
        if (scene == PlayScene) BattleJudge.CreateJudge(Room, info.Mode);
    }

    /// <summary>A connection that just breaks off before there is a seat ends as a join that nobody answered.</summary>
    void OnEnded(bool refused)
    {
        if (Seats.Any(static seat => seat.IsMine)) EventMachine.SendEvent(EventID_Disconnect);
        else if (refused) EventMachine.SendEvent(EventID_AddRoomFailed);
    }

    void OnRoomReadySuccess(bool ready)
    {
        Debuger.Log($"OnRoomReadySuccess------------>{ready}");
        if (!ready) starting?.Stop();
        else if (!IsStarting && !IsInMatch) ChangeToBattle();
    }

    /// <summary>Asks the others anew when the last one who wasn't ready leaves, since no answer would start the match any more.</summary>
    void OnGuestLeft(int guest)
    {
        if (!IsStarting && !IsInMatch && IsAllPlayersReady()) CallOff();
    }

    /// <summary>Makes the pages of all players offer the button again.</summary>
    void CallOff()
    {
        foreach (var seat in Seats) seat.CallOff();
    }

    bool IsAllPlayersReady()
    {
        if (Seats.FirstOrDefault(static seat => !seat.IsReady) is not { } waitedFor) return true;
        Debuger.Log($"IsAllPlayersReady:{waitedFor.PlayerName}");
        return false;
    }

    void ChangeToBattle()
    {
        AutoLobbyPlayer[] seats = [.. Seats];
        Debuger.Log($"battle----->ChangeToBattle: {seats.Length}");
        bool needsBothTeams = info.Mode == "Team" && seats.Length > 1;
        if (!IsAllPlayersReady() || needsBothTeams && !HasBothTeams) return;
        ConfigurationPlayerID(seats);
        starting = Run(Start2Battle(needsBothTeams));
    }

    void ConfigurationPlayerID(AutoLobbyPlayer[] seats)
    {
        Dictionary<int, int> teams = [];
        foreach (var seat in seats)
        {
            int team = seat.TeamID;
            int earlier = teams.GetValueOrDefault(team);
            int id = earlier + (info.TeamCount == 0 ? 0 : PlayerSlots / info.TeamCount) * team;
            teams[team] = earlier + 1;
            seat.CmdChangeID(id);
            seat.CmdChangeTeamNum(info.TeamCount);
            Debuger.LogWarning($"battle----->ConfigurationPlayerID: teamID{team}");
            Debuger.LogWarning($"battle----->ConfigurationPlayerID: id{id}");
            Debuger.LogWarning($"battle----->ConfigurationPlayerID: teamCount{info.TeamCount}");
            Debuger.LogWarning($"battle----->ConfigurationPlayerID: teams[teamID]{teams[team]}");
        }
    }

    IEnumerator<Wait> Start2Battle(bool needsBothTeams)
    {
        EventMachine.SendEvent(EventID_RoomAllReady, CountdownSeconds);
        for (float left = CountdownSeconds; left >= 0; left -= Scene.FrameSeconds)
        {
            yield return Wait.Frame;
            if (!IsAllPlayersReady()) yield break;
            if (!needsBothTeams || HasBothTeams) continue;
            CallOff();
            yield break;
        }
        // Only now: after a start that is called off, a guest must still have its own robot to get ready with
        foreach (var seat in Seats) seat.CmdSetSimulator();
        Room.ChangeScene(PlayScene);
    }
}
