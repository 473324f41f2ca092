/*
 * Lists the pages for Race and Team, for the effects on a robot and for the settings of a battle.
 * Each page is a script that leads the application from the menu to one screen, mostly through
 * ToRoom, ToStart or ToPlay, and then sends the events that fill it. The helpers build on each
 * other: ToRace and ToTeam start from ToPlay and add what the other players would have caused, and
 * ToResult ends a match with stored results. Because the scripts wait for fixed times, their order
 * of events and pauses decides what the screen shows at the end.
 */
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Battle.BattleRaceEventID;
using static Wheelhouse.Battle.BattleTeamEventID;
using static Wheelhouse.Workbench.BattlePages;

namespace Wheelhouse.Workbench;

/// <summary>The screens of Race and Team, the effects and the host's panels. As in the Arena's pages, the user plays alone.</summary>
sealed class BattleModePages : IPageList
{
    /// <summary>
    /// An id holds team and seat: id / 8 is the team and id % 8 the place in it, so 9 is the second
    /// player of team 1. The first entry is the user, whose id is 0, and ToTeamRoom skips it by its
    /// position.
    /// </summary>
    static readonly (int ID, string Name, int Avatar, float Health)[] players =
        [(0, "Sascha", 2, 560), (1, "Aiko", 3, 720), (2, "Noah", 6, 0), (8, "Jonas", 0, 240), (9, "Milena", 1, 640)];

    public IEnumerable<Page> Pages =>
    [
        new("RaceGuide", use =>
        {
            ToRoom(use, "Race");
            // ToRoom has closed the guide if one was open, so it is opened again by its button.
            use.Choose("GuideButton");
        }),
        new("RaceRoom", use => ToRoom(use, "Race")) { Parts = ["RaceRoomPanel"] },
        new("RaceBattle", use =>
        {
            ToRace(use);
            // The list is passed as one value of the event, not spread into several.
            Send(use, EventID_GetWrongChekcPointUI, new List<ZylVisionRect> { Box(4, x: 0.66f) });
            use.Seconds(0.2f);
        }) { Parts = ["RaceBattlePanel"] },
        new("RaceNewLap", use =>
        {
            ToRace(use);
            use.Press("LeftJoystick");
            use.Move(0, new(30, 120));
            Send(use, EventID_ShowLapNumUI, 3, 3);
            Send(use, EventID_GetChekcPointUI, Box(5, x: 0.7f), 3, 3, 5);
            use.Seconds(0.3f);
        }),
        new("RaceEnd", use =>
        {
            ToRace(use);
            Send(use, BattleRaceEventID.EventID_ShowFinalRankUI, 1);
            Send(use, EventID_FinalCountDown, 7);
            use.Seconds(0.5f);
        }),
        new("RaceResult", use => ToResult(use, "Race", 0L, players.Select((p, i) =>
            new RaceResult(p.ID, p.ID, 0, p.Name, p.Avatar, i + 1, i switch { 0 => 2, 3 => 1, 1 => 3, _ => -2 },
                184_680 + i % 3 * 9120 - i / 3 * 6560, i is 2 or 4 ? 11 : 15)))),
        new("TeamRoom", ToTeamRoom) { Parts = ["TeamRoomPanel"] },
        new("TeamRoomGuest", use =>
        {
            ToTeamRoom(use);
            Send(use, EventID_UpdateLobbyJudgeInfo, false, 0, 5, 5, 0, 13);
        }),
        new("TeamBattle", use =>
        {
            ToTeam(use);
            Hold(use, 62);
            Send(use, EventID_GetStrongholdMaker, 21, Box(21, x: 0.52f));
            Send(use, EventID_RobotAttackSuccess, 0, 100f);
            use.Seconds(0.05f);
        }) { Parts = ["TeamBattlePanel"] },
        new("TeamCapture", use =>
        {
            ToTeam(use);
            use.Press("LeftJoystick");
            use.Move(0, new(30, 120));
            Hold(use, 100);
            use.Seconds(0.3f);
        }),
        new("TeamEnd", use =>
        {
            ToTeam(use);
            // The state is cast because the event's values are boxed: without the cast, the
            // listener would get the enum and not an int.
            Send(use, EventID_JudgeStateChange, (int)BattleJudge.state.GameEnd);
            Send(use, EventID_BattleEnd, Teams.Draw);
            use.Seconds(0.5f);
        }),
        new("TeamResult", use => ToResult(use, "Team", 95, players.Select((p, i) =>
            new TeamResult(p.ID, p.ID / 8, p.Health, 1400 - 300 * i, p.Name, p.Avatar,
                3 - i % 3, i % 3 + 1, 120 - 25 * i)), winner: Teams.Red)),
        Effect("Dizzy", 1501), Effect("Blinded", 1502), Effect("Shielded", 1503), Effect("Faster", 1504),
        new("BattleParameters", use =>
        {
            ToRoom(use, "Arena");
            // The button is switched on by the script, and Run(2) comes before the choice so that
            // the change can take effect.
            use.InFrame(() => use.Find("BattleParamButton").Active = true);
            use.Run(2);
            use.Choose("BattleParamButton");
        }) { Parts = ["BattleParamSettingPanel"] },
        new("BattleAdvanced", use =>
        {
            ToTeamRoom(use);
            use.Choose("AdvancedButton");
        }) { Parts = ["AdvancedPanel"] },
        new("BattleCaptureChoice", use =>
        {
            ToPlay(use, "Arena");
            use.InFrame(() => Array.ForEach(["SkillAngle", "CaptureChoice"], name => use.Scene.Open(name, use.Find("BattlePanel"))));
            use.Seconds(0.5f);
        }),
    ];

    /// <summary>
    /// ToStart returns as soon as the countdown is on the screen, so the pause has to outlast it.
    /// Pages that need a running match build on this.
    /// </summary>
    public static void ToPlay(Headless use, string mode)
    {
        ToStart(use, mode);
        use.Seconds(4.5f);
    }

    /// <summary>
    /// Sends the team along with the player, so callers name just the id: player 9 is sent with
    /// team 1. Without a player, the buff goes to the user.
    /// </summary>
    public static void Buff(Headless use, int buff, bool added = true, int player = 0) =>
        Send(use, EventID_RobotBuff, buff, added, player, player / 8, player);

    static ZylVisionRect Box(int info, float x) => new() { X = x, Y = 0.36f, Width = 0.09f, Height = 0.16f, Info = info };

    /// <summary>
    /// A page in the Arena that differs from its siblings by the buff alone. It stops 0.4 seconds
    /// after the buff is sent.
    /// </summary>
    static Page Effect(string name, int buff) => new($"Battle{name}", use =>
    {
        ToPlay(use, "Arena");
        Buff(use, buff);
        use.Seconds(0.4f);
    })
    { Walk = Walk.Once };

    /// <summary>
    /// Puts the race in the middle of its course before a page adds its own events. The ranking
    /// goes as one text in which a slash ends each entry and commas part its fields.
    /// </summary>
    static void ToRace(Headless use)
    {
        ToPlay(use, "Race");
        Send(use, EventID_GetChekcPointUI, Box(2, x: 0.5f), 1, 3, 5);
        Send(use, EventID_UpdateRealTimeRankUI, "Jonas,8,2,2/Sascha,7,3,0/Milena,6,1,1/Aiko,4,5,3/");
        Send(use, EventID_PublicScreenInfo, BattlePublicScreenInfoType.Surpass,
            "Sascha", BattleData.ColorOf(3), "Milena", BattleData.ColorOf(1));
        use.Seconds(1.2f);
    }

    /// <summary>The page reads the seats themselves, so these are real ones, of machines that aren't there.</summary>
    static void ToTeamRoom(Headless use)
    {
        ToRoom(use, "Team");
        use.InFrame(() =>
        {
            // The user already has a seat from ToRoom, so the others alone get one. Their
            // connection numbers start at 100 to keep clear of the user's.
            foreach (var (id, name, avatar, _) in players.Skip(1))
            {
                var seat = (BattleLobbyPlayerTeam)AutoNetworkManager.Instance!.Room.OwnFor(100 + id)!;
                seat.CmdUpdatePlayerInfo(name, false, false, seat.TeamID, avatar);
                // For id 9 this asks for team 1 and place 1, for id 2 for team 0 and place 2.
                seat.CmdOnRequestChangeIndex(id / 8, id % 8);
            }
            // The first two seats aren't asked to be ready. ToArray takes a copy, so a command
            // that changes the seats can't disturb the loop.
            foreach (var seat in AutoNetworkManager.Instance!.Seats.Skip(2).ToArray()) seat.CmdRequestReady(true);
        });
        use.Seconds(0.5f);
    }

    static void ToTeam(Headless use)
    {
        ToPlay(use, "Team");
        // Tells the screen of the robots before the buffs and strongholds below, which refer to
        // the same ids. Noah has a health of 0 and so shows a robot that is out.
        foreach (var (id, name, avatar, health) in players) Send(use, EventID_SycnRobotInfo, id, id / 8, health, 800f, name, avatar);
        Buff(use, 1503, player: 1);
        Buff(use, 1504, player: 9);
        Send(use, EventID_InitStrongholdStatus, 1, 1, 1, 1);
        Send(use, EventID_HoldStrongholdResult, 8, 1, "Jonas", 22, 100f, 1);
        Send(use, EventID_HoldStrongholdResult, 9, 1, "Milena", 23, 30f, 1);
        // The names are put together from the current language's word for a player, so this line
        // changes with the language.
        Send(use, EventID_PublicScreenInfo, BattlePublicScreenInfoType.Kill,
            $"{Languages.GetTextByKey("menu_player")} 3", Teams.ColorOf(1), $"{Languages.GetTextByKey("menu_player")} 2", Teams.ColorOf(0));
        use.Seconds(0.5f);
    }

    /// <summary>
    /// Lets the user work on stronghold 21. The progress is negated because the sign goes with the
    /// team: team 0 sends -62 for 62, whereas ToTeam sends 100 and 30 for team 1.
    /// </summary>
    static void Hold(Headless use, float progress)
    {
        Send(use, EventID_StrongholdMarkerState, 0, 21, 1);
        Send(use, EventID_HoldStrongholdResult, 0, 0, "Sascha", 21, -progress, 1);
    }

    /// <summary>
    /// The time is an object so that each mode keeps its own type: Race passes a long and Team an
    /// int. A winner is given just where the mode has one.
    /// </summary>
    static void ToResult<T>(Headless use, string mode, object time, IEnumerable<T> results, int? winner = null) where T : class
    {
        ToPlay(use, mode);
        // Stored before the return to the room is sent, so that the results are there when the
        // screen asks for them.
        JudgeData.Store(time, [.. results], winner);
        Send(use, EventID_ReturnToRoom);
        use.Seconds(1.5f);
    }
}
