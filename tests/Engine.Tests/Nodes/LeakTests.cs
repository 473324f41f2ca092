/*
 * Opens the same view ten thousand times, gives each opening work to do, destroys it and keeps
 * only a weak reference to it. After a forced collection at most one view may still be alive, so a
 * list, task or handler in the engine that kept its view would show up as thousands of survivors.
 */
using System.Runtime.CompilerServices;

namespace Engine.Tests.Nodes;

/// <summary>Nothing in the engine holds on to what has been destroyed.</summary>
public class LeakTests
{
    readonly World world = new("""
        <Template name="View">
          <Stack vertical="true" Animator.auto="Turn">
            <Clip name="Turn" seconds="1" loops="0" Label.color="#000000 > #FFFFFF" />
            <Button name="OK" w="200" h="80" first="true">
              <When state="focused" seconds="1" Face.color="#FF0000" /><Image name="Face" />
            </Button>
            <Text name="Label" text="@title" w="200" h="40" />
            <Image name="Empty" w="200" h="80" />
          </Stack>
        </Template>
        """);

    [Fact]
    public void Ten_thousand_openings_of_a_view_leave_nothing_behind()
    {
        // ToList makes the lazy query run all the openings here, before the frames and the
        // collection below.
        var views = Enumerable.Range(0, 10_000).Select(OpenUseAndClose).ToList();
        // Destroy finishes its work in a later frame, so frames must pass before the collection
        // can count.
        world.Headless.Run(2);
        GC.Collect();
        // The last one that a pointer has hit may be remembered.
        Assert.InRange(views.Count(view => view.IsAlive), 0, 1);
        Assert.Empty(world.Errors);
    }

    /// <summary>
    /// Inlined, the local view could stay reachable from the test's own stack frame and survive the
    /// collection.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference OpenUseAndClose(int number)
    {
        var view = world.Open("View");
        world.Scene.Tasks.Run(view, Forever());
        world.Headless.Click("View/OK");
        world.Headless.Click("View/Empty");
        // Even numbers take the deferred way out and odd ones the immediate way, 5,000 each.
        if (number % 2 == 0) view.Destroy();
        else view.DestroyNow();
        return new(view);
    }

    static IEnumerator<Wait> Forever()
    {
        while (true) yield return Wait.Seconds(100);
    }
}
