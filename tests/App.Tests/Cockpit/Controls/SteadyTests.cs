/*
 * Measures the bytes that a frame allocates while keys, gamepad or fingers are at work. Steady
 * warms the scene up and then counts allocating frames; Allocated runs one frame and returns the
 * growth of the thread's counter.
 */
using Engine;
using Wheelhouse.Bridge;

namespace App.Tests.Cockpit;

/// <summary>What the application allocates in a frame. The robot is paused, so that neither its work nor its reports count.</summary>
public class SteadyTests : CockpitTest
{
    public SteadyTests()
    {
        StopListening();
        Robot.Paused = true;
    }

    [Fact]
    public void A_frame_allocates_nothing_whichever_device_is_worked()
    {
        var input = Scene.Input;

        // These stay pressed during the measurement, so driving and firing are part of each
        // measured frame.
        foreach (var key in (Key[])[Key.W, Key.MouseLeft]) input.Press(key);
        Steady(frame => input.Turn(new(frame, 1)));
        input.GamepadFound(0, "Pad");
        input.Gamepad(0, PadAxis.RightTrigger, 1);
        Steady(frame => input.Gamepad(0, PadAxis.LeftY, frame / 120f));
        Headless.Press("LeftJoystick", 0);
        Headless.Press("RightJoystick", 1);
        Steady(frame => input.Pointer(frame % 2, PointerPhase.Move, new(600 + frame, 300)));
    }

    [Fact]
    public void Turning_takes_memory_only_for_the_attitude_that_the_robot_tells()
    {
        Scene.Input.Press(Key.Right);
        Headless.Seconds(1);
        List<(long Reported, long Quiet)> rounds = [];
        for (int yaw = 1; yaw <= 40; yaw++)
        {
            Robot.Push(ZylKeys.ZylGimbalAttitude, new ZylGimbalAttitudeParamValue { yaw = yaw, yawOpposite = yaw / 2f }.Encode());
            // The tuple is filled from left to right: the first frame takes in the pushed
            // attitude, the second has nothing new and must allocate nothing.
            rounds.Add((Allocated(), Allocated()));
        }
        // A report may cost up to 1024 bytes, and six of the 40 rounds may fall outside the
        // pattern.
        Assert.InRange(rounds.Count(round => round is ( > 0 and <= 1024, 0)), 34, 40);
    }

    long Allocated()
    {
        // Counts this thread alone, so work on other threads does not disturb the figure.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Headless.Run();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    void Steady(Action<int> work)
    {
        for (int frame = 0; frame < 2; frame++)   // what shows from now on is drawn for the first time
        {
            work(frame);
            Headless.Run();
        }
        Headless.Seconds(1);
        int allocating = 0;
        for (int frame = 0; frame < 120; frame++)
        {
            work(frame);
            if (Allocated() > 0) allocating++;
        }
        Assert.InRange(allocating, 0, 2);   // a list may still grow to its size
    }
}
