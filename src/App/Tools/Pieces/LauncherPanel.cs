using System.Globalization;
using Engine;

namespace Wheelhouse.Tools;

/// <summary>The fire mode of one launcher, with its count or its time. They live on the page only.</summary>
public sealed class LauncherPanel : Component
{
    const int ShortestTime = 50;

    public enum GunFireMode { single, many, continuous }

    [At("Count")] readonly Node count = null!;
    [At("Time")] readonly Node time = null!;
    [At("Time/InputField")] readonly InputField timeField = null!;

    public void Show(GunFireMode mode)
    {
        count.Active = mode == GunFireMode.many;
        time.Active = mode == GunFireMode.continuous;
    }

    void OnTimeFiledEditEnd(string text)
    {
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out int value) || value < ShortestTime) timeField.Value = $"{ShortestTime}";
    }
}
