using Engine;

namespace Wheelhouse.Frame;

/// <summary>The one component of its class. It stays reachable while the scene is destroyed, so that others can still save.</summary>
sealed class InstanceSlot<T> where T : Component
{
    public T? It
    {
        get => field is { Destroyed: true, Scene.Root.Destroyed: false } ? null : field;
        set;
    }
}
