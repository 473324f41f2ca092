namespace Wheelhouse.Workbench;

/// <summary>Six pupils with gamepads play Arena, Race and Team, each time with another host, and all see the same table.</summary>
sealed class BattleAct : Act
{
    static readonly string[] names = ["Milena", "Jonas", "Aiko", "Lucía", "Noah", "Sascha"];

    readonly List<Contestant> players = [];

    private protected override void Play(Classroom room)
    {
        Pupil[] pupils = [.. names.Select(_ => room.Add())];
        PupilSteps.FirstStart(pupils);
        players.AddRange(pupils.Zip(names, static (pupil, name) => new Contestant(pupil, name)));
        AllClick("Top/customButton");
        foreach (var player in players) player.Pupil.Fill("ViewAccount/NameInputField", player.Name);
        AllClick("ViewAccount/SaveButton", "ButtonEnterBattle");
        foreach (var pupil in pupils) pupil.Arrive("LobbyPanel");
        foreach (var pupil in pupils) pupil.CloseTip("EnterBattle");
        room.Random.Shuffle(pupils);

        PlayMatch("Arena", pupils[0], [.. Less("Time", 2), .. Less("Armor", 8)]);
        CheckFight("Death", "Hit", perHit: 1);
        LeaveRoom(pupils[0]);

        PlayMatch("Race", pupils[1], [.. Less("CheckPoint", 1), .. Less("LAP", 2)]);
        CheckRace(checkpoints: 4);
        LeaveRoom(pupils[1]);

        PlayMatch("Team", pupils[2], [.. Less("GameTime", 2), .. Less("MaxHP", 4), "Stronghold/StrongholdC"]);
        CheckFight("deadnum", "hurt", perHit: 100);
        pupils[2].Check(players.Exists(static player => player.Result("hold") > 0), "somebody has held a stronghold");
        LeaveRoom(pupils[2]);
    }

    static IEnumerable<string> Less(string setting, int times) => Enumerable.Repeat($"{setting}/ButtonSelect/Less", times);

    void AllClick(params ReadOnlySpan<string> paths)
    {
        foreach (string path in paths)
            foreach (var player in players) player.Pupil.Click(path);
    }

    /// <summary>Plays a match from the lobby to the result page.</summary>
    /// <param name="settings">The host's clicks that set the match up.</param>
    void PlayMatch(string mode, Pupil host, string[] settings)
    {
        host.Click($"Create{mode}");
        string join = $"{mode}[{host.Machine.Address}]/Button";
        foreach (var guest in players.Where(player => player.Pupil != host))
        {
            guest.Pupil.Until(() => guest.Pupil.Sees(join));
            guest.Pupil.Hold(seconds: 1.5f);   // another room may just have been there
            guest.Pupil.Click(join);
        }
        foreach (var player in players) player.Pupil.Arrive("RoomPanel");
        if (mode != "Team")
            foreach (var player in players) player.CloseGuide();
        host.Click(settings);
        AllClick("ReadyButton");
        host.Until(() => players.TrueForAll(static player => player.Bot.Plays), seconds: 30);

        foreach (var player in players) player.BeginMatch();
        host.Until(() =>
        {
            foreach (var player in players) player.Watch();
            if (host.Use.Scene.Frame % 3 == 0)
                foreach (var player in players) player.Play(players);
            return players.TrueForAll(static player => player.SeesResult);
        }, seconds: 180, $"the end of {mode}");
        host.Use.Seconds(1);

        string table = players[0].Table;
        foreach (var player in players)
        {
            host.Check(player.Table == table, $"{player.Name} sees the table {player.Table}, and {players[0].Name} sees {table}");
            host.Check(player.Driven > 1, $"{player.Name} has driven in {mode}: {player.Driven} m");
        }
    }

    /// <summary>Each row must tell what the robots felt. Hits on the own team count for nothing.</summary>
    /// <param name="perHit">What a hit adds to the column of hits.</param>
    void CheckFight(string outsColumn, string hitsColumn, int perHit)
    {
        const int InTheLastMoment = 2;   // which may reach the host too late
        players[0].Pupil.Check(players.Exists(player => player.Result(hitsColumn) > 0), "somebody has hit");
        foreach (var player in players)
        {
            int hits = players.Where(other => other.Team != player.Team).Sum(other => other.HitBy.Count(player.ID.Equals));
            player.Pupil.Check(hits - player.Result(hitsColumn) / perHit is >= 0 and <= InTheLastMoment
                && player.Outs - player.Result(outsColumn) is 0 or 1,
                $"{player.Name} has hit {hits} times and was out {player.Outs} times, as in the table {player.Table}");
        }
    }

    void CheckRace(int checkpoints)
    {
        int[] reached = [.. players.Select(static player => player.Result("CheckPointNum"))];
        players[0].Pupil.Check(reached.Max() == checkpoints && reached.Min() > 0, $"checkpoints reached: {string.Join(", ", reached)}");
    }

    /// <summary>Leads from the result page to the lobby. The host goes last, or the others would be told that it has left.</summary>
    void LeaveRoom(Pupil host)
    {
        AllClick("AccountsPanel/Close");
        foreach (var player in players.OrderBy(player => player.Pupil == host)) player.Pupil.Click("RoomPanel/TopBar/BackButton");
        foreach (var player in players) player.Pupil.Arrive("LobbyPanel");
    }
}
