using Engine;

namespace Wheelhouse.Frame;

/// <summary>A component that makes itself when it is first asked for, on a node of its own, and lives as long as the program.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    public static T Instance
    {
        get
        {
            var known = Application.Current.Part<InstanceSlot<T>>();
            return known.It ??= Find() ?? Make();
        }
    }

    static T? Find()
    {
        var found = Application.Current.Scene.All<T>().ToArray();
        if (found.Length > 1)
        {
            Debuger.LogError($"Class {typeof(T)} exists multiple times in violation of singleton pattern. Destroying all copies");
            foreach (var copy in found) copy.Node.Destroy();
            return null;
        }
        if (found is not [var only]) return null;
        only.Node.Name = typeof(T).Name;
        return only;
    }

    static T Make()
    {
        var node = Application.Current.Scene.Root.AddChild(typeof(T).Name);
        node.Survive();
        return node.Add<T>();
    }
}
