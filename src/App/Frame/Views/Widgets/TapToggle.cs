using Engine;

namespace Wheelhouse.Frame;

/// <summary>Tabs, or the parts of a selector. Only what the user chooses is told.</summary>
public sealed class TapToggle : ToggleGroup
{
    /// <summary>A number that none of them has turns all off.</summary>
    public void SetType(int type) => SetSilently(type);
}
