/*
 * Repeats the cockpit's main actions with the simulated robot in place of the connected one. The
 * constructor goes back to the menu and enters again as simulator; the tests then read the virtual
 * robot's attitude, the sounds, the instruments and the notices to see that each action arrived.
 */
using Engine;
using Wheelhouse;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Play;

namespace App.Tests.Cockpit;

public class SimulatorControlsTests : CockpitTest
{
    /// <summary>
    /// IsSimulator has to be set before Enter, and the three seconds let the way to the menu finish
    /// first.
    /// </summary>
    public SimulatorControlsTests()
    {
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(3);
        GlobeValue.IsSimulator = true;
        Enter();
    }

    [Fact]
    public void The_simulated_robot_goes_the_same_ways_and_is_heard_too()
    {
        var robot = UnRealController.Instance!.GetVirtualRobot()!.Machine;
        float heading = robot.Attitude.Yaw;
        List<string> played = [];
        Scene.PlaySound = played.Add;

        Headless.Tap(Key.MouseLeft);
        Scene.Input.Turn(new(50, 50));
        Scene.Input.Press(Key.W);
        Headless.Seconds(0.8f);
        // The remainder brings the difference into -180 to 180, so a turn across the seam still
        // counts as 4 degrees: 50 pixels at 0.08 each.
        Assert.Equal(4, MathF.IEEERemainder(robot.Attitude.Yaw - heading, 360), 0.5);
        Assert.Equal(3.2, robot.Attitude.Pitch, 0.5);
        // W without Shift is half speed, and the motors' sound follows that.
        Assert.Equal(0.5, Application.Current.Part<Sounds>().Motors.Speed, 0.06);
        Assert.Single(played, sound => sound is "shot" or "infrared");
    }

    [Fact]
    public void Its_shot_is_seen_and_felt_and_the_instruments_tell_of_it_from_the_start()
    {
        Assert.Equal(("HP 800", "100%"),
            (K7_HP.Instance!.Node.Get<Text>("Num").Value, Headless.Text("RobotInfoNode/Connecting/Battery/Text")));
        UserSettings.HandheldVibrate.Value = true;
        int shakes = 0;
        // Counts the calls, since one shot must shake the device once and not again in the second
        // frame, though the button is still held.
        Scene.Vibrate = _ => shakes++;
        Scene.Input.Press(Key.MouseLeft);
        Headless.Run(2);
        Assert.Equal(1, shakes);
        Assert.NotEqual(default, Headless.Find($"{Page}/FPVScreen/Screen").Get<Image>()!.Shift);
        Assert.True(Headless.Find("reticleB").Scale.X > 1.2f);

        Scene.Input.Press(Key.Up);
        Headless.Seconds(0.5f);
        Assert.InRange(K7_Fire.Instance!.GimbalPitch, 10, 40);
    }

    /// <summary>Whatever becomes of the real robot meanwhile.</summary>
    [Fact]
    public void It_zooms_and_takes_photos_shows_itself_from_outside_and_says_what_it_cannot_do()
    {
        List<string> toasts = [];
        Toast.ToastAction = (text, _) => toasts.Add(text);
        Assert.False(Headless.Find("Notices/Unlinked").Shown);
        Headless.Tap(Key.MouseRight);
        // Losing the real robot must not end the zoom, as the simulated one does not depend on its
        // link.
        Robot.Drop();
        Headless.Seconds(1);
        Assert.Equal(ViewSinglePlayer.State.Zoom, Headless.Find(Page).Get<ViewSinglePlayer>()!.Current);
        Headless.Tap(Key.MouseRight);
        Assert.True(Headless.Find("CommonMediaPanel").Get<CommonMediaPanel>()!.CanTakePhoto);
        Headless.Tap(Key.T);
        Assert.Equal(CameraMode.TPV, VirtualCamera.Instance!.Mode);

        // Each of these three keys answers with its own toast, while V below puts the same words
        // into the Short notice.
        foreach (var key in (Key[])[Key.F, Key.Q, Key.G]) Headless.Tap(key);
        Assert.Equal(Enumerable.Repeat("The simulated robot can’t do that", 3), toasts);
        Headless.Tap(Key.V);
        Headless.Run(2);
        Assert.Equal("The simulated robot can’t do that", Headless.Text("Short/ContentText"));
    }
}
