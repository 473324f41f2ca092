/*
 * Feeds keys, mouse, gamepad and finger events into one simulated Input and checks which device
 * the cockpit then takes as current, which hints it draws and what it asks of the robot. Asked()
 * without arguments stands for a frame that asks for nothing, and Frame() yields what a frame
 * really asked. The tests depend on order, because pressed keys and pushed axes stay as they are
 * until an event changes them. Later steps therefore build on input that earlier steps left held.
 */
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.ControllerType;

namespace App.Tests.Cockpit;

public class InputDeviceTests : ControlsTest
{
    [Theory]
    [InlineData(CT_Touchscreen, "focus")]
    [InlineData(CT_Touchscreen, "key")]
    [InlineData(CT_Touchscreen, "robot's gamepad")]
    [InlineData(CT_Touchscreen, "there and back")]
    [InlineData(CT_Touchscreen, "lock")]
    [InlineData(CT_BluetoothJoystick, "focus")]
    [InlineData(CT_BluetoothJoystick, "key")]
    [InlineData(CT_BluetoothJoystick, "unplugged")]
    [InlineData(CT_MouseKeyboard, "focus")]
    [InlineData(CT_MouseKeyboard, "robot's gamepad")]
    public void Nothing_stays_held(ControllerType device, string after)
    {
        // Charge has to come first: it leaves the device with input held, so that the interruption
        // below has something to end.
        Charge(device);
        switch (after)
        {
            case "focus": Input.Focus(false); break;
            case "key": Input.Press(Key.Z); break;
            case "unplugged": Input.GamepadLost(Pad); break;
            case "robot's gamepad": Push(ZylVyrmekGamePadConnection, "true"); break;
            // The device ends as it began, so comparing the last value with the first would miss
            // the change; the held input must go at the switch itself.
            case "there and back": foreach (var next in (ControllerType[])[CT_MouseKeyboard, device]) Device = next; break;
            // The lock is taken and given back with no frame in between, so the input has to be
            // dropped when the lock changes and not when a frame finds it held.
            case "lock": new RobotLock { Held = true }.Held = false; break;
        }
        if (after == "focus") Input.Turn(new(30, 0));   // the mouse passes over a window in the background
        Assert.Equal(Asked(), Frame());
        // Focus returns in each case, and what was held before must not come back to life with it.
        Input.Focus(true);
        Assert.Equal(Asked(), Frame());
    }

    [Fact]
    public void The_device_and_its_hints_follow_what_was_taken_up_last()
    {
        Shows(CT_MouseKeyboard, "KeyHints/Keys");
        Input.Gamepad(Pad, PadAxis.LeftX, 0.6f);
        Shows(CT_BluetoothJoystick, "KeyHints/Gamepad");
        // The stick still stands at 0.6, so even 50 pixels of mouse travel do not take the device
        // over.
        Input.Turn(new(50, 0));   // the desk shakes while the gamepad is in use
        Shows(CT_BluetoothJoystick, "KeyHints/Gamepad");

        Finger(0, PointerPhase.Down, "RightJoystick");
        Finger(0, PointerPhase.Up, "RightJoystick");
        Shows(CT_Touchscreen, "HandleRocker", "LeftFire", "RightJoystick/Fire");
        Input.Gamepad(Pad, PadAxis.LeftX, 0);   // it is only let go
        // With the stick at rest the mouse may take over, but one pixel each way is too little;
        // the 50 pixels below are enough.
        Input.Turn(new(1, 1));
        Shows(CT_Touchscreen, "HandleRocker", "LeftFire", "RightJoystick/Fire");
        Input.Turn(new(50, 0));
        Shows(CT_MouseKeyboard, "KeyHints/Keys");

        Input.Gamepad(Pad, PadButton.LeftStick, true);
        Shows(CT_BluetoothJoystick, "KeyHints/Gamepad");
        Input.GamepadLost(Pad);
        Shows(CT_MouseKeyboard, "KeyHints/Keys");

        // Once the robot reports its own gamepad, a key press no longer brings the keyboard back,
        // and none of the listed hints is left on the screen.
        Push(ZylVyrmekGamePadConnection, "true");
        Input.Press(Key.W);
        Shows(CT_GamepPad);

        void Shows(ControllerType device, params string[] pieces)
        {
            Headless.Run(2);
            // Where keeps this order, so callers must name their pieces in it; comparing the whole
            // list catches a piece too many as well as one missing.
            string[] all = ["KeyHints/Keys", "KeyHints/Gamepad", "HandleRocker", "LeftFire", "RightJoystick/Fire"];
            Assert.Equal(device, Device);
            Assert.Equal(pieces, all.Where(piece => Headless.Find(piece).Shown));
        }
    }

    [Fact]
    public void Driving_leaves_the_buttons_alone_even_those_of_a_prompt_that_comes_meanwhile()
    {
        var focus = Scene.Focus.Current;
        foreach (var key in (Key[])[Key.W, Key.A, Key.S, Key.D, Key.Up, Key.Left, Key.Down, Key.Right, Key.Tab]) Headless.Tap(key);
        Input.Gamepad(Pad, PadAxis.LeftX, -1);
        Input.Gamepad(Pad, PadAxis.RightTrigger, 1);
        // This key and the stick at -1 are still held when the prompt opens below, which is the
        // case under test.
        Input.Press(Key.Left);
        Headless.Seconds(1);
        Assert.Same(focus, Scene.Focus.Current);

        InfoShow.ShowSelectPrompt("Leave?", () => { }, () => { });
        Headless.Run();
        focus = Scene.Focus.Current;
        for (int i = 0; i < 60; i++)
        {
            Input.Press(Key.Left);   // it repeats
            Headless.Run();
            Assert.Same(focus, Scene.Focus.Current);
        }
        // The stick must pass through rest for a frame before a push counts as new; only then does
        // it move the focus within the prompt.
        Input.Gamepad(Pad, PadAxis.LeftX, 0);
        Headless.Run();
        Input.Gamepad(Pad, PadAxis.LeftX, -1);
        Headless.Run();
        Assert.NotSame(focus, Scene.Focus.Current);

        Headless.Tap(Key.Escape);
        Headless.Seconds(1);
        Assert.Equal((PointerMode.Locked, false), (Window.Pointer, Scene.Focus.Visible));
    }

    [Fact]
    public void Keys_act_by_their_places_and_the_caps_show_what_a_French_keyboard_has_there()
    {
        // Maps a place, named by its key on an American keyboard, to the key found there: W and Z
        // change places, and so do A and Q.
        Input.KeyAt = static place => place switch { Key.W => Key.Z, Key.Z => Key.W, Key.A => Key.Q, Key.Q => Key.A, _ => place };
        List<string> toasts = [];
        Toast.ToastAction = (text, _) => toasts.Add(text);
        // On this layout the key W lies at the place of Z, so it does not drive. Z and Q lie at
        // the places of W and A and give forward 50 and right -50.
        Input.Press(Key.W);
        Assert.Equal(Asked(), Frame());
        Input.Press(Key.Z);
        Input.Press(Key.Q);
        Assert.Equal(Asked(right: -50, forward: 50), Frame());
        Assert.Empty(toasts);
        Headless.Tap(Key.A);
        Assert.Single(toasts);   // there is no skill to start

        string Caps(string path) => string.Concat(Headless.Find(path).GetAll<KeyCap>().Select(cap => cap.Node.Get<Text>("Label").Value));
        Assert.Equal(("ZQSD", "A"), (Caps("KeyHints"), Caps("ButtonCustomSkill")));
    }
}
