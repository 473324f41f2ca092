/*
 * Checks the order of life callbacks by letting components write each one into a list that all
 * nodes of a test share. Witnessed builds such a node, the test changes the tree or runs frames,
 * and Happened returns what was written since it was last called and empties the list. Actions
 * stored in a Witness run inside its callbacks, which is how the tests change the tree or throw
 * while it is being told.
 */
namespace Engine.Tests.Nodes;

/// <summary>The order in which components are told of their life.</summary>
public class LifeTests
{
    /// <summary>
    /// Writes its line before it runs the act, so a callback that throws still appears in the log.
    /// </summary>
    sealed class Witness : Component
    {
        public List<string> Log = [];
        public Dictionary<string, Action> Acts = [];
        public string Name => Node.Name;

        protected override void OnCreate() => Say("create");
        protected override void OnEnable() => Say("enable");
        protected override void OnStart() => Say("start");
        protected override void OnUpdate(float seconds) => Say("update");
        protected override void OnLateUpdate(float seconds) => Say("late");
        protected override void OnDisable() => Say("disable");
        protected override void OnDestroy() => Say("destroy");

        void Say(string what)
        {
            Log.Add($"{Name} {what}");
            // The act is removed before it runs, so it runs once and may cause the same callback
            // again without repeating itself.
            if (Acts.Remove(what, out var act)) act();
        }
    }

    readonly World world = new();
    readonly List<string> log = [];

    /// <summary>
    /// The shared log goes in before the parent is set, because joining a live tree calls OnCreate
    /// and OnEnable at once. With a null parent nothing is told until the node is attached later.
    /// </summary>
    Node Witnessed(string name, Node? parent)
    {
        var node = new Node(world.Scene, name);
        node.Add<Witness>().Log = log;
        node.SetParent(parent);
        return node;
    }

    /// <summary>
    /// Reading empties the log, so each expected text covers only the time since the previous call.
    /// It also fails on an error that the world has collected.
    /// </summary>
    string Happened()
    {
        string all = string.Join(", ", log);
        log.Clear();
        Assert.Empty(world.Errors);
        return all;
    }

    [Fact]
    public void A_tree_is_created_before_any_of_it_runs_and_ends_in_the_same_order()
    {
        var a = Witnessed("a", null);
        var b = Witnessed("b", a);
        var hidden = new Node(world.Scene, "h") { Active = false };
        hidden.Add<Witness>().Log = log;
        // An inactive node gets no create, and so no destroy at the end either, though it does end
        // up as Destroyed.
        hidden.SetParent(a);
        Assert.Equal("", Happened());

        a.SetParent(world.Scene.Root);
        Assert.Equal("a create, b create, a enable, b enable", Happened());
        world.Headless.Run();
        Assert.Equal("a start, b start, a update, b update, a late, b late", Happened());
        b.Active = false;
        Assert.Equal("b disable", Happened());
        b.Active = true;
        world.Headless.Run();
        Assert.Equal("b enable, a update, b update, a late, b late", Happened());
        a.DestroyNow();
        Assert.Equal("a disable, b disable, a destroy, b destroy", Happened());
        Assert.True(b.Destroyed && hidden.Destroyed);
    }

    [Fact]
    public void Destroying_at_the_end_of_the_frame_takes_the_node_out_at_once()
    {
        var a = Witnessed("a", world.Scene.Root);
        world.Headless.Run();
        Happened();
        // The node destroys itself in the middle of its update: it gets no late update in that
        // frame, yet disable and destroy still come before the frame is over.
        a.Get<Witness>()!.Acts["update"] = a.Destroy;
        world.Headless.Run();
        Assert.Equal("a update, a disable, a destroy", Happened());

        var b = Witnessed("b", world.Scene.Root);
        b.Destroy();
        Assert.Null(world.Scene.Root.Find("b"));
        Assert.True(b.Destroyed);
        // Between Destroy and the end of the frame the node can still be used. None of these calls
        // may throw or bring its first witness another callback, and the second Destroy must not
        // double the ending.
        b.Active = false;
        b.AddChild("late");
        b.Add<Witness>();
        b.Destroy();
        Assert.Equal("b create, b enable", Happened());
        world.Headless.Run();
        Assert.Equal("b disable, b destroy", Happened());
    }

    [Fact]
    public void Callbacks_may_change_the_tree_that_is_being_told()
    {
        var a = Witnessed("a", null);
        var b = Witnessed("b", a);
        var c = Witnessed("c", a);
        // The first one hides the second, destroys the third and brings a fourth.
        a.Get<Witness>()!.Acts["create"] = () =>
        {
            b.Active = false;
            c.DestroyNow();
            Witnessed("d", a);
        };
        // By the time a hears create it is already live, so d is created and enabled inside that
        // callback, ahead of a's own enable. Neither b nor c may appear, as they were hidden and
        // destroyed before their turn.
        a.SetParent(world.Scene.Root);
        Assert.Equal("a create, d create, d enable, a enable", Happened());
        // DestroyNow inside disable must not cut the round short: d is still disabled before a is
        // destroyed, and a is not disabled twice.
        a.Get<Witness>()!.Acts["disable"] = a.DestroyNow;
        a.Active = false;
        Assert.Equal("a disable, d disable, a destroy, d destroy", Happened());
    }

    [Fact]
    public void One_failure_stops_nothing_else()
    {
        var a = Witnessed("a", null);
        Witnessed("b", world.Scene.Root);
        // Each act throws once only, so the second frame passes without an error and exactly five
        // are collected.
        foreach (string when in (string[])["create", "start", "update", "late", "disable"])
            a.Get<Witness>()!.Acts[when] = () => throw new InvalidOperationException(when);
        a.SetParent(world.Scene.Root);
        world.Headless.Run(2);
        a.Destroy();
        world.Headless.Run();
        Assert.Equal(["create", "start", "update", "late", "disable"], world.Errors.Select(error => error.Message));
        // Three frames ran in all, two and then one, and b was updated in each of them in spite of
        // a's failures.
        Assert.Equal(3, log.Count(line => line == "b update"));
        Assert.Equal("a destroy", log[^1]);
    }

    [Fact]
    public void Copies_live_on_their_own()
    {
        var cell = Witnessed("Cell", null);
        cell.AddChild("Title").Add<Text>().Value = "first";
        // An inactive cell is never created, so the log stays empty through attaching and cloning.
        cell.Active = false;
        cell.SetParent(world.Screen);
        var copy = cell.Clone();
        Assert.Equal("", Happened());
        // The copy's log is set before it is activated, or its create and enable could be missed.
        copy.Get<Witness>()!.Log = log;
        copy.Get<Text>("Title").Value = "second";
        copy.Active = true;
        Assert.Equal("Cell create, Cell enable", Happened());
        Assert.Equal("first", cell.Get<Text>("Title").Value);
        Assert.Equal([cell, copy], world.Screen.Children);
    }
}
