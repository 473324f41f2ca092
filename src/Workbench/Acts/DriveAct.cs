/*
 * Plays one pupil's session with a virtual robot as a single chain, in which each step starts on
 * the screen where the one before ended. Play pairs the robot over the router, sets a speed and a
 * gun from the menu, and goes on in the cockpit to the shooting level and the pursuit. The steps
 * share only the Pupil, whose waits and checks throw when the program doesn't respond as expected.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Computer;
using Wheelhouse.Control;
using Wheelhouse.Virtual;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>Pairs over the router, changes speed and gun, drives, clears a level of the shooting challenge and follows a figure.</summary>
sealed class DriveAct : Act
{
    private protected override void Play(Classroom room)
    {
        var pupil = room.Add();
        // Start hands this flag on, and FirstStart calls Start, so it has to be set before.
        pupil.OpensPorts = true;
        PupilSteps.FirstStart(pupil);
        Pair(pupil);

        // CheckTopSpeed allows a tenth either way: Slow passes from 0.72 to 0.88 m/s, far from
        // Fast's 2.5.
        var (level, speed) = room.Pick(PupilSteps.SpeedLevels);
        pupil.OpenSettings("Control", $"MoveSpeedNode/TapToggle/{level}", "WaterGunModeNode/TapToggle/Beads");
        pupil.Confirm("popup_guntype_watergun_warring_desc", seconds: 1);
        pupil.Click("ViewSetting/Back");
        pupil.EnterCockpit();
        pupil.CheckTopSpeed(speed);
        pupil.Tap(Key.MouseLeft);
        pupil.CloseTip("SingleShootWaterGun");
        pupil.Check(pupil is { Shots: 1, Robot.Body.Gun: ZylGunType.WaterGun });

        ClearFirstLevel(pupil);
        Follow(pupil);
        pupil.Check(IsLinkedOverRouter(pupil));
    }

    static void Pair(Pupil pupil)
    {
        // A link that existed already would satisfy the waits below without any pairing.
        pupil.Check(!IsLinkedOverRouter(pupil));
        pupil.Click("ViewMenu/Top/Status", "StationModeCell", $"WirelessPanel/Viewport/Content/{MachineWiFi.RouterName}");
        pupil.Use.Type("robots4all");
        pupil.Tap(Key.Return);
        pupil.Click("ConnectPopConnectToWifi/ConnectSubPage/ComfirmBtn");
        pupil.Until(() => pupil.Robot.Get<WiFiModule>().Router is not null);
        // Datagrams take real time
        new WebUser(pupil.Use).Await(() => IsLinkedOverRouter(pupil), "the pairing");
        pupil.Until(() => !pupil.Sees("ViewQXConnection"));
    }

    /// <summary>
    /// Asks both ends: the robot must be on the named router and done pairing, and the program's
    /// controller must be connected in station mode.
    /// </summary>
    static bool IsLinkedOverRouter(Pupil pupil) =>
        pupil.Robot.Get<WiFiModule>() is { Router.Name: MachineWiFi.RouterName, IsPairing: false }
        && ControllerFactory.Current.IsConnect && ControllerFactory.Current.GetLinkMode() == LinkMode.Station;

    /// <summary>A level has three sets of cards, and each of the first level's sets has three cards.</summary>
    static void ClearFirstLevel(Pupil pupil)
    {
        const int Cards = 9;
        var player = new Marksman(pupil.Use);
        player.OpenCard(Marksman.Shooting);
        player.Start(Marksman.Shooting);
        // The gun check has fired before, so shots count from here.
        int shots = pupil.Shots;
        for (int hit = 0; hit < Cards; hit++) player.HitNext(thinkSeconds: 0.3f + pupil.Room.Random.NextSingle() / 2);
        pupil.Until(() => pupil.Use.Text("LevelPanel/Level") == "2 - 1");
        // Nine cards give 900 points, 100 each, and a single miss would make the shots exceed the
        // cards.
        pupil.Check(pupil.Use.Text("ScorePanel/Score") == "900" && pupil.Shots == shots + Cards);
        pupil.Tap(Key.Escape);
        pupil.Click(Pupil.Yes);
        pupil.Until(() => pupil.Sees("PauseButton"));
    }

    /// <summary>No key is touched while the robot keeps up with a figure that walks on.</summary>
    static void Follow(Pupil pupil)
    {
        pupil.Tap(Key.F);
        pupil.CloseTip("SingleTracking");
        pupil.Until(() => pupil.Use.Scene.FindByName("HeadAndShoulderStandy") is not null);
        pupil.Tap(Key.Return);
        pupil.Tap(Key.Return);
        float driven = 0;
        // Adds up the way second by second, since a robot that goes 1 m out and back has driven 2
        // m but ends where it began.
        for (int second = 0; second < 30; second++)
        {
            var before = pupil.Place();
            pupil.Use.Seconds(1);
            driven += Vector3.Distance(before, pupil.Place());
        }
        var figures = pupil.Robot.Body.Scene.All<FigureModel>();
        // The nearest figure must be 1.3 to 3.3 m away.
        pupil.CheckNear(figures.Min(figure => Vector3.Distance(figure.Node.WorldPosition, pupil.Place())), 2.3f, 1);
        pupil.Check(driven > 3 && pupil.Use.Scene.FindByName("Follow_2") is not null, $"it still follows, and has driven {driven} m");
    }
}
