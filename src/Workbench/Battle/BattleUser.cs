using Wheelhouse.Accounts;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Workbench;

/// <summary>Plays battles on one application by the events that its screens send. Every member enters that application.</summary>
public class BattleUser
{
    readonly Application application = Application.Current;

    public BattleUser() => EventMachine.It.Sent += OnSent;

    /// <summary>The room whose announcement was heard last.</summary>
    public RoomInfo? Heard { get; set; }

    /// <summary>The result of each match that was played to its end, as it came from the referee.</summary>
    public List<string> Results { get; } = [];

    public SystemBattle.State? State => In(static () => SystemManager.FindSystem<SystemBattle>()?.Current);
    public AutoNetworkManager Manager => In(static () => AutoNetworkManager.Instance!);
    public AutoLobbyPlayer? Seat => Manager.Seats.FirstOrDefault(static seat => seat.IsMine);
    public BattlePlayer? Player => Manager.OwnPlayer;
    public Virtual.VirtualDevice Robot => In(static () => Steps.Robot);

    /// <summary>Whether the referee has let this player's robot go.</summary>
    public bool Plays =>
        State == SystemBattle.State.Battle && Player is { State: BattlePlayer.state.Playing } && Manager.Judge is { IsOver: false };

    public T In<T>(Func<T> read)
    {
        application.Enter();
        return read();
    }

    public void In(Action deed)
    {
        application.Enter();
        deed();
    }

    public void Send<TKey>(TKey key, params object?[] values) where TKey : struct, Enum => In(() => EventMachine.SendEvent(key, values));

    /// <summary>Opens the lobby from the menu, under a name of its own; the lobby is there a few frames later.</summary>
    public void OpenLobby(string? name = null, int avatar = 0) => In(() =>
    {
        if (name is not null)
        {
            AccountManager.Instance.LumadexProfileModel.name = name;
            AccountManager.Instance.SetSignAvatarId(avatar);
        }
        Send(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_Battle);
    });

    public void Create(string mode = "Arena", int seats = 6)
    {
        byte[] guid = new byte[16];
        application.Scene.Random.NextBytes(guid);
        Send(EventID_UI2CreateRoom, mode.ToUpperInvariant(), mode, 0, 0, seats, mode == "Team" ? 2 : 16, new Guid(guid).ToString(), 1);
    }

    public void Join(RoomInfo room) => In(room.Enter);
    public void Ready(bool ready = true) => Send(EventID_UI2RoomReady, ready);
    public void Leave() => Send(EventID_UI2EnterLobby);

    void OnSent(string name, object?[] values)
    {
        if (name == nameof(EventID_UpdateRoomInfo)) Heard = RoomInfo.Parse((string)values[0]!) ?? Heard;
        // Before the result page reads and clears it
        else if (name == nameof(EventID_EnterRoom) && BattleData.Find(nameof(JudgeData)) is { } result) Results.Add(Describe(result));
    }

    static string Describe(BaseData result) => string.Join('\n', result.Children.Select(player => string.Join(' ',
        player.Children.Select(field => FormattableString.Invariant($"{field.Key}={field.Value}")).Prepend($"{player.Value}"))));
}
