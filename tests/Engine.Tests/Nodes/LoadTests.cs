/*
 * Checks when a scene load finishes and what it leaves under the root. Headless.Run advances whole
 * frames, while Scene.Step advances the scene alone, and the second test depends on that
 * difference.
 */
namespace Engine.Tests.Nodes;

public class LoadTests
{
    [Fact]
    public void Loading_replaces_what_was_not_told_to_survive()
    {
        var world = new World(
            """<Template name="Menu"><Node><Node name="Robot" /></Node></Template><Template name="Arena"><Node /></Template>""");
        world.Screen.Survive();
        var first = world.Scene.Load("Menu");
        world.Headless.Run(5);
        Assert.True(first.Done);
        // Robot is a child inside Menu, so surviving has to lift it out of the tree that is about
        // to be destroyed.
        first.Root!["Robot"].Survive();

        string? seen = null;
        // The names are taken inside the callback, which shows that Menu is already gone when done
        // is called.
        world.Scene.Load("Arena", done: () => seen = string.Join(' ', world.Scene.Root.Children.Select(child => child.Name)));
        world.Scene.Load("Menu", add: true).Cancel();
        world.Headless.Run(5);
        Assert.Equal("Screen Robot Arena", seen);
        Assert.Equal("Arena", world.Scene.Loaded);
        Assert.True(first.Root.Destroyed);
        world.Scene.Load("Menu", add: true);
        world.Headless.Run(5);
        // Screen, Robot and Arena remain and the added Menu makes four; the cancelled load has
        // left nothing.
        Assert.Equal(4, world.Scene.Root.Children.Count);
        Assert.Empty(world.Errors);
    }

    [Fact]
    public void A_load_waits_for_the_picture_before_it_but_not_for_a_window_that_shows_none()
    {
        var world = new World("""<Template name="Menu"><Node /></Template>""");
        var unseen = world.Scene.Load("Menu");
        // With no picture drawn the load is held back for more than 10 steps, but must give up
        // waiting within 20.
        for (int i = 0; i < 10; i++) world.Scene.Step();
        Assert.False(unseen.Done);
        for (int i = 0; i < 10; i++) world.Scene.Step();
        Assert.True(unseen.Done);
    }
}
