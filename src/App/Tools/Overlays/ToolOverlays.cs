using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>Opens and closes the overlays, which outlive the tools. Each has a template of its class's name.</summary>
static class ToolOverlays
{
    static Scene Scene => Application.Current.Scene;

    public static T? Find<T>() where T : Component => Scene.All<T>().FirstOrDefault(static one => !one.Destroyed);

    /// <summary>Opens an overlay over every view, or closes it.</summary>
    public static void Switch<T>(bool on) where T : Component
    {
        if (!on) Find<T>()?.Node.DestroyNow();
        else if (Find<T>() is null) Scene.Open(typeof(T).Name, UIViewRoot.Instance!.Node);
    }

    /// <summary>Shows or hides an overlay in the cockpit's live picture, as long as there is one.</summary>
    public static void SwitchInPicture<T>(bool on) where T : Component
    {
        string name = typeof(T).Name["View".Length..];
        var open = Find<T>();
        if (!on && open is null) Debuger.Log($"{name} not exist!");
        else if (!on) open!.Node.DestroyNow();
        else if (Find<EffectScreen>() is not { } picture) Debuger.Log("FPV not exist!");
        else if (open is not null) Debuger.Log($"{name} exist!");
        else Scene.Open(typeof(T).Name, picture.Node);
    }
}
