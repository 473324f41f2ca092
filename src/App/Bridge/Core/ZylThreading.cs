namespace Wheelhouse.Bridge;

/// <summary>Brings work from any thread to the main thread.</summary>
public static class ZylThreading
{
    /// <summary>Runs the action before returning when called on the main thread, else in one of the next frames, in the order of arrival.</summary>
    public static void DispatchOnMainThread(Action action)
    {
        var scene = Application.Current.Scene;
        if (scene.OnMainThread) action();
        else scene.Post(action);
    }
}
