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
    /// The most rooms that are listed: one for each address of a usual network, so that nobody can fill the list with rooms of his own.
    /// </summary>
    const int MostRooms = 254;

    /// <summary>The least width of a card. Three fill the window; with more, a part of the fourth shows that the list goes on.</summary>
    const float LeastWidth = 540;

    /// <summary>Seconds without an announcement after which a room counts as gone.</summary>
    const float SilentSeconds = 2;

    /// <summary>The modes, in the order of their columns.</summary>
    static readonly string[] modes = ["Arena", "Race", "Team"];

    [At("BottomBar")] readonly ScrollRect list = null!;
    [At("BottomBar/Content")] readonly Node content = null!;
    [At("BottomBar/Content")] readonly Fit width = null!;
    [At("BottomBar/Content")] readonly Stack columns = null!;
    [At("BottomBar/Content/ClientNode")] readonly Node cardTemplate = null!;

    /// <summary>The listed rooms, in the order in which they were first heard.</summary>
    readonly List<RoomCard> RoomList = [];

    /// <summary>Of each mode, what stands in the place of a room.</summary>
    Node[] placeholders = [];

    /// <summary>When a card went last.</summary>
    double lastLeft = double.NegativeInfinity;

    /// <summary>The width that the list needs for its cards.</summary>
    float leastWidth;

    protected override void OnCreate()
    {
        Scene.Input.MultiTouch = false;
        placeholders = [.. modes.Select(mode => content[$"{mode}Node"])];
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
    void FillWidth() => width.MinWidth = Math.Max(content.Parent!.Width, leastWidth);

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
        var listed = RoomList.Find(card => card.Room.Ip == room.Ip);
        if (room.MaxNum == RoomInfo.Closed)
        {
            if (listed?.Room.Guid == room.Guid) Remove(listed);
        }
        else if (listed?.Room.Guid == room.Guid)
        {
            listed.Refresh(room);
        }
        else if (RoomList.Exists(card => IsSame(card.Room, room)))
        {
            if (listed is not null) Remove(listed);
        }
        else if (listed is not null)
        {
            // A machine hosts one room, so its last one is gone
            listed.Show(room);
            listed.Rest();
            Arrange();
        }
        else if (RoomList.Count < MostRooms)
        {
            Add(room);
        }
    }

    /// <summary>Whether a room is heard over its host's second network. The same on one network is somebody's who copies it.</summary>
    static bool IsSame(RoomInfo listed, RoomInfo heard) =>
        listed.Guid == heard.Guid && Outside.Current.Rooms?.AreApart(listed.Ip, heard.Ip) == true;

    void Add(RoomInfo room)
    {
        var card = cardTemplate.Clone().Get<RoomCard>()!;
        card.Show(room);
        if (Array.Find(placeholders, static node => node.Active) is { } free) card.Node.SiblingIndex = free.SiblingIndex;
        if (Scene.Time - lastLeft < RoomCard.RestSeconds) card.Rest();   // another may just have been there
        RoomList.Add(card);
        Arrange();
    }

    /// <summary>The last card takes the free place, so that all others stay under the pointers of those who are about to join.</summary>
    void Remove(RoomCard card)
    {
        Debuger.Log($"ViewBattleLobby----->移除房间节点 room Ip:{card.Room.Ip}");
        var last = RoomList.MaxBy(static card => card.Node.SiblingIndex)!;
        last.Node.SiblingIndex = card.Node.SiblingIndex;
        last.Rest();
        // Or the focus would go to a neighbour, who could be joined at once
        if (Scene.Focus.Current == card.Join) Scene.Focus.Set(last == card ? null : last.Join);
        lastLeft = Scene.Time;
        RoomList.Remove(card);
        card.Node.DestroyNow();
        Arrange();
        if (list.Offset.X <= Math.Max(0, leastWidth - list.Node.Width)) return;
        foreach (var other in RoomList) other.Rest();   // the end of the list comes back into the window
    }

    /// <summary>
    /// Each mode has a column for its room or its placeholder. Once a mode has several rooms, all keep their places, and placeholders come
    /// last.
    /// </summary>
    void Arrange()
    {
        bool isCrowded = RoomList.DistinctBy(static card => card.Room.Mode).Count() < RoomList.Count;
        for (int column = 0; column < modes.Length; column++)
        {
            var room = RoomList.Find(card => card.Room.Mode == modes[column]);
            var placeholder = placeholders[column];
            placeholder.Active = room is null;
            if (isCrowded)
            {
                if (placeholder.Active) placeholder.ToFront();
                continue;
            }
            if (room is not null && room.Node.SiblingIndex != column) room.Rest();
            (room?.Node ?? placeholder).SiblingIndex = column;
        }
        int cards = RoomList.Count + placeholders.Count(static placeholder => placeholder.Active);
        leastWidth = columns.Padding.X + columns.Padding.Z + cards * (LeastWidth + columns.Spacing) - columns.Spacing;
    }
}
