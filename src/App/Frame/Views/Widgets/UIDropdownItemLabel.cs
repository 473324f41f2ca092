using Engine;

namespace Wheelhouse.Frame;

/// <summary>Colours the text of the chosen row in a drop-down list.</summary>
public sealed class UIDropdownItemLabel() : ToggleLook(new(47, 210, 235), Color.White)
{
    [At("Text")] readonly Text mLabel = null!;

    public override void OnValueChange(bool on) => mLabel.Color = on ? OnColor : OffColor;
}
