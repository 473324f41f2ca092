/*
 * Tests how EventMachine passes loosely typed values to handlers with typed parameters, and how a
 * component's subscriptions and background work end with its node. Events are keyed by a private
 * enum, so the handlers registered here are the ones that answer. Most results are read from the
 * calls list, which OnBuff and the lambdas fill.
 */
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class TypedHandlerTests : FrameTest
{
    enum Mine { Zero }

    sealed class Page : Component;

    readonly List<string> calls = [];

    void OnBuff(int id, bool on, string? note) => calls.Add($"{id} {on} {note}");

    [Fact]
    public void A_typed_handler_is_held_once_takes_the_values_it_asks_for_and_is_removed_by_its_method()
    {
        // OnBuff is an instance method, so each mention makes a new delegate; the second
        // registration and the removal must be matched by method and target, not by reference.
        EventMachine.Register(Mine.Zero, OnBuff);
        EventMachine.Register(Mine.Zero, OnBuff);
        EventMachine.SendEvent(Mine.Zero, 1, true, "a", 4.5);
        // The left out note arrives as null and prints as nothing, hence "2 False " with a space
        // at its end. Above, the surplus 4.5 is ignored.
        EventMachine.SendEvent(Mine.Zero, 2, false);
        EventMachine.Unregister(Mine.Zero, OnBuff);
        EventMachine.SendEvent(Mine.Zero, 3, true);
        Assert.Equal(["1 True a", "2 False "], calls);
    }

    /// <summary>
    /// Values are counted from 0, so value 1 is the bool. Unlike the nullable note, it may not be
    /// left out.
    /// </summary>
    [Theory]
    [InlineData("Value 1 of Mine.Zero is String, but its handler takes Boolean", 1, "yes")]
    [InlineData("Value 1 of Mine.Zero is missing, but its handler takes Boolean", 1)]
    public void A_wrong_value_is_told_with_the_event_and_both_types(string message, params object[] values)
    {
        EventMachine.Register(Mine.Zero, OnBuff);
        Assert.Equal(message, Assert.Throws<InvalidCastException>(() => EventMachine.SendEvent(Mine.Zero, values)).Message);
    }

    [Fact]
    public void An_event_allocates_nothing()
    {
        float sum = 0;
        object?[] values = [1f, 2];
        EventMachine.Register(Mine.Zero, (float x, int y) => sum += x + y);
        // Sent once before measuring, so that one-time costs are not counted; the values are boxed
        // beforehand for the same reason. Ten sends of 1 + 2 give 30.
        EventMachine.SendEvent(Mine.Zero, values);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 9; i++) EventMachine.SendEvent(Mine.Zero, values);
        Assert.Equal((0, 30f), (GC.GetAllocatedBytesForCurrentThread() - before, sum));
    }

    [Fact]
    public void What_a_component_listens_to_and_waits_for_ends_with_it()
    {
        var scene = Wheelhouse.Application.Current.Scene;
        var page = scene.Root.AddChild("Page").Add<Page>();
        page.Bus(Mine.Zero, () => calls.Add("event"));
        EventMachine.SendEvent(Mine.Zero);
        page.RunWork(() => 1, _ => calls.Add("work"));
        // Destroyed before a frame runs, so the result of the work finds no page to return to,
        // even with two frames to arrive in.
        page.Node.DestroyNow();
        EventMachine.SendEvent(Mine.Zero);
        new Headless(scene).Run(2);
        Assert.Equal(["event"], calls);
    }
}
