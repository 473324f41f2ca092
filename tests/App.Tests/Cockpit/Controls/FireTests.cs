/*
 * Checks when the fire command reaches the robot and what is heard of it. Input comes from mouse,
 * fingers or the robot's own gamepad, and each call of Frame lets one frame pass and returns what
 * was sent in it. The order of inputs and frames therefore matters: what happens between two calls
 * is seen by the application as one step.
 */
using Engine;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Engine.PointerPhase;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace App.Tests.Cockpit;

public class FireTests : ControlsTest
{
    static void SetGun(int gun) => GameRules.Alone.Gun.Value = (ZylGunType)gun;

    [Fact]
    public void Safe_mode_holds_beads_back_above_ten_degrees_and_says_so_each_second()
    {
        List<long> toasts = [];
        List<bool> locks = [];
        // Notes the frame instead of the time, so that the gaps can be worked out at 60 frames a
        // second.
        Toast.ToastAction = (_, _) => toasts.Add(Scene.Frame);
        EventMachine.Register(Wheelhouse.Cockpit.ElementEventID.Event_SafeModeLock, args => locks.Add((bool)args[0]!));
        SetGun(0);
        Input.Press(Key.MouseLeft);
        Assert.True(FiresAt("30"));
        UserSettings.SafeMode.Value = true;
        Assert.False(Frame().Fire);
        // Exactly ten degrees still fires; 10.5 below does not.
        Assert.True(FiresAt("10.0"));
        // Lets the second since the last toast run out, so that the next one comes at once.
        Headless.Seconds(1);

        toasts.Clear();
        long start = Scene.Frame + 1;
        Assert.False(FiresAt("10.5"));
        Headless.Seconds(2.5f);
        Assert.Equal([0, 1, 2], toasts.Select(frame => Math.Round((frame - start) / 60.0, 1)));

        SetGun(1);
        Assert.True(Frame().Fire);
        // The event marks changes only: locked at 30 degrees, free at 10, locked at 10.5, free
        // with the other gun, which safe mode doesn't hold back.
        Assert.Equal([true, false, true, false], locks);

        bool FiresAt(string pitch)
        {
            Push(ZylGimbalAttitude, $$"""{"pitch":{{pitch}}}""");
            return Frame().Fire;
        }
    }

    [Fact]
    public void The_shortest_click_or_tap_is_one_shot_but_none_that_was_meant_for_the_page()
    {
        Input.Press(Key.MouseLeft);
        // Press and release come before any frame, so the click must be remembered for one frame
        // and then forgotten.
        Input.Release(Key.MouseLeft);
        Assert.Equal([true, false], [Frame().Fire, Frame().Fire]);

        Input.Press(Key.Tab);
        Headless.Run();
        Input.Press(Key.MouseLeft);
        // Tab is up again before the frame runs, but the click began while it was held and must
        // not fire.
        Input.Release(Key.Tab);
        Assert.Equal([false, false], [Frame().Fire, Frame().Fire]);

        Finger(0, Down, "RightFire", up: -120);
        Assert.False(Frame().Fire);
        Finger(1, Down, "LeftFire");
        Finger(1, Up, "LeftFire");
        Assert.Equal([true, false], [Frame().Fire, Frame().Fire]);
    }

    [Fact]
    public void A_firm_press_fires_in_place_of_the_buttons_on_a_screen_that_feels_it()
    {
        // Full pressure fires with the button still shown. A lower reading of 0.55 hides it and is
        // too weak to fire, while 0.65 is enough, even on the rocker.
        UserSettings.ForceTouch.Value = true;
        Finger(0, Down, "RightFire");
        Assert.True(Frame().Fire && Headless.Find("RightFire").Shown);
        Finger(0, Move, "RightFire", pressure: 0.55f);
        Assert.False(Frame().Fire || Headless.Find("RightFire").Shown);
        Finger(1, Down, "HandleRocker", pressure: 0.65f);
        Assert.True(Frame().Fire);
        Finger(1, Up, "HandleRocker", pressure: 0.65f);
        Assert.False(Frame().Fire);
    }

    [Theory]
    [InlineData(Event_GamePadFire)]
    [InlineData(Event_GamePadMouseLeftButton)]
    public void The_robots_gamepad_fires_until_it_is_gone_or_the_window_loses_the_focus(CommonEventID button)
    {
        Push(ZylVyrmekGamePadConnection, "true");
        EventMachine.SendEvent(button, true);
        Assert.Equal([true, true], [Frame().Fire, Frame().Fire]);
        Input.Focus(false);
        Assert.False(Frame().Fire);

        // Regaining the focus doesn't resume the fire; the button has to be reported again.
        Input.Focus(true);
        EventMachine.SendEvent(button, true);
        Assert.True(Frame().Fire);
        // No frame runs between losing and regaining the gamepad, so the loss itself has to
        // release the button.
        Push(ZylVyrmekGamePadConnection, "false");
        Push(ZylVyrmekGamePadConnection, "true");
        Assert.False(Frame().Fire);
    }

    [Fact]
    public void Shots_are_heard_and_the_motors_follow_the_wheels()
    {
        var motors = Application.Current.Part<Sounds>().Motors;
        List<string> played = [];
        Scene.PlaySound = played.Add;
        foreach (int gun in (int[])[0, 1])
        {
            SetGun(gun);
            Headless.Tap(Key.MouseLeft);
        }
        Assert.Equal(["shot", "infrared"], played);

        Input.Press(Key.W);
        Headless.Seconds(0.8f);
        // W without Left Shift is half speed, and the motors need time to reach it, hence the wait
        // and the tolerance.
        Assert.Equal(0.5, motors.Speed, 0.06);
        Assert.True(motors is { Gimbal: < 0.01f, Volume: 1 });
        Input.Release(Key.W);
        Headless.Seconds(1.5f);
        Assert.Equal(0, motors.Speed, 0.01);

        Input.Press(Key.Up);
        Headless.Seconds(0.3f);
        Assert.Equal(0.24, motors.Gimbal, 0.03);
        Input.Press(Key.Left);
        Headless.Seconds(0.8f);
        // Turning alone moves the wheels too, but more slowly than driving.
        Assert.InRange(motors.Speed, 0.1f, 0.3f);
        Headless.Find(Page).DestroyNow();
        // No frame follows the removal of the page, so it must silence the motors itself.
        Assert.Equal(0, motors.Speed);
    }
}
