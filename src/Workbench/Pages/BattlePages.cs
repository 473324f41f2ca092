/*
 * Lists the pages of the lobby, the rooms and the Arena, and holds the way into a battle that
 * other lists of pages use too. The way has fixed stages, each of which calls the one before:
 * ToLobby, ToRoom, ToStart and, for the Arena, ToArena. A page goes as far as it needs and then
 * sends events in the name of the other players. Send is the common way for these; it raises them
 * within a frame of the application.
 */
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Workbench;

/// <summary>The battle's screens. The user really hosts a room and plays alone; the other players are only told to the screens.</summary>
sealed class BattlePages : IPageList
{
    /// <summary>
    /// The place in this list gives the id: the entry at 0 is player 1, since 0 is the user.
    /// Ranking looks names up by id - 1, so a change of order changes who is who.
    /// </summary>
    static readonly (string Name, int Avatar)[] others = [("Milena", 1), ("Jonas", 0), ("Aiko", 3), ("Lucía", 7), ("Noah", 6)];

    /// <summary>The id of the user's player.</summary>
    const int Own = 0;

    public IEnumerable<Page> Pages =>
    [
        new("BattleLobby", use =>
        {
            ToLobby(use);
            Announce(use, Room("Arena", 4), Room("Team", 6));
        }) { Parts = ["LobbyPanel"] },
        new("BattleLobbyCrowded", use =>
        {
            ToLobby(use);
            // The mode repeats after three rooms and the number of players after six: 1, 6, 5, 4,
            // 3, 2. Rooms 0 and 6 would thus be alike, so each gets its index as its Guid. Room 4
            // is already playing.
            Announce(use, [.. Enumerable.Range(0, 12).Select(
                i => Room(((string[])["Arena", "Arena", "Team"])[i % 3], 1 + i * 5 % 6) with { Guid = $"{i}", IsPlaying = i == 4 })]);
        }),
        new("ArenaGuide", use =>
        {
            ToLobby(use);
            // Goes by the button itself and not through ToRoom, which would close the guide that
            // this page shows.
            use.Choose("CreateArena");
            use.Seconds(1);
        }),
        new("ArenaRoom", use => ToRoom(use, "Arena")) { Parts = ["ArenaRoomPanel", "RoomTopBar"] },
        new("ArenaRoomGuest", use =>
        {
            ToRoom(use, "Arena");
            use.Choose("ReadyButton");
            Send(use, BattleArenaEventID.EventID_UpdateRoomUI, false, 5, 3, 0, 2);
            Send(use, EventID_StartRoomCountdown, 60f);
        }),
        new("ArenaRoomBeads", use =>
        {
            ToRoom(use, "Arena");
            use.Choose("WaterToggle");
        }),
        new("RandomSkillGuide", use =>
        {
            ToRoom(use, "Arena");
            use.Choose("RandomSkillButton");
        }),
        new("RoomPreview", use =>
        {
            ToRoom(use, "Arena");
            use.Choose("FPVButton");
            CockpitPages.Circle(use);
        }),
        new("RoomPreviewSimulator", use =>
        {
            use.ToMenu();
            GlobeValue.IsSimulator = true;
            ToRoom(use, "Arena");
            use.Choose("FPVButton");
            CockpitPages.Circle(use);
        }),
        new("ArenaStart", use =>
        {
            ToStart(use, "Arena");
            // Short enough to stop within the start animation; a page that wants the match itself
            // waits 4.5 seconds.
            use.Seconds(1.3f);
        }),
        new("ArenaBattle", use =>
        {
            ToArena(use);
            Send(use, EventID_GetRandomSkillUI, Marker, 1102);
            use.Seconds(1);
            Send(use, EventID_RobotAttackSuccess, Own, 100f);
            Send(use, BattleArenaEventID.EventID_KillUI);
            use.Seconds(0.15f);
            // ToArena has sent the ranking already; here it is sent again after the hit and the
            // kill.
            ShowRanking(use);
        }) { Parts = ["ArenaBattlePanel", "FPVBattlePanel"] },
        new("ArenaBattleThumbs", use =>
        {
            ToArena(use);
            use.Press("LeftJoystick");
            use.Move(0, new(30, 120));
            Send(use, EventID_SendRandomSkillUI, 1104);
            Send(use, EventID_RandomSKillCDUI, 0.8f, 3f, 1104);
            use.Seconds(0.2f);
            Send(use, EventID_BattleTimeChange, 29L);
            use.Seconds(0.2f);
        }),
        new("ArenaOut", use =>
        {
            ToArena(use);
            ControllerFactory.Current.SetRobotState(RobotState.Dead);
            use.Seconds(1.3f);
        }),
        new("ArenaLimping", use =>
        {
            ToArena(use);
            ControllerFactory.Current.SetRobotState(RobotState.Dead);
            // Waits longer than the page before, so that the robot has been out for a while when
            // the next event comes.
            use.Seconds(2);
            Send(use, BattleArenaEventID.EventID_BadInjuredCD, 3, 3);
        }),
        new("ArenaRevived", use =>
        {
            ToArena(use);
            Send(use, EventID_RobotBuff, GameRules.Match.CustomSkill.BuffID, true, Own, 0, Own);
            Send(use, BattleArenaEventID.EventID_RobotRevive, Marker);
            use.Seconds(0.2f);
        }),
        new("ArenaLeave", use =>
        {
            ToArena(use);
            use.Tap(Key.Escape);
            use.Seconds(0.5f);
        }),
        new("ArenaEnd", use =>
        {
            ToArena(use);
            Send(use, BattleArenaEventID.EventID_ShowFinalRankUI, 2);
            use.Seconds(0.5f);
        }),
        new("ArenaResult", use =>
        {
            ToArena(use);
            // The figures follow from the rank: the user, at rank 2, gets 1700 - 500 = 1200, then
            // 6 - 2 = 4, then 2 / 2 = 1, and a score of 360. They have to be stored before the
            // return to the room is sent.
            JudgeData.Store(0, [.. Ranking.Select(line => new ArenaResult(
                line.ID, line.ID, line.ID, line.ColorID, line.Name,
                0, 1700 - 250 * line.Rank, 6 - line.Rank, line.Rank / 2, line.Score, line.Rank))]);
            Send(use, EventID_ReturnToRoom);
            use.Seconds(1.5f);
        }),
    ];

    /// <summary>
    /// Makes a new object at each use, so a listener that changes it doesn't affect another page.
    /// </summary>
    static ZylVisionRect Marker => new() { X = 0.62f, Y = 0.36f, Width = 0.1f, Height = 0.18f };

    /// <summary>The user is second.</summary>
    static IEnumerable<ArenaRank> Ranking => ((int[])[2, Own, 3, 1, 4, 5]).Select(
        (id, place) => new ArenaRank(id, id, place + 1, (id + 3) % 8, id == Own ? "Sascha" : others[id - 1].Name, 460 - 100 * place));

    /// <summary>
    /// The setting is written before the battle is entered, so the battle's screens find it on from
    /// the start.
    /// </summary>
    public static void ToLobby(Headless use)
    {
        use.ToMenu();
        UserSettings.FPVGimbalScaleEnable.Value = true;
        use.Click("ButtonEnterBattle");
        use.Seconds(4);
    }

    /// <summary>Into a new room of a mode, past its guide, with five more seats.</summary>
    public static void ToRoom(Headless use, string mode)
    {
        ToLobby(use);
        use.Choose($"Create{mode}");
        use.Seconds(0.5f);
        // The guide doesn't have to appear. Without one, Escape would go to the room instead.
        if (use.Scene.All<Cockpit.GuidePanel>().Any()) use.Tap(Key.Escape);
        // The seats are numbered from 1 because the user has 0, and the network ids start at 100.
        // Lucía, at index 3, gets false where the others get true.
        foreach (var (i, other) in others.Index())
            Send(use, EventID_UpdateLobbyPlayer, (uint)(100 + i), other.Name, false, i != 3, i + 1, other.Avatar, false, i + 1);
    }

    /// <summary>Up to the moment in which the start animation begins to count.</summary>
    public static void ToStart(Headless use, string mode)
    {
        ToRoom(use, mode);
        use.Choose("ReadyButton");
        // Looks for the countdown every quarter of a second, as the time until it appears isn't
        // fixed. After 120 waits, or 30 seconds, it goes on without one.
        for (int waits = 0; waits < 120 && !use.Scene.All<Cockpit.Countdown>().Any(); waits++) use.Seconds(0.25f);
    }

    /// <summary>
    /// The values travel as boxed objects, so the compiler checks neither their number nor their
    /// types against the event: 29L and 29 are different to a listener that casts. A single object
    /// array would be taken as the list of values itself.
    /// </summary>
    public static void Send<TKey>(Headless use, TKey key, params object?[] values) where TKey : struct, Enum =>
        use.InFrame(() => EventMachine.SendEvent(key, values));

    /// <summary>
    /// Adds a ranking and three messages to a running match, so that pages begin with a filled
    /// screen. The names and colours in the messages are given by hand and don't come from Ranking.
    /// </summary>
    static void ToArena(Headless use)
    {
        ToStart(use, "Arena");
        use.Seconds(4.5f);
        ShowRanking(use);
        Send(use, EventID_PublicScreenInfo, BattlePublicScreenInfoType.Kill, "Aiko", BattleData.ColorOf(6), "Noah", BattleData.ColorOf(0));
        Send(use, EventID_PublicScreenInfo, BattlePublicScreenInfoType.GetSkillC, "Jonas", BattleData.ColorOf(5));
        Send(use, EventID_PublicScreenInfo, BattlePublicScreenInfoType.Left, "Noah", BattleData.ColorOf(0),
            Languages.GetTextByKey("battle_play_left"));
        use.Seconds(0.5f);
    }

    static void ShowRanking(Headless use) => Send(use, BattleArenaEventID.EventID_UpdateRankUI, 6, TaggedFieldText.Write(Ranking));

    /// <summary>
    /// The user comes last in the list of players, so just a room of six has Sascha in it; a room
    /// of four has the first four others.
    /// </summary>
    static RoomInfo Room(string mode, int players) =>
        new(mode, mode, 0, 0, 6, $"{mode}{players}", 1) { Players = [.. others.Append(("Sascha", 2)).Take(players)] };

    /// <summary>
    /// Makes rooms appear that no machine hosts. A clock repeats the announcement twice a second,
    /// and the wait of one second gives it time to go out before the page is used. Each room gets
    /// an address of its own from its index.
    /// </summary>
    static void Announce(Headless use, params RoomInfo[] rooms)
    {
        void Repeat()
        {
            foreach (var (i, room) in rooms.Index())
                EventMachine.SendEvent(EventID_UpdateRoomInfo, $"192.168.1.{10 + i}{RoomInfo.Separator}{room.GetBaseInfo()}");
        }

        ClockMachine.It.CreateLoopClock(nameof(Announce), 0.5f, Repeat);
        use.Seconds(1);
    }
}
