using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>A component that the start-up adds once, at hand everywhere from then on.</summary>
public abstract class BridgeComponent<T> : Component where T : BridgeComponent<T>
{
    public static T Instance =>
        Application.Current.Part<InstanceSlot<T>>().It ?? throw new InvalidOperationException($"{typeof(T).Name} has not been started yet");

    protected override void OnCreate() => Application.Current.Part<InstanceSlot<T>>().It = (T)this;
}
