using Engine;

namespace Wheelhouse.Bridge;

/// <summary>Brings work from any thread to the main thread.</summary>
public sealed class ZylThreading
{
    Scene? scene;

    static ZylThreading It => Application.Current.Part<ZylThreading>();

    /// <summary>Names the scene whose frames run the work; the first one stays.</summary>
    public static void Initialize(Scene scene) => It.scene ??= scene;

    /// <summary>Runs the action before returning when called on the main thread, else in one of the next frames, in the order of arrival.</summary>
    public static void DispatchOnMainThread(Action action)
    {
        var scene = It.scene ?? throw new InvalidOperationException("The main thread is not known yet");
        if (scene.OnMainThread) action();
        else scene.Post(action);
    }
}
