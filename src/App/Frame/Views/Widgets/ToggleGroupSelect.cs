using Engine;

namespace Wheelhouse.Frame;

/// <summary>One choice among the toggles below, however many a page has put there.</summary>
public sealed class ToggleGroupSelect : ToggleGroup
{
    /// <summary>-1 for none. A number beyond the last toggle changes nothing.</summary>
    public int selectID
    {
        get => Index;
        set
        {
            if (value < Node.GetAll<Toggle>().Count()) Index = value;
        }
    }

    /// <summary>Told whenever one of the toggles turns on or off.</summary>
    public void SetSelectAction(Action<bool> action)
    {
        foreach (var toggle in Node.GetAll<Toggle>())
        {
            toggle.Changed -= action;
            toggle.Changed += action;
        }
    }
}
