using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>The column of module entries. One of them carries the bright fill, which flows to whichever is looked at next.</summary>
public sealed class MenuEntries : Component
{
    const float FlowSeconds = 0.12f;

    [At("ButtonEnter")] readonly Node template = null!;
    readonly List<MenuEntry> entries = [];
    MenuEntry? selected;
    float? place;

    protected override void OnCreate()
    {
        foreach (var module in Enum.GetValues<ModuleType>())
        {
            if (module < ModuleType.MT_SinglePlayer) continue;
            var entry = template.Clone().Get<MenuEntry>()!;
            entry.Show(module);
            // The later one gets the focus: where the user comes from
            entry.First = entry.Usable && !entries.Exists(static known => known.First) || ModuleSystems.RanLast(module);
            entries.Add(entry);
        }
    }

    internal void Select(MenuEntry entry)
    {
        if (entry == selected) return;
        selected?.Selected = false;
        entry.Selected = true;
        selected = entry;
        float from = place ?? entry.Node.LocalPosition.Y;
        Scene.Tweens.Stop(this);
        Scene.Tweens.Run(this, FlowSeconds, t => Flow(float.Lerp(from, entry.Node.LocalPosition.Y, t)));
    }

    void Flow(float to)
    {
        place = to;
        foreach (var entry in entries)
        {
            float top = (entry.Node.LocalPosition.Y - to) / entry.Node.Height;
            entry.Fill(top, top + 1);
        }
    }
}
