using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>Lists the rooms that are announced on the network, and lets the user join one or create one.</summary>
public sealed class ViewBattleLobby : Component
{
    const int MostPlayers = 6;

    /// <summary>
    /// The most rooms that are listed. Anybody on the network can announce rooms, and each card draws a picture of its own.
    /// </summary>
    const int MostRooms = 24;

    /// <summary>The most rooms that are listed of one machine. It hosts one, but its last one may still be listed for a moment.</summary>
    const int MostRoomsOfOne = 2;

    /// <summary>Seconds without an announcement after which a room counts as gone.</summary>
    const float SilentSeconds = 2;

    /// <summary>The modes, in the order of their columns.</summary>
    static readonly string[] modes = ["Arena", "Race", "Team"];

    [At("BottomBar/Content")] readonly Node content = null!;
    [At("BottomBar/Content")] readonly Fit columns = null!;
    [At("BottomBar/Content/ClientNode")] readonly Node cardTemplate = null!;

    /// <summary>The listed rooms, in the order in which they were first heard.</summary>
    readonly List<RoomCard> RoomList = [];

    protected override void OnCreate()
    {
        Scene.Input.MultiTouch = false;
        FillWidth();
        this.Bus(EventID_UpdateRoomInfo, OnUpdateRoomInfo);
    }

    protected override void OnUpdate(float seconds)
    {
        FillWidth();
        for (int i = RoomList.Count - 1; i >= 0; i--)
        {
            if (RoomList[i].Clock > SilentSeconds) Remove(RoomList[i]);
            else RoomList[i].Clock += seconds;
        }
    }

    protected override void OnDestroy() => Scene.Input.MultiTouch = true;

    /// <summary>On a wide screen the columns grow with the buttons above them.</summary>
    void FillWidth() => columns.MinWidth = content.Parent!.Width;

    /// <summary>Simulated robots see no markers, so they could never finish a race.</summary>
    void OnCreateRoom(string mode)
    {
        if (mode == "Race" && SimulatorLimits.Refuses(ControllerFactory.Current)) return;
        if (!UIEventBlock.EventBlock(wiat: false)) return;
        var (name, teams) = mode switch { "Arena" => ("ARENA", 16), "Race" => ("RACING", 16), _ => ("TEAM BATTLE", 2) };
        string guid = $"{Common.NewGuid()}";
        EventMachine.SendEvent(EventID_UI2CreateRoom, name, mode, 0, 0, MostPlayers, teams, guid, GlobeValue.BattleVersion);
    }

    void OpenSetting() => CommonEvents.OpenView(ModuleType.MT_Setting);

    void OnExit() => EventMachine.SendEvent(EventID_UI2BackToMenu);

    void OnUpdateRoomInfo(string announcement)
    {
        if (RoomInfo.Parse(announcement) is not { } room || !modes.Contains(room.Mode)) return;
        if (RoomList.Find(card => card.Room.Guid == room.Guid) is not { } listed)
        {
            if (MakePlace(room.Ip)) Add(room);
        }
        // From another address it comes over the host's second network, or from somebody who wants to take its place
        else if (listed.Room.Ip == room.Ip)
        {
            listed.Refresh(room);
        }
    }

    /// <summary>In a full list, a machine without a card gets the place of another's second one.</summary>
    bool MakePlace(string address)
    {
        int own = CardsOf(address);
        if (RoomList.Count < MostRooms) return own < MostRoomsOfOne;
        if (own > 0 || RoomList.FindLast(card => CardsOf(card.Room.Ip) > 1) is not { } second) return false;
        Remove(second);
        return true;
    }

    int CardsOf(string address) => RoomList.Count(card => card.Room.Ip == address);

    void Add(RoomInfo room)
    {
        var card = cardTemplate.Clone().Get<RoomCard>()!;
        card.Show(room);
        RoomList.Add(card);
        Arrange();
    }

    void Remove(RoomCard card)
    {
        Debuger.Log($"ViewBattleLobby----->移除房间节点 room Ip:{card.Room.Ip}");
        RoomList.Remove(card);
        card.Node.DestroyNow();
        Arrange();
    }

    /// <summary>Each mode has a column for its first room or its placeholder. Further rooms follow on the right.</summary>
    void Arrange()
    {
        foreach (var card in RoomList) card.Node.ToFront();
        for (int column = 0; column < modes.Length; column++)
        {
            string mode = modes[column];
            var (first, placeholder) = (RoomList.Find(card => card.Room.Mode == mode), content[$"{mode}Node"]);
            placeholder.Active = first is null;
            (first?.Node ?? placeholder).SiblingIndex = column;
        }
    }
}
