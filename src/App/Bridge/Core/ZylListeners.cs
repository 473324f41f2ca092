using Engine;

namespace Wheelhouse.Bridge;

/// <summary>Who listens to one key. Each callback is called once for a value, however many objects want it.</summary>
sealed class ZylListeners
{
    // Replaced when it changes: a value can close the view that listens.
    ZylListener[] listeners = [];

    public int Count => listeners.Length;

    /// <returns>False when the object listens with that callback already.</returns>
    public bool Add(object owner, Action<ZylResult> callback)
    {
        var listener = Array.Find(listeners, known => known.Callback == callback);
        object named = owner is ZylRegistration registration ? registration.Owner : owner;
        if (listener == null) listeners = [.. listeners, listener = new(named.GetType().Name, callback)];
        if (listener.Owners.Contains(owner)) return false;
        listener.Owners.Add(owner);
        return true;
    }

    /// <returns>The entries that the object had.</returns>
    public ZylListener[] Remove(object owner)
    {
        var left = Array.FindAll(listeners, listener => listener.Owners.Remove(owner));
        if (left.Length > 0) listeners = Array.FindAll(listeners, listener => listener.Owners.Count > 0);
        return left;
    }

    public void Tell(ZylResult result, Scene scene)
    {
        foreach (var listener in listeners)
            if (listener.Owners.Count > 0) scene.Try((listener.Callback, result), static call => call.Callback(call.result));
    }
}
