namespace Wheelhouse.Frame;

/// <summary>Brings work from any thread to the main thread.</summary>
public static class ZylThreading
{
    /// <summary>
    /// Runs an action on the main thread: before this returns when it is called there, else in the next frame, in the order of arrival.
    /// </summary>
    public static void DispatchOnMainThread(Action action)
    {
        if (Application.Current.Scene.OnMainThread) action();
        else Enqueue(action);
    }

    /// <summary>The scene empties the queue once a frame.</summary>
    static void Enqueue(Action action) => Application.Current.Scene.Post(action);
}
