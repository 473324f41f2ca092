namespace Wheelhouse.Frame;

/// <summary>Brings work from any thread to the main thread.</summary>
public static class ZylThreading
{
    /// <summary>On the main thread the action runs before this returns, else in the next frame, in the order of arrival.</summary>
    public static void DispatchOnMainThread(Action action)
    {
        var scene = Application.Current.Scene;
        if (scene.OnMainThread) action();
        else scene.Post(action);
    }
}
