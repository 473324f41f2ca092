namespace Engine;

/// <summary>What runs beside the main thread.</summary>
public sealed partial class Scene
{
    readonly int mainThread = Environment.CurrentManagedThreadId;

    public bool OnMainThread => Environment.CurrentManagedThreadId == mainThread;

    /// <summary>Runs something on another thread; what follows runs on the main thread, in a later frame.</summary>
    public Work<T> Work<T>(Func<T> body, Action<Work<T>>? done = null) => workers.Run(() => Task.FromResult(body()), done);

    /// <summary>The same for what waits on its own, such as a web request.</summary>
    public Work<T> WorkAsync<T>(Func<Task<T>> body, Action<Work<T>>? done = null) => workers.Run(body, done);

    /// <summary>Brings something from any thread to the main thread, in the order of arrival, in the next frame.</summary>
    public void Post(Action action) => workers.Post(action);

    /// <summary>Counts work on a thread of one's own like that of the others: 1 more when it is given, 1 less when it is done.</summary>
    public void CountWork(int change) => workers.Count(change);

    /// <summary>Holds the calling thread until no work is under way.</summary>
    internal void WaitForWork() => workers.Wait();
}
