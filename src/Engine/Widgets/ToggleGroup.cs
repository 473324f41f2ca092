namespace Engine;

/// <summary>Lets only one of the toggles below be on: tabs, or the parts of a selector.</summary>
public class ToggleGroup : Component
{
    /// <summary>Told the place of the toggle that was turned on.</summary>
    public event Action<int>? Changed;

    /// <summary>Whether the toggle that is on can be turned off again.</summary>
    public bool MayBeOff { get; set; }

    /// <summary>The place of the toggle that is on, among all below; -1 for none.</summary>
    public int Index
    {
        get => Toggles.FindIndex(toggle => toggle.IsOn);
        set => Set(value, tell: true);
    }

    /// <summary>Those that have a place.</summary>
    protected virtual List<Toggle> Toggles => [.. Node.GetAll<Toggle>()];

    public void SetSilently(int index) => Set(index, tell: false);

    void Set(int index, bool tell)
    {
        var toggles = Toggles;
        if (index >= 0 && index < toggles.Count) toggles[index].Set(true, tell);
        else foreach (var toggle in toggles) toggle.Set(false, tell);
    }

    /// <summary>How far along the row a toggle stands, from 0 to 1.</summary>
    internal float PartOf(Toggle toggle) => (float)Toggles.IndexOf(toggle) / Math.Max(1, Toggles.Count - 1);

    internal void TurnOffOthers(Toggle on, bool tell)
    {
        foreach (var toggle in Node.GetAll<Toggle>().ToList())
            if (toggle != on) toggle.Set(false, tell);
    }

    internal void Tell() => Changed?.Invoke(Index);
}
