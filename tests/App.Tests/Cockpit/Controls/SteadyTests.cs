using Engine;
using Wheelhouse.Control;

namespace App.Tests.Cockpit;

public class SteadyTests : CockpitTest
{
    [Fact]
    public void A_frame_allocates_nothing_whichever_device_is_worked()
    {
        StopListening();
        ControllerFactory.Current.ControlLock = true;   // a robot that moves tells of it, which does take memory
        var input = Scene.Input;

        foreach (var key in (Key[])[Key.W, Key.MouseLeft]) input.Press(key);
        Steady(frame => input.Turn(new(frame, 1)));
        input.GamepadFound(0, "Pad");
        input.Gamepad(0, PadAxis.RightTrigger, 1);
        Steady(frame => input.Gamepad(0, PadAxis.LeftY, frame / 120f));
        Headless.Press("LeftJoystick", 0);
        Headless.Press("RightJoystick", 1);
        Steady(frame => input.Pointer(frame % 2, PointerPhase.Move, new(600 + frame, 300)));
    }

    void Steady(Action<int> work)
    {
        Headless.Seconds(1);
        int allocating = 0;
        for (int frame = 0; frame < 120; frame++)
        {
            work(frame);
            long before = GC.GetAllocatedBytesForCurrentThread();
            Headless.Run();
            if (GC.GetAllocatedBytesForCurrentThread() > before) allocating++;
        }
        // Each second the strength of the link is told in one frame and heard in the next.
        Assert.InRange(allocating, 0, 6);
    }
}
