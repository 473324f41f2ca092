using Engine;

namespace Wheelhouse.Bridge;

/// <summary>Who listens to one key. Each callback is called once for a value, however many objects want it.</summary>
sealed class ZylListeners
{
    sealed class Listener(Action<ZylResult> callback)
    {
        public Action<ZylResult> Callback => callback;
        public List<object> Owners { get; } = [];
    }

    // Replaced when it changes: a value can close the view that listens.
    Listener[] listeners = [];

    public int Count => listeners.Length;

    public void Add(object owner, Action<ZylResult> callback)
    {
        var listener = Array.Find(listeners, known => known.Callback == callback);
        if (listener == null) listeners = [.. listeners, listener = new(callback)];
        if (!listener.Owners.Contains(owner)) listener.Owners.Add(owner);
    }

    public bool Remove(object owner)
    {
        bool found = false;
        foreach (var listener in listeners) found |= listener.Owners.Remove(owner);
        if (found) listeners = Array.FindAll(listeners, listener => listener.Owners.Count > 0);
        return found;
    }

    public void Tell(ZylResult result, Scene scene)
    {
        foreach (var listener in listeners)
            if (listener.Owners.Count > 0) scene.Try((listener.Callback, result), static call => call.Callback(call.result));
    }
}
