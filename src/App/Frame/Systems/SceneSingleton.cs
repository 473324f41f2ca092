using Engine;

namespace Wheelhouse.Frame;

/// <summary>A component that a scene holds once. It is found, never made.</summary>
public abstract class SceneSingleton<T> : Component where T : SceneSingleton<T>
{
    public static T? Instance
    {
        get
        {
            var known = Application.Current.Part<InstanceSlot<T>>();
            known.It ??= Application.Current.Scene.All<T>().FirstOrDefault();
            if (known.It is null) Debuger.LogWarning($"An instance of {typeof(T)} is needed in the scene, but there is none.");
            return known.It;
        }
    }

    /// <summary>Whether the component that is being created is the only one; false when another was there first.</summary>
    protected bool IsSingle => (Application.Current.Part<InstanceSlot<T>>().It ??= (T)this) == this;

    /// <summary>The first one stays when scenes change; a second one is destroyed, and gets false.</summary>
    protected bool SurviveIfSingle()
    {
        if (!IsSingle)
        {
            Node.Destroy();
            return false;
        }
        Node.Survive();
        return true;
    }
}
