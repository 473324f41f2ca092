/*
 * Checks the clocks and counters that call back after a time or a number of frames. The tests step
 * the machines by hand, and the alarms write their names into one shared list, which is cleared
 * before a frame so that it shows who rang in it. Scaled and real time are advanced by separate
 * calls, so both kinds of clock can be told apart.
 */
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class ClockMachineTests : FrameTest
{
    readonly List<string> calls = [];

    Action Ring(string name, Action? then = null) => new Callee(calls, name, then).Ring;

    /// <summary>Who rang in each of the next frames of half a second, which take a second of real time.</summary>
    string Frames(int count) => string.Join(" | ", Enumerable.Range(0, count).Select(_ =>
    {
        calls.Clear();
        ClockMachine.It.CustomUpdate(0.5f);
        ClockMachine.It.RealTimeUpdate(1);
        return string.Join(' ', calls);
    }));

    [Fact]
    public void Clocks_ring_when_their_time_has_passed()
    {
        var clocks = ClockMachine.It;
        clocks.CreateClock(1, Ring("once"));
        clocks.CreateLoopClock("loop", 1, Ring("loop"));
        clocks.CreateRealClock(1, Ring("real"));
        clocks.CreateRealLoopClock("real loop", 2, Ring("real loop"));
        clocks.CreateClock(0, Ring("at once"));
        // After two frames 1 second of scaled time and 2 of real time have passed, so "once",
        // "loop" and "real loop" ring together. A clock of 0 seconds still waits for the next
        // update.
        Assert.Equal("at once real | once loop real loop |  | loop real loop", Frames(4));
        Assert.Equal(1, clocks.LastTime("loop"));
        clocks.DestroyClock("loop");
        clocks.DestroyClock("real loop");
        Assert.Equal(" | ", Frames(2));
        // A name without a clock gives 0 and no error.
        Assert.Equal(0, clocks.LastTime("loop"));
    }

    [Fact]
    public void A_second_of_frames_is_a_second()
    {
        ClockMachine.It.CreateClock(1, Ring("now"));
        // Sixty additions of 1 / 60f need not make exactly 1, yet the clock must ring in frame 60,
        // neither earlier nor later.
        for (int frame = 1; calls.Count == 0; frame++)
        {
            ClockMachine.It.CustomUpdate(1 / 60f);
            Assert.Equal(frame == 60, calls.Count == 1);
        }
    }

    [Fact]
    public void A_name_is_taken_while_its_clock_can_still_ring()
    {
        var clocks = ClockMachine.It;
        var owner = new Callee(calls, "gone");
        Assert.True(clocks.CreateClock("name", 1, owner.Ring));
        Assert.False(clocks.CreateRealLoopClock("name", 1, Ring("refused")));
        // A clock whose owner is destroyed can't ring any more, so its name is free again.
        owner.Destroyed = true;
        // The name has to be free before the alarm is called, as the alarm itself takes it again.
        // Its new clock of 0 seconds rings one frame later, not in the same one.
        Assert.True(clocks.CreateClock("name", 1, Ring("first", () => Assert.True(clocks.CreateClock("name", 0, Ring("next"))))));
        Assert.Equal(" | first | next | ", Frames(4));
    }

    [Fact]
    public void What_is_due_rings_although_another_alarm_removes_it_or_fails()
    {
        var clocks = ClockMachine.It;
        clocks.CreateClock(1, Ring("remover", () => clocks.DestroyClock("removed")));
        clocks.CreateClock("removed", 1, Ring("removed"));
        clocks.CreateClock(1, Ring("failing", () => throw new InvalidOperationException()));
        clocks.CreateClock(1, Ring("after"));
        Assert.Throws<InvalidOperationException>(() => Frames(2));
        // The exception leaves the second frame before the list is cleared again, so the names up
        // to the failure are still there. "after" was due too and follows in the next frame.
        Assert.Equal(["remover", "removed", "failing"], calls);
        Assert.Equal("after | ", Frames(2));
    }

    /// <summary>
    /// Counts of 0 and 1 both ring at the first update.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    public void A_counter_rings_once_in_its_frame(int count, int expected)
    {
        CounterMachine.It.CreateCounter("counter", count, Ring("now"));
        Assert.Equal(count, CounterMachine.It.LastCount("counter"));
        var rang = Enumerable.Range(1, 5).Where(_ =>
        {
            calls.Clear();
            CounterMachine.It.CustomUpdate();
            return calls.Count == 1;
        });
        Assert.Equal([expected], rang);
    }
}
