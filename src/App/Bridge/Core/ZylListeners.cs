using Engine;

namespace Wheelhouse.Bridge;

/// <summary>Who listens to one key. Each callback is called once for a value, however many objects want it.</summary>
sealed class ZylListeners
{
    // Replaced when it changes: a value can close the view that listens.
    ZylListener[] listeners = [];

    /// <summary>Several objects of one class that want the same callback count once.</summary>
    public int Count => listeners.Sum(static listener => listener.Owners.Select(NameOf).Distinct().Count());

    /// <summary>The class that listens, as the log names it.</summary>
    public static string NameOf(object owner) => (owner is ZylRegistration registration ? registration.Owner : owner).GetType().Name;

    public void Add(object owner, Action<ZylResult> callback)
    {
        var listener = Array.Find(listeners, known => known.Callback == callback);
        if (listener is null)
        {
            listener = new(callback);
            listeners = [.. listeners, listener];
        }
        if (!listener.Owners.Contains(owner)) listener.Owners.Add(owner);
    }

    /// <returns>How many callbacks the object had.</returns>
    public int Remove(object owner)
    {
        int left = listeners.Count(listener => listener.Owners.Remove(owner));
        if (left > 0) listeners = Array.FindAll(listeners, listener => listener.Owners.Count > 0);
        return left;
    }

    public void Tell(ZylResult result, Scene scene)
    {
        foreach (var listener in listeners)
            if (listener.Owners.Count > 0) scene.Try((listener.Callback, result), static call => call.Callback(call.result));
    }
}
