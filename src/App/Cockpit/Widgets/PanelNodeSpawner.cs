using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Fills its node with a template when it is shown for the first time.</summary>
public class PanelNodeSpawner : Component
{
    /// <summary>The template. Templates are known by their names alone, so only what follows the last slash counts.</summary>
    public string PathAndName { get; set; } = "";

    public bool IsActiveAfterSpawn { get; set; } = true;

    protected override void OnCreate()
    {
        string name = PathAndName.Split('/')[^1];
        if (PathAndName.Length == 0)
        {
            Debuger.LogError("PathAndName can not be empty");
        }
        else if (!Scene.Templates.Has(name))
        {
            Debuger.LogError($"{PathAndName} can not be found");
        }
        else
        {
            var panel = Scene.Open(name, Node);
            panel.Active = IsActiveAfterSpawn;
            OnSpawned(panel);
        }
    }

    /// <summary>Called once the panel is there, for spawners that have more to do with it.</summary>
    protected virtual void OnSpawned(Node panel) { }
}
