using Engine;

namespace Wheelhouse.Bridge;

/// <summary>A component of which the application has one, at hand everywhere.</summary>
public abstract class BridgeComponent<T> : Component where T : BridgeComponent<T>
{
    sealed class Place { public T? Taken; }

    public static T Instance =>
        Application.Current.Part<Place>().Taken ?? throw new InvalidOperationException($"{typeof(T).Name} has not been started yet");

    protected override void OnCreate() => Application.Current.Part<Place>().Taken = (T)this;
}
