namespace Engine;

/// <summary>What runs beside the main thread.</summary>
public sealed partial class Scene
{
    /// <summary>The one that steps the scene, which may have been built on another.</summary>
    int mainThread = Environment.CurrentManagedThreadId;

    readonly HashSet<string> missingPictures = [];

    public bool OnMainThread => Environment.CurrentManagedThreadId == mainThread;

    /// <summary>Runs something on another thread; what follows runs on the main thread, in a later frame.</summary>
    public Work<T> Work<T>(Func<T> body, Action<Work<T>>? done = null) => workers.Run(() => Task.FromResult(body()), done);

    /// <summary>Runs something that waits on its own, such as a web request. What follows runs on the main thread, later.</summary>
    public Work<T> WorkAsync<T>(Func<Task<T>> body, Action<Work<T>>? done = null) => workers.Run(body, done);

    /// <summary>Brings something from any thread to the main thread, in the order of arrival, in the next frame.</summary>
    public void Post(Action action) => workers.Post(action);

    /// <summary>Counts work on a thread of one's own like that of the others: 1 more when it is given, 1 less when it is done.</summary>
    public void CountWork(int change) => workers.Count(change);

    /// <summary>Reads a picture file. One that is missing or damaged gives null, and is reported only the first time.</summary>
    internal void ReadPicture(string path, Action<Bitmap?> done) =>
        Work(() => Bitmap.Read(File.ReadAllBytes(Path.Combine(Templates.Folder, path))), read =>
        {
            if (read.Error is { } error && missingPictures.Add(path)) Platform.Report(new IOException($"{path}: {error.Message}", error));
            done(read.Error is null ? read.Result : null);
        });

    /// <summary>Holds the calling thread until no work is under way; after a minute it throws, so that a hang fails one test.</summary>
    public void WaitForWork() => workers.Wait(TimeSpan.FromMinutes(1));
}
