/*
 * Checks how events travel from a sender to the handlers registered for them. EventMachine is the
 * shared entry, BaseEventMachine the bus that can be made on its own, and CommonEvents sends
 * events with typed arguments. Most tests register callees that write their names into one list,
 * which Send empties before it sends and then joins into a string, so the order of calls can be
 * compared.
 */
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class EventMachineTests : FrameTest
{
    /// <summary>
    /// Both enums have a member of the same name and number, which shows that the enum's type is
    /// part of an event's identity.
    /// </summary>
    enum Mine { Zero }

    enum Theirs { Zero }

    readonly List<string> calls = [];

    string Send()
    {
        calls.Clear();
        EventMachine.SendEvent(Mine.Zero);
        return string.Join(' ', calls);
    }

    [Fact]
    public void Handlers_are_held_once_and_called_in_their_order_while_their_owner_lives()
    {
        Callee a = new(calls, "a"), b = new(calls, "b"), c = new(calls, "c"), other = new(calls, "other");
        EventMachine.Register(Theirs.Zero, other.OnEvent);
        // The second registration of a is ignored, and a keeps its first place.
        foreach (var callee in new[] { a, b, c, a }) EventMachine.Register(Mine.Zero, callee.OnEvent);
        Assert.Equal("a b c", Send());
        b.Destroyed = true;
        Assert.Equal("a c", Send());
        EventMachine.Unregister(Mine.Zero, a.OnEvent);
        // This handler is registered for the other enum only, so removing it here changes nothing.
        EventMachine.Unregister(Mine.Zero, other.OnEvent);
        Assert.Equal("c", Send());
    }

    [Fact]
    public void An_event_reaches_those_who_were_there_when_it_was_sent()
    {
        Callee late = new(calls, "late"), leaver = new(calls, "leaver");
        // The first round still calls leaver and not yet late, since the handlers are fixed when
        // sending begins. The second round shows both changes, and registering late once more adds
        // nothing.
        var first = new Callee(calls, "first", () =>
        {
            EventMachine.Unregister(Mine.Zero, leaver.OnEvent);
            EventMachine.Register(Mine.Zero, late.OnEvent);
        });
        EventMachine.Register(Mine.Zero, first.OnEvent);
        EventMachine.Register(Mine.Zero, leaver.OnEvent);
        Assert.Equal("first leaver", Send());
        Assert.Equal("first late", Send());
    }

    [Fact]
    public void A_failing_handler_stops_those_after_it_and_the_sender_hears_of_it()
    {
        EventMachine.Register(Mine.Zero, new Callee(calls, "failing", () => throw new InvalidOperationException()).OnEvent);
        EventMachine.Register(Mine.Zero, new Callee(calls, "never").OnEvent);
        Assert.Throws<InvalidOperationException>(Send);
        // The list is read directly, because Send threw before it could return its string.
        Assert.Equal(["failing"], calls);
    }

    [Fact]
    public void Sending_allocates_nothing()
    {
        int heard = 0;
        var bus = new BaseEventMachine();
        bus.Add(Mine.Zero, args => heard += args.Length);
        bus.Add(Mine.Zero, args => heard += args.Length);
        // Made once outside the loop, so that the array does not count as an allocation of
        // sending.
        object?[] args = [null];
        long before = 0;
        for (int i = 0; i < 200; i++)
        {
            // The first 100 rounds let one-time costs pass, and only the last 100 are measured.
            // All 200 rounds reach two handlers with one argument each, which gives 400.
            if (i == 100) before = GC.GetAllocatedBytesForCurrentThread();
            bus.Send(Mine.Zero, args);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(400, heard);
    }

    [Fact]
    public void Typed_events_come_back_as_they_were_sent()
    {
        object?[] heard = [];
        EventMachine.Register(CommonEventID.Event_UIView_Open, args => heard = args);
        EventMachine.Register(CommonEventID.Event_GuidanceStep, args => heard = args);
        // The view is opened without a second argument, and the handler receives null in its
        // place.
        CommonEvents.OpenView(ModuleType.MT_Setting);
        Assert.Equal([ModuleType.MT_Setting, null], heard);
        CommonEvents.GuidanceStep("DeviceConnect", 3);
        Assert.Equal(["DeviceConnect", 3], heard);
    }

    [Fact]
    public void Kept_values_wait_for_a_handler_and_are_sent_once()
    {
        List<int> heard = [];
        Action<int> handler = heard.Add;
        EventMachine.Register(CommonEventID.Event_Common, handler);
        // The node comes into being with the first registration and outlasts the handler's
        // removal.
        var node = EventMachine.It.GetNode(CommonEventID.Event_Common)!;
        EventMachine.Unregister(CommonEventID.Event_Common, handler);
        node.Set(7);
        // Nobody listens, so the 7 is kept. The next Send delivers it, and the one after that has
        // nothing left to deliver.
        node.Send();
        EventMachine.Register(CommonEventID.Event_Common, handler);
        node.Send();
        node.Send();
        // Drops the registrations as well, so the 8 reaches nobody.
        EventMachine.SetNull();
        EventMachine.SendEvent(CommonEventID.Event_Common, 8);
        Assert.Equal([7], heard);
    }
}
