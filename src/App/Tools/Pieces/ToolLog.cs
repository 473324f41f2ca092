/*
 * Keeps at most 200 lines and rebuilds the text no more than once a frame: Add only marks the list
 * as changed, and OnLateUpdate joins it for however many lines came in.
 */
using Engine;

namespace Wheelhouse.Tools;

/// <summary>A list of the latest lines, the newest on top.</summary>
public sealed class ToolLog : Component
{
    const int Most = 200;

    [At("Viewport/Content")] readonly Text text = null!;
    readonly List<string> lines = [];
    bool changed;

    public void Add(string line)
    {
        lines.Insert(0, line);
        if (lines.Count > Most) lines.RemoveAt(Most);
        changed = true;
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (changed) text.Value = string.Join('\n', lines);
        changed = false;
    }
}
