using Engine;

namespace Wheelhouse.Frame;

/// <summary>Runs the frame tasks of objects that stand in no scene, so that all of an object's tasks can be ended at once.</summary>
public sealed class CoroutineTool : Component
{
    public static CoroutineTool CreateCoroutineTool(string name)
    {
        var node = Application.Current.Scene.Root.AddChild(name);
        node.Survive();
        return node.Add<CoroutineTool>();
    }

    public static void DeleteCoroutineTool(CoroutineTool? tool) => tool?.Node.Destroy();
}
