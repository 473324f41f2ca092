/*
 * Follows the ways of driving and aiming, by keys, mouse, thumbs, gamepad and gyroscope, from the
 * raw event to what the robot is asked or does. Some tests compare one frame's request through
 * Frame() and Asked(); others let the simulated robot run and measure its speed or attitude.
 * Events stay in force between frames, so each expectation includes what earlier lines left held.
 */
using System.Numerics;
using Engine;
using Wheelhouse;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Engine.PointerPhase;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Cockpit;

public class StickTests : ControlsTest
{
    /// <summary>
    /// W raises the end of the word from 0x400 to 0x54A, a step of 330, and with Shift to 0x694, a
    /// step of 660; the expected speed doubles likewise from 0.75 to 1.5.
    /// </summary>
    [Theory]
    [InlineData(0x080100200400, 0, 0, false)]
    [InlineData(0x18010020054A, 0, 0.75, false, Key.W)]
    [InlineData(0x180100200694, 0, 1.5, false, Key.W, Key.LeftShift)]
    [InlineData(0x1801002A5400, 0.75, 0, false, Key.D)]
    [InlineData(0x298D00200400, 0, 0, true, Key.Right)]
    public void Keys_reach_the_robot_in_their_own_frame_and_it_stops_when_they_are_let_go(
        ulong word, float right, float forward, bool turns, params Key[] keys)
    {
        float heading = Robot.Body.Attitude.Yaw;
        foreach (var key in keys) Input.Press(key);
        // The same three words must go out in each of the 45 frames, as long as the keys are held.
        for (int i = 0; i < 45; i++)
            Assert.Equal([(ZylGimbalControlMode, 0), (ZylMainControllerVirtualStick, word), (ZylVyrmekWaterGunWaterGunFire, 0)], Words());
        // The body's speed has forward first and right second, the other way round from the
        // parameters.
        Assert.InRange(Vector2.Distance(new(forward, right), Robot.Body.Speed), 0, 0.1f);
        Assert.InRange(MathF.IEEERemainder(Robot.Body.Attitude.Yaw - heading, 360), turns ? 55 : -1, turns ? 70 : 1);

        foreach (var key in keys) Input.Release(key);
        Headless.Seconds(1);
        Assert.InRange(Robot.Body.Speed.Length(), 0, 0.02f);
    }

    [Fact]
    public void The_view_follows_the_whole_way_of_the_mouse_however_fast_but_not_while_the_pointer_shows()
    {
        // 30 frames of 10 pixels make 300, at 0.08 degrees each 24; the next line gives the same
        // way back in a single frame and must turn as far.
        Assert.Equal(new(24, 6), Turned(frames: 30, new(10, 3)));
        Assert.Equal(new(-24, -6), Turned(frames: 1, new(-300, -90)));
        // 1200 pixels are worth 96 degrees, whether they come in 30 frames, 6 or 1, so a fast move
        // must not be cut off.
        foreach (int frames in (int[])[30, 6, 1]) Assert.InRange(Turned(frames, new(1200f / frames, 0)).X, 95, 99);

        Input.Press(Key.Tab);
        Headless.Run();
        Assert.Equal(PointerMode.Confined, Window.Pointer);
        Assert.Equal(default, Turned(frames: 5, new(200, 50)));
        Input.Release(Key.Tab);
        // What the mouse moved while the pointer showed must not be made up for after the key is
        // released.
        Assert.Equal(default, Turned(frames: 5, default));

        // Only the yaw doubles, from 24 to 48; the pitch keeps its own sensitivity.
        UserSettings.GimbalYawSensitivity[ControllerType.CT_MouseKeyboard].Value = 100;
        Assert.Equal(new(48, 6), Turned(frames: 30, new(10, 3)));

        Vector2 Turned(int frames, Vector2 pixels)
        {
            var before = Robot.Body.Attitude;
            for (int i = 0; i < frames; i++)
            {
                Input.Turn(pixels);
                Headless.Run();
            }
            // The gimbal may still be on its way after the last frame, so it gets a second to
            // arrive before it is measured.
            Headless.Seconds(1);
            var now = Robot.Body.Attitude;
            return Vector2.Round(new(MathF.IEEERemainder(now.Yaw - before.Yaw, 360), now.Pitch - before.Pitch));
        }
    }

    [Fact]
    public void The_left_thumb_drives_by_its_way_and_no_second_finger_disturbs_it()
    {
        Finger(0, Down, "LeftJoystick");
        Finger(0, Move, "LeftJoystick", right: 100);
        Assert.Equal(Asked(right: 61), Frame());
        Assert.True(Middle("LeftJoystick/Stick").X > Middle("HandleRocker").X + 40);

        // The second finger lands on the rocker and lifts far away, yet the first one keeps the
        // stick.
        Finger(1, Down, "HandleRocker");
        Finger(1, Up, "HandleRocker", up: 300);
        Assert.Equal(Asked(right: 61), Frame());

        // Beyond the edge only the direction counts: 300 and -400 have the length 500, which
        // leaves 60 and -80 of 100.
        Finger(0, Move, "LeftJoystick", right: 300, up: -400);
        Assert.Equal(Asked(right: 60, forward: -80), Frame());
        Finger(0, Up, "LeftJoystick");
        Assert.Equal(Asked(), Frame());
    }

    [Fact]
    public void The_right_thumb_aims_while_it_moves_also_beside_a_finger_that_fires()
    {
        Finger(0, Down, "RightJoystick");
        Finger(0, Move, "RightJoystick", right: 22, up: 22);
        Assert.Equal(Asked(turn: 50, up: 40), Frame());
        // The finger is still down but has not moved since the last frame, and aiming takes the
        // movement, not the place.
        Assert.Equal(Asked(), Frame());

        Finger(1, Down, "RightFire");
        // The sideways offset falls back to 0, so the finger has moved 22 to the left and the turn
        // becomes -50; its height is unchanged.
        Finger(0, Move, "RightJoystick", up: 22);
        Assert.Equal(Asked(turn: -50, fire: true), Frame());
        Finger(1, Up, "RightFire");
        Finger(0, Move, "RightJoystick");
        Assert.Equal(Asked(up: -40), Frame());
    }

    [Fact]
    public void A_gamepad_that_rests_askew_asks_for_nothing_and_full_sticks_for_all()
    {
        // The button makes the gamepad the current device without asking for anything, so the 0.12
        // below is judged as its resting play.
        Input.Gamepad(Pad, PadButton.LeftStick, true);
        Input.Gamepad(Pad, PadAxis.LeftX, 0.12f);
        Input.Gamepad(Pad, PadAxis.RightY, -0.12f);
        Assert.Equal(Asked(), Frame());
        Input.Gamepad(Pad, PadAxis.LeftX, -1);
        Input.Gamepad(Pad, PadAxis.RightY, 1);
        Assert.Equal(Asked(right: -100, up: 40), Frame());
        Input.Gamepad(Pad, PadAxis.RightY, 0);
        Input.Gamepad(Pad, PadAxis.RightX, 0.5f);
        Assert.Equal(Asked(right: -100, turn: 25), Frame());
    }

    [Fact]
    public void A_page_can_weaken_the_sticks_and_still_hears_them_whole()
    {
        // Scales each component of the sticks: right is halved from 100 to 50 and aiming falls to
        // nothing, while listeners still get the full 1 and 0.24.
        K7_Joystick.Instance!.JoystickSize = new(0.5f, 0, 0, 0);
        object? heard = null;
        EventMachine.Register(ElementEventID.Event_JoystickValue, args => heard = args[0]);
        foreach (var key in (Key[])[Key.D, Key.LeftShift, Key.Up]) Input.Press(key);
        Assert.Equal(Asked(right: 50), Frame());
        Assert.InRange(Vector4.Distance(new(1, 0, 0, 0.24f), (Vector4)heard!), 0, 0.001f);
    }

    [Fact]
    public void A_machine_in_the_hand_aims_by_its_gyroscope_which_runs_only_while_it_is_needed()
    {
        var sensors = new Sensors { Rotation = new(6, -6, 0) };
        Outside.Current.Motion = sensors;
        // The panel is opened anew now that the sensors are in place, and at the back so that it
        // does not cover the page.
        Headless.Find("JoystickPanel").DestroyNow();
        Scene.Open("JoystickPanel", Headless.Find(Page)).ToBack();
        Finger(0, Down, "RightJoystick");
        Assert.Equal((Asked(), false), (Frame(), sensors.Gyroscope));

        UserSettings.Gyro.Value = true;
        // The tuple runs the frame first and reads the gyroscope after it, so the switch must
        // happen within that frame.
        Assert.Equal((Asked(turn: 70, up: 50), true), (Frame(), sensors.Gyroscope));
        Headless.Find("JoystickPanel").DestroyNow();
        Assert.False(sensors.Gyroscope);
    }

    /// <summary>
    /// Reports a fixed rotation and keeps the Gyroscope flag as it was last set, which lets the
    /// test see when the sensor is wanted.
    /// </summary>
    sealed class Sensors : IMotionSensors
    {
        public Vector3? Acceleration => null;
        public Vector3? Attitude => null;
        public Vector3? Rotation { get; init; }
        public float UpdateInterval { get; set; }
        public bool Gyroscope { get; set; }
    }
}
