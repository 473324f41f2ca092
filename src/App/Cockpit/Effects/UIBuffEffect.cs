using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Holds an effect over the picture for each buff that acts on the own robot. A buff without a template shows nothing.</summary>
public sealed class UIBuffEffect : Component
{
    /// <summary>For the page, which knows which reports are about its robot.</summary>
    public void OnRobotBuff(int buff, bool added)
    {
        string name = $"buff_{buff}_Effect";
        if (!added) Node.Find(name)?.DestroyNow();
        else if (Scene.Templates.Has(name)) Scene.Open(name, Node).Name = name;
    }

    protected override void OnEnable()
    {
        while (Node.Children.Count > 0) Node.Children[0].DestroyNow();
    }
}
