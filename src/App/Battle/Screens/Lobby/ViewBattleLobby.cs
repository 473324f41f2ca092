using System.Numerics;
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

    /// <summary>Seconds without an announcement after which a room counts as gone.</summary>
    const float SilentSeconds = 2;

    /// <summary>Seconds in which no room can be joined where another was: whoever presses was aiming at that one.</summary>
    const float RestSeconds = 1.5f;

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

    /// <summary>Where the rooms' buttons were before the list changed, and until when no other room can be joined there.</summary>
    readonly List<(RoomInfo Room, (Vector2 Low, Vector2 High) Button, double Until)> places = [];
    FrameTask? comparing;

    /// <summary>How many cards the list has, placeholders among them.</summary>
    int cards;

    protected override void OnCreate()
    {
        Scene.Input.MultiTouch = false;
        placeholders = [.. modes.Select(mode => content[$"{mode}Node"])];
        Arrange();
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

    /// <summary>
    /// The columns are as wide as the buttons above them, however many there are, so that a new room moves no other. The edge of a fourth
    /// shows that the list goes on.
    /// </summary>
    void FillWidth()
    {
        float window = list.Node.Width, three = window + columns.Spacing - columns.Padding.X - columns.Padding.Z;
        width.MinWidth = window + (cards - modes.Length) * three / modes.Length;
    }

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
            NotePlaces();
            listed.Show(room);
            Arrange();
        }
        else if (RoomList.Count < MostRooms)
        {
            Add(room);
        }
    }

    /// <summary>
    /// Whether a room is heard again, perhaps over its host's second network. The same from another on one network is somebody's who copies
    /// it.
    /// </summary>
    static bool IsSame(RoomInfo listed, RoomInfo heard) =>
        listed.Guid == heard.Guid && (listed.Ip == heard.Ip || Outside.Current.Rooms?.AreApart(listed.Ip, heard.Ip) == true);

    /// <summary>Called before the list changes, so that nobody joins a room that has just come in the place of the one he meant.</summary>
    void NotePlaces()
    {
        if (comparing is { Done: false }) return;
        places.AddRange(RoomList.Select(card => (card.Room, card.Join.Node.ScreenBounds, Scene.Time + RestSeconds)));
        comparing = Run(ComparePlaces());
    }

    IEnumerator<Wait> ComparePlaces()
    {
        yield return Wait.EndOfFrame;
        list.Offset = list.Offset;   // the end of a shorter list comes back into the window
        places.RemoveAll(place => place.Until < Scene.Time
            || RoomList.Exists(card => card.Room == place.Room && card.Join.Node.ScreenBounds == place.Button));
        foreach (var card in RoomList)
        {
            var (low, high) = card.Join.Node.ScreenBounds;
            card.RestsUntil = places.FindLast(place =>
                low.X < place.Button.High.X && place.Button.Low.X < high.X && !IsSame(place.Room, card.Room)).Until;
        }
    }

    void Add(RoomInfo room)
    {
        NotePlaces();
        var card = cardTemplate.Clone().Get<RoomCard>()!;
        card.Show(room);
        if (Array.Find(placeholders, static node => node.Active) is { } free) card.Node.SiblingIndex = free.SiblingIndex;
        RoomList.Add(card);
        Arrange();
    }

    /// <summary>The last card takes the free place, so that all others stay under the pointers of those who are about to join.</summary>
    void Remove(RoomCard card)
    {
        Debuger.Log($"ViewBattleLobby----->移除房间节点 room Ip:{card.Room.Ip}");
        NotePlaces();
        var last = RoomList.MaxBy(static card => card.Node.SiblingIndex)!;
        last.Node.SiblingIndex = card.Node.SiblingIndex;
        // Or the focus would go to a neighbour, who could be joined at once
        if (Scene.Focus.Current == card.Join) Scene.Focus.Set(last != card && last.Join.Running ? last.Join : null);
        RoomList.Remove(card);
        card.Node.DestroyNow();
        Arrange();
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
            (room?.Node ?? placeholder).SiblingIndex = column;
        }
        cards = RoomList.Count + placeholders.Count(static placeholder => placeholder.Active);
        FillWidth();
    }
}
