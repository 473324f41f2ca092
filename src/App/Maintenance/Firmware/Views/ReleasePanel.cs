using Engine;

namespace Wheelhouse.Maintenance;

/// <summary>The line and the notes of a release.</summary>
public sealed class ReleasePanel : Component
{
    const float Megabyte = 1 << 20;

    [At("version")] readonly Text line = null!;
    [At("ScrollView/Viewport/viewcontent")] readonly FirmwareUpgradeTipsTextStyle notes = null!;
    (string?, int, string?) shown;

    /// <summary>Shows a release. It may be called in every frame.</summary>
    public void Show(string version, int size, string? from, string note)
    {
        notes.SetContext(note);
        if (shown == (version, size, from)) return;
        shown = (version, size, from);
        line.Value = FormattableString.Invariant($"V{version} | {size / Megabyte:F2}MB | {from?.Replace('/', '.')}");
    }
}
