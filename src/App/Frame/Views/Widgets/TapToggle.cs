using Engine;

namespace Wheelhouse.Frame;

/// <summary>Tabs, or the parts of a selector. Only what the user chooses is told.</summary>
public sealed class TapToggle : ToggleGroup
{
    /// <summary>Told the place of the tab that the user chose.</summary>
    public event Action<int>? onValueChanged { add => Changed += value; remove => Changed -= value; }

    /// <summary>A number that none of them has turns all off.</summary>
    public void SetType(int type) => SetSilently(type);
}
