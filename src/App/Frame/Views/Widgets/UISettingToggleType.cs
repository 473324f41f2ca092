using Engine;

namespace Wheelhouse.Frame;

/// <summary>Gives the chosen tab a bright text and another icon.</summary>
public sealed class UISettingToggleType() : ToggleLook(Color.White, new(96, 114, 128))
{
    [At("Label")] readonly Text mText = null!;
    [At("Icon")] readonly Icon mImage = null!;

    /// <summary>The names of the icons for on and for off. Without them the icon stays.</summary>
    public string mActiveImg { get; set; } = "";
    public string mNormalImg { get; set; } = "";

    public override void OnValueChange(bool on)
    {
        mText.Color = on ? OnColor : OffColor;
        if ((on ? mActiveImg : mNormalImg) is not "" and var symbol) mImage.Symbol = symbol;
    }
}
