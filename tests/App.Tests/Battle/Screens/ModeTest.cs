using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Workbench;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Battle.Screens;

/// <summary>A battle test in a room of any mode, whose robots really drive and shoot.</summary>
public abstract class ModeTest : ScreenTest
{
    protected static BoardSpot Board(char sign) => ArenaPlan.Markers.First(board => board.Id == MarkerIds.Of(sign));

    protected static BattleDriver Driver(Contestant player) => new(player.App.Scene, player.Robot);

    /// <summary>The results that its robot was told since the last look.</summary>
    protected static string Result(Contestant player) => string.Concat(player.Told(ZylVyrmekSystemGameEnd).Select(json => json[^2]));

    protected static string? Banner(Contestant player) =>
        player.App.Headless.Find("ResultPanel") is { Shown: true } banner ? banner.Get<Text>("Content/Label").Value : null;

    protected static string[] Notices(Contestant player) => Rows(player.App.Headless, "PublicScreen");

    /// <summary>P0 opens a room; all others that are in the lobby join it, and all guides are closed.</summary>
    protected void Open(string mode)
    {
        P[0].Create(mode);
        foreach (var guest in P.Skip(1))
        {
            guest.Heard = null;
            Join(guest, P[0]);
        }
        Seconds(1);
        foreach (var player in P.Where(player => player.App.Scene.All<GuidePanel>().Any())) player.App.Headless.Tap(Key.Escape);
    }

    protected void Open(string mode, int players)
    {
        ToLobby(players);
        Open(mode);
    }

    /// <summary>Drives each robot to its board, until something has happened.</summary>
    protected void Drive(Func<bool> happened, double seconds, params (Contestant Player, Func<BoardSpot> Goal)[] robots)
    {
        var drivers = robots.Select(robot => (Driver: Driver(robot.Player), robot.Goal)).ToList();
        Until(() =>
        {
            drivers.ForEach(each => each.Driver.DriveTo(each.Goal()));
            return happened();
        }, seconds);
        drivers.ForEach(each => each.Driver.Rest());
    }

    protected void FaceOff(Contestant shooter, Contestant target)
    {
        shooter.Robot.Body.PlaceAt(new("", -0.5f, -4.8f, 90));
        target.Robot.Body.PlaceAt(new("", 1, -4.8f, -90));
        Seconds(0.6f);
    }

    protected void Fire(Contestant shooter, int times)
    {
        for (int i = 0; i < times; i++)
        {
            shooter.Control.SendFire(1);
            shooter.Control.SendFire(0);
            Seconds(0.3f);
        }
    }

    protected void ToResultPage()
    {
        Until(() => P.TrueForAll(player => player.App.Scene.FindByName("AccountsPanel") is { Shown: true }), seconds: 6);
        Seconds(0.2f);
    }
}
