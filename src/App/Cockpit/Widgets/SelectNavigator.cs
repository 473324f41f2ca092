/*
 * Resolves the paths once at the start, focuses the widget at CurrentIndex, and on each Tab moves
 * on from that index, which isn't read back from the focus.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Has Tab go round a fixed list of widgets, past those that are hidden.</summary>
public sealed class SelectNavigator : Component
{
    Widget[] widgets = [];

    /// <summary>The widgets' paths, with commas between them.</summary>
    public string Selectables { get; set; } = "";

    public int CurrentIndex { get; set; }

    /// <summary>
    /// Needs at least one widget. The search begins after CurrentIndex and wraps: with three
    /// widgets and index 2 it tries 0, 1, 2, so it ends where it began when the others are hidden.
    /// </summary>
    public Widget GetNextSelectable()
    {
        for (int tried = 0; tried < widgets.Length; tried++)
        {
            CurrentIndex = (CurrentIndex + 1) % widgets.Length;
            if (widgets[CurrentIndex].Node.Shown) break;
        }
        return widgets[CurrentIndex];
    }

    protected override void OnStart()
    {
        widgets = [.. Selectables.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(path => Node.Get<Widget>(path.Trim()))];
        if (widgets.Length == 0) Debuger.LogError("Error in SelectNavigator");
        else Scene.Focus.Set(widgets[CurrentIndex]);
    }

    protected override void OnUpdate(float seconds)
    {
        if (widgets.Length > 0 && Scene.Input.WentDown(Key.Tab)) Scene.Focus.Set(GetNextSelectable());
    }
}
