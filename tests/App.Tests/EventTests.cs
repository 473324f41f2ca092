namespace App.Tests;

/// <summary>Senders and handlers of an event agree on its values, which the compiler doesn't check.</summary>
public sealed class EventTests
{
    [Fact]
    public void Handlers_take_what_is_sent()
    {
        var events = new EventShapes();
        Assert.True(events.Count is { Sent: > 250, Heard: > 250 }, $"Only {events.Count} were understood");
        string[] faults = [.. events.Faults().Order()];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Fact]
    public void A_swapped_pair_is_found()
    {
        var events = new EventShapes("""
            using Wheelhouse.Frame;
            enum Signal { Swapped, Right }
            static class Sample
            {
                static void Send() { EventMachine.SendEvent(Signal.Swapped, 1, "a"); EventMachine.SendEvent(Signal.Right, 1, null); }
                static void Hear()
                {
                    EventMachine.Register(Signal.Swapped, OnSwapped);
                    EventMachine.Register(Signal.Right, (int number, string? text) => { });
                }
                static void OnSwapped(string text, int number) { }
            }
            """);
        Assert.StartsWith(":8: Signal.Swapped takes string at 0", Assert.Single(events.Faults(), fault => fault.Contains("Signal.")));
    }
}
