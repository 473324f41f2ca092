/*
 * Queues work from a second thread and checks that it waits for the main thread's frames, while
 * work dispatched on the main thread runs at once.
 */
using Wheelhouse.Frame;

namespace App.Tests.Bridge;

public sealed class ThreadingTests : BridgeTest
{
    [Fact]
    public void Work_reaches_the_main_thread_in_order_and_once()
    {
        List<string> calls = [];
        int main = Environment.CurrentManagedThreadId;
        void Do(string name, Action? then = null) => ZylThreading.DispatchOnMainThread(() =>
        {
            Assert.Equal(main, Environment.CurrentManagedThreadId);
            calls.Add(name);
            then?.Invoke();
            calls.Add($"/{name}");
        });

        var thread = new Thread(() =>
        {
            Do("one", () => Do("nested"));
            Do("broken", () => throw new InvalidOperationException());
            Do("three");
        });
        thread.Start();
        // Joining first ensures that the three calls are waiting before "at once" overtakes them.
        thread.Join();
        Assert.Empty(calls);
        Do("at once");
        Assert.Equal(["at once", "/at once"], calls);

        calls.Clear();
        Headless.Run(2);
        // "nested" runs inside "one" because that is already the main thread. "broken" has no
        // closing entry, yet "three" still runs.
        Assert.Equal(["one", "nested", "/nested", "/one", "broken", "three", "/three"], calls);
        Assert.Single(Errors);
        Errors.Clear();
    }
}
