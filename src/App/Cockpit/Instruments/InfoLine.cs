/*
 * Adds a log entry and a text with current and full health to the bar that HealthDisplay keeps.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Health as a plain line with both numbers.</summary>
public sealed class InfoLine : HealthDisplay<InfoLine>
{
    [At("HPLine/Num")] readonly Text mHPText = null!;

    protected override void OnVyrmekSystemCurrentHP(float health)
    {
        Debuger.Log($"InfoLine----->OnVyrmekSystemCurrentHP: mHp:{(int)health}");
        base.OnVyrmekSystemCurrentHP(health);
    }

    protected override void ShowHP()
    {
        // Must run first: it may set mMaxHP, so a first value of 900 reads 900 / 900.
        base.ShowHP();
        mHPText.Value = string.Create(CultureInfo.InvariantCulture, $"{mHP} / {mMaxHP}");
    }
}
