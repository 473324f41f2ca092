using Engine;

namespace Wheelhouse.Frame;

/// <summary>Gives the chosen tab a bright text and another icon.</summary>
public sealed class UISettingToggleType() : ToggleLook(Color.White, new(96, 114, 128))
{
    [At("Label")] readonly Text mText = null!;
    [At("Icon")] readonly Icon mImage = null!;

    /// <summary>The names of the icons for on and for off.</summary>
    public string mActiveImg { get; set; } = "";
    public string mNormalImg { get; set; } = "";

    public override void OnValueChange(bool on) => (mText.Color, mImage.Symbol) = on ? (OnColor, mActiveImg) : (OffColor, mNormalImg);
}
