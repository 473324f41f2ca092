/*
 * Checks the timing and the ending of frame tasks, tweens and background work against a headless
 * world. The tests count frames at sixty to the second, and the code under test writes into a
 * shared log whose order and length are then compared. Tasks and tweens belong to a component or
 * node and must end with it.
 */
namespace Engine.Tests.Nodes;

/// <summary>Frame tasks, tweens and what runs beside the main thread.</summary>
public class TaskTests
{
    sealed class Host : Component;

    readonly World world = new();
    readonly List<string> log = [];

    /// <summary>
    /// Each read adds a new node and component, so a test that needs the same owner twice has to
    /// keep it in a variable.
    /// </summary>
    Host Owner => world.Screen.AddChild("Owner").Add<Host>();

    IEnumerator<Wait> Steps()
    {
        log.Add("begun");
        yield return Wait.Frame;
        log.Add("next frame");
        yield return Wait.Seconds(0.5f);
        log.Add("half a second");
        yield return Wait.EndOfFrame;
        log.Add("end of frame");
    }

    [Fact]
    public void A_task_runs_its_first_step_inside_the_call_and_then_waits_exactly()
    {
        var task = Owner.Run(Steps());
        Assert.Equal(["begun"], log);
        world.Headless.Run();
        Assert.Equal("next frame", log[^1]);
        // Half a second is 30 frames. After 29 of them the log must still hold two lines, and the
        // 30th brings the third.
        world.Headless.Run(29);
        Assert.Equal(2, log.Count);
        world.Headless.Run();
        // The wait for the end of the frame finishes within the same frame, so one Run brings both
        // lines.
        Assert.Equal(["half a second", "end of frame"], log[2..]);
        Assert.True(task.Done);
    }

    [Fact]
    public void A_task_ends_for_good_with_its_node()
    {
        IEnumerator<Wait> Forever()
        {
            // The finally block runs only if the engine disposes the enumerator, so each "over"
            // proves that a task was closed and not just forgotten.
            try { while (true) yield return Wait.Frame; }
            finally { log.Add("over"); }
        }
        var hidden = Owner;
        var destroyed = Owner;
        var tasks = new[] { hidden.Run(Forever()), destroyed.Run(Forever()), Owner.Run(Forever()) };
        // Hiding ends the task for good, and showing the node again must not revive it.
        hidden.Node.Active = false;
        hidden.Node.Active = true;
        destroyed.Node.Destroy();
        tasks[2].Stop();
        // All three are done before another frame has run.
        Assert.All(tasks, task => Assert.True(task.Done));
        world.Headless.Run();
        Assert.Equal(["over", "over", "over"], log);
        Assert.True(destroyed.Run(Forever()).Done);
    }

    [Fact]
    public void Tweens_arrive_on_time_and_die_with_their_owner()
    {
        var node = Owner.Node;
        var tweens = world.Scene.Tweens;
        // The delay counts from the call. After 1 second the move has run for half of its own
        // second, so X is 30, and at 1.5 seconds it arrives at 60.
        tweens.Move(node, new(60, 0), 1).With(Eases.Linear).After(0.5f).Then(() => log.Add("there"));
        world.Headless.Seconds(1);
        Assert.Equal(30, node.Pos.X, 0.01);
        world.Headless.Seconds(0.5f);
        Assert.Equal((60, "there"), (node.Pos.X, Assert.Single(log)));

        tweens.Move(node, new(0, 0), 1);
        // This move waits 2 seconds and must take its start from where the node is then, not now.
        // The first move has brought X to 0 by that time, and half a second later Y is 20. A start
        // taken at the call would give an X of 30.
        tweens.Move(node, new(0, 40), 1).With(Eases.Linear).After(2);
        world.Headless.Seconds(2.5f);
        Assert.Equal((0, 20), (node.Pos.X, MathF.Round(node.Pos.Y)));

        tweens.Run(node, 10, null).Then(() => log.Add("finished"));
        // Finish completes the ten-second tween and calls its Then at once, with no frame in
        // between.
        tweens.Finish(node);
        Assert.Equal("finished", log[^1]);
        tweens.Run(node, 0, null).Then(() => log.Add("at once"));
        world.Headless.Run();
        Assert.Equal("at once", log[^1]);
        tweens.Run(node, 0.1f, t => log.Add("moved a dead node"));
        node.DestroyNow();
        world.Headless.Seconds(1);
        Assert.Equal("at once", log[^1]);
    }

    [Fact]
    public void Work_beside_the_main_thread_reports_there_before_time_passes()
    {
        var work = world.Scene.WorkAsync(async () =>
        {
            // What follows the yield is a continuation, and it too must stay off the main thread,
            // as the compared thread ids show.
            await Task.Yield();
            return Environment.CurrentManagedThreadId;
        }, _ => log.Add(world.Scene.OnMainThread ? "main thread" : "elsewhere"));
        var failed = world.Scene.Work<int>(() => throw new IOException("no disk"));
        // A single frame has to be enough for the result to be reported.
        world.Headless.Run();
        Assert.Equal(["main thread"], log);
        Assert.NotEqual(Environment.CurrentManagedThreadId, work.Result);
        // Assert.Throws accepts only the exact type, so Result must throw the IOException itself,
        // not wrapped in an AggregateException.
        Assert.Equal("no disk", Assert.Throws<IOException>(() => failed.Result).Message);
    }
}
