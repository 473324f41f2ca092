/*
 * Puts real SDL events into the process's queue, has InputFeed deliver them to Input, and compares
 * what the robot is asked with what the fingers, gamepad, keys and mouse should give. The three
 * kinds of device follow one another in a single test, and the fingers and the gamepad end at rest
 * so that nothing carries over into the next part.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Desktop;
using Engine.Tests;

namespace App.Tests.Cockpit;

/// <summary>From SDL's event queue to the robot, without a window. SDL is one for the process, so one test does it all.</summary>
public sealed unsafe partial class RealDeviceTests : ControlsTest
{
    const string Library = "libSDL2-2.0.so.0";
    const uint Gamepads = 0x2000;

    [LinuxFact]
    public void Three_fingers_a_gamepad_and_keys_with_a_mouse_each_drive_aim_and_fire_at_once()
    {
        // The hint must be set before the video subsystem starts, as SDL picks its driver then;
        // the dummy driver needs no display.
        Sdl.SDL_SetHintWithPriority("SDL_VIDEODRIVER", "dummy", Sdl.SDL_HINT_OVERRIDE);
        Assert.Equal(0, Sdl.SDL_InitSubSystem(Sdl.SDL_INIT_VIDEO | Gamepads));
        using var feed = new InputFeed { Locked = true };

        // The finger numbers are neither small nor consecutive, so the feed must cope with ids
        // that are no indexes.
        Touch(SdlEventType.FingerDown, 70, "HandleRocker");
        Touch(SdlEventType.FingerDown, 80, "RightJoystick");
        Touch(SdlEventType.FingerDown, 90, "RightFire");
        Touch(SdlEventType.FingerMotion, 70, "HandleRocker", right: 200);
        Touch(SdlEventType.FingerMotion, 80, "RightJoystick", right: 22);
        Arrives(Asked(right: 100, turn: 50, fire: true));
        // All three fingers lift over the right stick, wherever they went down, so a release has
        // to be matched by finger and not by place.
        foreach (int finger in (int[])[70, 80, 90]) Touch(SdlEventType.FingerUp, finger, "RightJoystick");
        Arrives(Asked());

        int place = SDL_JoystickAttachVirtual(type: 1, axes: 6, buttons: 15, hats: 0);
        // Lets the feed take in the new device before the axes move; attaching alone must ask for
        // nothing.
        Arrives(Asked());
        nint pad = SDL_JoystickOpen(place);
        // SDL counts Y downwards, so the lowest value means stick up: forward 100 on the left and
        // up 40 on the right.
        SDL_JoystickSetVirtualAxis(pad, (int)PadAxis.LeftY, short.MinValue);
        SDL_JoystickSetVirtualAxis(pad, (int)PadAxis.RightY, short.MinValue);
        SDL_JoystickSetVirtualAxis(pad, (int)PadAxis.RightTrigger, short.MaxValue);
        Arrives(Asked(forward: 100, up: 40, fire: true));
        // The axes are still at full when the device goes, so its loss must end what they asked.
        SDL_JoystickDetachVirtual(place);
        Arrives(Asked());

        Push(new() { Type = SdlEventType.KeyDown, Key = new() { State = 1, Scancode = 22, Keycode = 's' } });
        Push(new() { Type = SdlEventType.MouseMotion, Motion = new() { MovedX = -30, MovedY = 15 } });
        Push(new() { Type = SdlEventType.MouseDown, Button = new() { Button = 1, State = 1 } });
        Arrives(Asked(forward: -50, turn: -50, up: -20, fire: true));

        void Arrives((Vector2, Vector2, bool) asked)
        {
            feed.Deliver(Input, (int)Scene.Screen.X, (int)Scene.Screen.Y);
            Assert.Equal(asked, Frame());
        }
    }

    void Touch(SdlEventType type, long finger, string over, float right = 0)
    {
        // SDL wants fingers as fractions from the top left, while places here count upwards. On a
        // screen 1080 high, y 0 becomes 1 and y 1079 becomes 0, hence the size less one.
        var (place, last) = (Middle(over), Scene.Screen - Vector2.One);
        Push(new() { Type = type, Finger = new(1, finger, (place.X + right) / last.X, 1 - place.Y / last.Y, 0, 0, 1) });
    }

    /// <summary>
    /// SDL copies the event into its queue, so the address of the parameter need only hold for the
    /// call.
    /// </summary>
    static void Push(SdlEvent happened) => SDL_PushEvent(&happened);

    [LibraryImport(Library)] private static partial int SDL_PushEvent(SdlEvent* happened);
    [LibraryImport(Library)] private static partial int SDL_JoystickAttachVirtual(int type, int axes, int buttons, int hats);
    [LibraryImport(Library)] private static partial int SDL_JoystickDetachVirtual(int place);
    [LibraryImport(Library)] private static partial nint SDL_JoystickOpen(int place);
    [LibraryImport(Library)] private static partial int SDL_JoystickSetVirtualAxis(nint pad, int axis, short value);
}
