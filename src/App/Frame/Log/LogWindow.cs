/*
 * Draws one page of LogPages as text, again only when the chosen page or its version differs from
 * the pair last drawn. OnUpdate polls for that, so neither new messages nor Clear have to call the
 * window.
 */
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Shows developers the latest messages.</summary>
public sealed class LogWindow : Component
{
    /// <summary>
    /// Its index is the page number in LogPages: 0 to 4 for the levels, 5 to 7 for the areas.
    /// </summary>
    [At("Pages")] readonly ToggleGroup pages = null!;
    [At("Entries/View")] readonly ScrollRect view = null!;
    [At("Entries/View/Content")] readonly Text entries = null!;
    [At("File/Switch")] readonly Toggle file = null!;
    [At("File/Label")] readonly Text fileLabel = null!;

    (int Page, int Version)? shown;

    OutLog outLog => Scene.All<OutLog>().First();
    int logTypeChoose_ => pages.Index;
    (int Page, int Version) Chosen => (logTypeChoose_, LogPages.It.Version(logTypeChoose_));

    protected override void OnCreate() => WriteFile(outLog.Enabled);

    protected override void OnUpdate(float seconds)
    {
        // Passes the drawn version, so a message logged since keeps its jump to the end of a
        // level's page.
        if (shown is var (page, version)) LogPages.It.KeepScroll(page, version, view.Offset.Y);
        if (shown == Chosen) return;
        shown = Chosen;
        try { WindowFunc(); }
        catch (Exception)
        {
            Debuger.LogError("GuiConsole 异常，但不会影响app正常运行!");
            shown = Chosen;   // or that error would be drawn, and logged, in every frame
        }
    }

    /// <summary>Shows the chosen page at its own scroll position.</summary>
    void WindowFunc()
    {
        entries.Value = string.Join('\n', LogPages.It.Read(logTypeChoose_)).Replace('\t', ' ');
        // Must precede the offset, which is float.MaxValue after a new message and relies on the
        // new text's height.
        Layout.Rebuild(entries.Node);
        view.Offset = new(0, LogPages.It.Scroll(logTypeChoose_));
    }

    void Close() => Node.Destroy();

    void OpenTools()
    {
        Close();
        GuiConsole.SwitchTools();
    }

    void Clear() => LogPages.It.Clear(logTypeChoose_);

    /// <summary>
    /// Reads the page anew, so entries newer than the drawn ones are saved too.
    /// </summary>
    void Save() => Files.Replace(OutLog.NewFile(LogPages.logTypeNames_[logTypeChoose_]),
        string.Concat(LogPages.It.Read(logTypeChoose_).Select(entry => $"{entry}\n\r")));

    void WriteFile(bool on)
    {
        outLog.Enabled = on;
        file.SetSilently(on);
        fileLabel.Value = on ? "<color=#00FF00>OutLog : ON</color>" : "OutLog : OFF";
    }
}
