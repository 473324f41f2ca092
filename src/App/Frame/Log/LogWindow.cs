using Engine;

namespace Wheelhouse.Frame;

/// <summary>Shows developers the latest messages.</summary>
public sealed class LogWindow : Component
{
    [At("Pages")] readonly ToggleGroup pages = null!;
    [At("Entries/View")] readonly ScrollRect view = null!;
    [At("Entries/View/Content")] readonly Text entries = null!;
    [At("File/Switch")] readonly Toggle file = null!;

    (int Page, int Version) shown;

    OutLog OutLog => Scene.All<OutLog>().First();

    protected override void OnCreate() => file.SetSilently(OutLog.Enabled);

    /// <summary>After a change the newest entries are in view.</summary>
    protected override void OnUpdate(float seconds)
    {
        var now = (pages.Index, LogPages.It.Version);
        if (now == shown) return;
        shown = now;
        entries.Value = string.Join('\n', LogPages.It.Read(pages.Index)).Replace('\t', ' ');
        Layout.Rebuild(entries.Node);
        view.Offset = new(0, float.MaxValue);
    }

    void Close() => Node.Destroy();

    void OpenTools()
    {
        Close();
        GuiConsole.SwitchTools();
    }

    void Clear() => LogPages.It.Clear(pages.Index);

    void Save() => Files.Replace(
        OutLog.NewFile(LogPages.Names[pages.Index]), string.Concat(LogPages.It.Read(pages.Index).Select(entry => $"{entry}\n\r")));

    void WriteFile(bool on) => OutLog.Enabled = on;
}
