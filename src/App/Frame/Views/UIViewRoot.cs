using Engine;

namespace Wheelhouse.Frame;

/// <summary>The canvas that holds every view, the one opened last on top. Views open and close by events alone.</summary>
public sealed class UIViewRoot : SceneSingleton<UIViewRoot>
{
    /// <summary>Whether a view is open; those that were opened below another node don't count.</summary>
    public static bool ViewIsExist(ModuleType view) => Instance?.Node.Find(NameOf(view)) is not null;

    /// <summary>The open view of a class, or null.</summary>
    public static T? Find<T>() where T : UIView => Instance?.Node.Find(typeof(T).Name)?.Get<T>();

    protected override void OnCreate()
    {
        if (!SurviveIfSingle()) return;
        // Registered before any view exists: whoever wants to stay on top finds the new view already there.
        EventMachine.Register(CommonEventID.Event_UIView_Open, OnOpen);
        EventMachine.Register(CommonEventID.Event_UIView_Close, OnClose);
    }

    static string NameOf(ModuleType view) => $"View{view.ToString()["MT_".Length..]}";

    void OnOpen(ModuleType view, Node? parent)
    {
        string name = NameOf(view);
        if (Node.Find(name) is not null)
        {
            Debuger.LogError($"UIViewOpen Exception : [{name}] has Exist！");
        }
        else if (!Scene.Templates.Has(name))
        {
            Debuger.LogError($"UIViewOpen Exception : [{name}] has no template");
        }
        else
        {
            Debuger.Log($"UIViewOpen : [{name}]");
            var node = Scene.Open(name, Node);
            if (parent is not null) node.SetParent(parent);
        }
    }

    void OnClose(ModuleType view, Node? parent)
    {
        string name = NameOf(view);
        if ((parent ?? Node).Find(name) is { } node)
        {
            string? ground = node.Get<PageFade>()?.Leaves;
            node.DestroyNow();
            if (ground is not null) PageFade.Leave(Node, ground);
            Debuger.Log($"UIViewClose : [{name}]");
        }
        else
        {
            Debuger.LogError($"UIViewClose Exception : [{name}] dose not Exist!");
        }
    }
}
