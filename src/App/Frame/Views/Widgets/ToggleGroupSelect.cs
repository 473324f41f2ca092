using Engine;

namespace Wheelhouse.Frame;

/// <summary>One choice among the active toggles below, however many a page has put there.</summary>
public sealed class ToggleGroupSelect : ToggleGroup
{
    /// <summary>The number of the toggle that is on; -1 for none. A number beyond the last toggle changes nothing.</summary>
    public int selectID
    {
        get => Index;
        set
        {
            if (value < Toggles.Count) Index = value;
        }
    }

    /// <summary>Told whenever one of the toggles turns on or off. A toggle that has an action keeps it.</summary>
    public void SetSelectAction(Action<bool> action)
    {
        foreach (var toggle in Toggles)
            (toggle.Node.Get<OnToggleChangeBase>() ?? toggle.Node.Add<OnToggleChangeBase>()).SelecgtAction ??= action;
    }

    /// <summary>Collects the toggles. The group does that at each use, so those that a page adds later count too.</summary>
    public List<Toggle> InitToggles() => [.. Node.GetAll<Toggle>().Where(toggle => IsActiveBelow(toggle.Node))];

    protected override List<Toggle> Toggles => InitToggles();

    /// <summary>The group itself may be hidden: pages choose before they show it.</summary>
    bool IsActiveBelow(Node node) => node == Node || (node.Active && IsActiveBelow(node.Parent!));
}
