/*
 * Checks the events of the application through EventShapes, which reads the sources without
 * running them. The first test wants no faults at all; the second adds a sample with known faults,
 * to show that the check can find them.
 */
namespace App.Tests;

/// <summary>Senders and handlers of an event agree on its values, which the compiler doesn't check.</summary>
public sealed class EventTests
{
    [Fact]
    public void Handlers_take_what_is_sent()
    {
        var events = new EventShapes();
        // A reader that understood nothing would report no faults either, so the counts have to be
        // high first.
        Assert.True(events.Count is { Sent: > 250, Heard: > 250 }, $"Only {events.Count} were understood");
        string[] faults = [.. events.Faults().Order()];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Fact]
    public void A_swapped_pair_is_found_also_by_a_pattern()
    {
        var events = new EventShapes("""
            using Wheelhouse.Frame;
            enum Signal { Swapped, Right, Picked }
            static class Sample
            {
                static void Send()
                {
                    EventMachine.SendEvent(Signal.Swapped, 1, "a");
                    EventMachine.SendEvent(Signal.Right, 1, null);
                    EventMachine.SendEvent(Signal.Picked, "a", 1, 2, 3f);
                    EventMachine.SendEvent(Signal.Picked, 1, "a");
                }
                static void Hear()
                {
                    EventMachine.Register(Signal.Swapped, OnSwapped);
                    EventMachine.Register(Signal.Right, (int number, string? text) => { });
                    EventMachine.Register(Signal.Picked, OnPicked);
                }
                static void OnSwapped(string text, int number) { }
                static void OnPicked(object?[] args)
                {
                    if (args is not [string text, .., float last]) return;
                }
            }
            """);
        // The sample has no file name, so its places start with the colon, and its lines count
        // from the using. The null for a string and the values "a", 1, 2, 3f fit and give no
        // fault.
        Assert.Equal([":14: Signal.Swapped takes string at 0, but :7 sends int", ":16: Signal.Picked has no pattern for what :10 sends"],
            events.Faults().Where(fault => fault.Contains("Signal.")));
    }
}
