using System.Collections.Concurrent;

namespace Engine;

/// <summary>Counts what runs beside the main thread and brings its outcome back there, in the order in which it arrived.</summary>
sealed class Workers(Scene scene)
{
    readonly ConcurrentQueue<Action> arrived = new();
    readonly Lock gate = new();
    readonly ManualResetEventSlim idle = new(true);
    int running;

    public Work<T> Run<T>(Func<Task<T>> body, Action<Work<T>>? done)
    {
        var work = new Work<T>();
        Count(1);
        _ = Task.Run(async () =>
        {
            try { work.Result = await body(); }
            catch (Exception error) { work.Error = error; }
            Post(() =>
            {
                work.Done = true;
                done?.Invoke(work);
            });
            Count(-1);
        });
        return work;
    }

    public void Post(Action action) => arrived.Enqueue(action);

    /// <summary>Runs what arrived until now; what these actions post waits for the next frame.</summary>
    public void Step()
    {
        for (int i = arrived.Count; i > 0 && arrived.TryDequeue(out var action); i--)
            scene.Try(action, static action => action());
    }

    /// <summary>Holds the calling thread until nothing is under way: for tests, whose clock must not run ahead of an answer.</summary>
    public void Wait(TimeSpan timeout)
    {
        if (!idle.Wait(timeout)) throw new TimeoutException($"{running} background jobs have not ended after {timeout}");
    }

    public void Count(int change)
    {
        lock (gate)
        {
            running += change;
            if (running == 0) idle.Set();
            else idle.Reset();
        }
    }
}
