using System.Globalization;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Health as a plain line with both numbers.</summary>
public sealed class InfoLine : HealthDisplay<InfoLine>
{
    [At("HPLine/Num")] readonly Text text = null!;

    protected override void ShowHP()
    {
        base.ShowHP();
        text.Value = string.Create(CultureInfo.InvariantCulture, $"{HP} / {MaxHP}");
    }
}
