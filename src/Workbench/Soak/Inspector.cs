using System.Runtime.CompilerServices;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Notes which views one run of the program shows, and looks in the menu for what they have left behind.</summary>
sealed class Inspector
{
    /// <summary>Closed views of one kind that may still be in memory: focus, pointers and singletons each keep their last one.</summary>
    const int MostClosedViews = 4;

    static readonly string[] lockEvents =
        [nameof(CommonEventID.Event_RobotLockControl), nameof(CommonEventID.Event_RobotLockGun), nameof(CommonEventID.Event_RobotLockHP)];

    readonly RoamedApp app;
    readonly Journal journal;
    readonly HashSet<string> viewNames;
    readonly ConditionalWeakTable<Node, string> views = [];
    readonly Dictionary<string, int> locks = [];

    public Inspector(RoamedApp app, Journal journal)
    {
        (this.app, this.journal) = (app, journal);
        viewNames = [.. app.Scene.Templates.Views];
        app.Scene.Templates.Built += (template, node) =>
        {
            if (viewNames.Contains(template)) views.AddOrUpdate(node, template);
        };
        EventMachine.It.Sent += (name, values) =>
        {
            if (values is [bool held] && lockEvents.Contains(name)) locks[name] = locks.GetValueOrDefault(name) + (held ? 1 : -1);
        };
    }

    public void NoteViews() => Note(app.Scene.Root);

    /// <summary>Call it when nothing lies over the menu.</summary>
    public void CheckMenu()
    {
        foreach (var (name, count) in locks.Where(static one => one.Value != 0)) journal.Fail($"In the menu {name} is held {count} times");
        if (!app.Scene.Focus.Navigates || app.Window.Pointer != PointerMode.Free || StandaloneControl.IsShowkeyboardShortcuts)
            journal.Fail("In the menu pointer and keys still belong to the robot");
        GC.Collect();
        foreach (var (name, count) in views.Where(static one => one.Key.Destroyed).CountBy(static one => one.Value))
            if (count > MostClosedViews) journal.Fail($"Closed copies of {name} stay in memory");
    }

    void Note(Node node)
    {
        if (!node.Active) return;
        string name = views.TryGetValue(node, out string? template) ? template : node.Name;
        if (viewNames.Contains(name)) journal.Report.Views.Add(name);
        foreach (var child in node.Children) Note(child);
    }
}
