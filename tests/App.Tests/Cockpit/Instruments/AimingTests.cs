/*
 * Checks that the reticle, the heat ring, the gimbal scales and the health bar follow what the
 * robot reports. The tests push values as the robot would send them, or drive the virtual robot,
 * let frames run and read positions, colours and texts from the scene. Positions count from the
 * middle of the picture, so they shift with zoom, window shape and display setting.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Cockpit;

/// <summary>The reticle and the scales.</summary>
public sealed class AimingTests : CockpitTest
{
    /// <summary>
    /// Looked up at each use, so it finds the mark that is in the scene at that moment.
    /// </summary>
    AimMark Round => Headless.Find("Reticle/reticleA").Get<AimMark>()!;
    AimMark Cross => Headless.Find("Reticle/reticleB").Get<AimMark>()!;

    static void Near(Vector2 expected, Vector2 found) => Assert.True(Vector2.Distance(expected, found) < 0.5f, $"{found}, not {expected}");

    void PushSight(int x, int y) =>
        Push(ZylVyrmekSystemSightBeadPosition, $$"""{"zoomOutSightBeadPositionX":{{x}},"zoomOutSightBeadPositionY":{{y}}}""");

    [Fact]
    public void The_reticle_and_the_heat_ring_follow_sight_zoom_and_window()
    {
        // 5000 is the middle, so 7500 lies a quarter of the picture to the right: 480 of 1920.
        PushSight(7500, 5000);
        At(480, 0);
        Push(ZylCameraDigitalZoomFactor, "20");
        At(320, 0);
        PushSight(7500, 4000);
        At(960, -216);
        Push(ZylCameraDigitalZoomFactor, "400");
        At(0, 0);
        Push(ZylCameraDigitalZoomFactor, "100");
        Scene.Resize(1024, 768);
        // In this taller window the picture covers the height at 2560 by 1440, which gives 640 and
        // -144. Full display fits it to the width at 1920 by 1080, hence 480 and -108.
        At(640, -144);
        UserSettings.FPVFullDisplay.Value = true;
        At(480, -108);

        void At(float x, float y)
        {
            Headless.Run(2);
            foreach (var node in (Node[])[Cross.Node, Round.Node, Headless.Find("HeatGauge/temperature")]) Near(new(x, y), node.Pos);
        }
    }

    [Fact]
    public void A_reticle_can_ask_the_robot_where_it_hits()
    {
        var reticle = Headless.Find("Reticle").Get<Reticle>()!;
        ControllerFactory.Current.SendSightRect(new(0.5f, 0));
        Headless.Run(3);
        // Moves the mark to the middle by hand, so that it can be back at 480 only through the
        // answer that Connect fetches: 0.5 of half the width, 960.
        reticle.SetReticleOffset(default);
        reticle.Run(reticle.Connect());
        Headless.Run(3);
        Near(new(480, 0), Cross.Node.Pos);
    }

    [Fact]
    public void The_reticle_has_the_chosen_form_flashes_with_a_shot_and_is_gone_under_the_safety_lock()
    {
        // Forms 0 and 7 use the round mark and 1 the cross. The loop must end with 1, as the rest
        // of the test looks at the cross.
        foreach (var (form, cross) in ((int, bool)[])[(0, false), (7, false), (1, true)])
        {
            UserSettings.ReticleType.Value = form;
            Assert.Equal((!cross, cross), (Round.Running, Cross.Running));
        }

        var rest = Cross.Color;
        // A reported shot turns the mark to the danger colour at one and a half times its size,
        // and within a second it is back at rest.
        Push(ZylVyrmekWaterGunShootFrequency, "1");
        Assert.Equal((Scene.Templates.Theme.Color("danger"), 1.5f), (Cross.Color, Cross.Node.Scale.X));
        Headless.Seconds(1);
        Assert.Equal((rest, 1), (Cross.Color, Cross.Node.Scale.X));

        GameRules.Alone.Gun.Value = ZylGunType.WaterGun;
        UserSettings.SafeMode.Value = true;
        Scene.Input.Press(Key.MouseLeft);
        // With the button held, a pitch of 10.5 hides the mark, while exactly 10.0 still shows it.
        foreach (var (pitch, shown) in ((string, bool)[])[("10.5", false), ("10.0", true)])
        {
            Push(ZylGimbalAttitude, $$"""{"pitch":{{pitch}}}""");
            Headless.Run();
            Assert.Equal(shown, Cross.Running);
        }
    }

    [Fact]
    public void The_scales_show_by_their_setting_and_turn_the_short_way_with_the_gimbal()
    {
        Assert.False(Headless.Find("GimbalScales").Shown);
        Push(ZylGimbalAttitude, """{"pitch":10,"yaw":-20}""");
        UserSettings.FPVGimbalScaleEnable.Value = true;
        Headless.Run();
        // Ten degrees are 64 units here, so at pitch 10 the number 20 stands 64 from the pointer.
        // The top scale is tighter: at yaw -20 the 0 is 28 away.
        Assert.Equal(["−10 -128", "0 -64", "10 0", "20 64", "30 128"], Numbers("Left"));
        Assert.Equal(Numbers("Left"), Numbers("Right"));
        Assert.Equal(["−90 -99", "0 28", "90 156"], Numbers("Top"));

        Push(ZylGimbalAttitude, """{"yaw":170}""");
        Headless.Seconds(0.5f);
        Push(ZylGimbalAttitude, """{"yaw":-170}""");
        // From 170 to -170 the short way is 20 degrees across 180, so 180 passes the pointer; the
        // long way would lead through 0.
        Assert.Contains("180 0", Numbers("Top"));
        Headless.Seconds(0.5f);
        // At rest the yaw equals 190, so 180 lies 10 degrees to the left, which is 14 units, and
        // −90, the same as 270, lies 80 degrees to the right at 114.
        Assert.Equal(["−90 114", "90 -142", "180 -14"], Numbers("Top"));
    }

    [Fact]
    public void Scales_and_health_hear_a_simulated_robot_that_comes_after_the_page()
    {
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(3);
        GlobeValue.IsSimulator = true;
        UserSettings.FPVGimbalScaleEnable.Value = true;
        Enter();
        var robot = UnRealController.Instance!.GetVirtualRobot()!;
        robot.MaxHP = 800;
        robot.HP = 200;
        robot.Machine.TurnGimbal(20, 0, 0.5f);
        // Switched off so that its own requests do not interfere with the turn ordered above.
        Scene.All<K7_Joystick>().Single().Enabled = false;
        Headless.Seconds(1);
        // A speed of 20 for half a second makes 10 degrees; the bar below shows 200 of 800, a
        // quarter.
        Assert.InRange(Headless.Find("GimbalScales/Left/Image").Get<MovingScale>()!.Shown, 9, 11);
        Assert.Equal(("HP 200", 0.25f), (Headless.Text("Health/Num"), Headless.Find("Health/HPLine").Get<HealthBar>()!.Value));
    }

    /// <summary>Each number that can be read, with its distance from the pointer.</summary>
    string[] Numbers(string scale) =>
    [
        .. from number in Headless.Find($"GimbalScales/{scale}/Image").GetAll<Text>(hidden: false)
           where number.Node.Get<CanvasGroup>()!.Alpha > 0
           select $"{number.Value} {(int)MathF.Round(scale == "Top" ? number.Node.Pos.X : number.Node.Pos.Y)}",
    ];
}
