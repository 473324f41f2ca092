/*
 * Checks that several applications can share one process without mixing their parts. The tests
 * build applications with Create, let threads or scene components reach them through
 * Application.Current, and read the outcome from each application's own Counter part. A count that
 * lands in the wrong application shows as a wrong number.
 */
using Engine;
using Engine.Fonts;
using Wheelhouse;

namespace App.Tests;

public class ApplicationTests
{
    sealed class Counter { public int Value; }

    static Application Create() => new(new Scene(new() { Fonts = new FontFolder(static _ => { }) }), ".");

    [Fact]
    public void Applications_live_side_by_side_and_their_threads_know_them()
    {
        int Count(int times)
        {
            var application = Create();
            for (int i = 0; i < times; i++)
            {
                // The thread is handed nothing: it finds the application that was created on the
                // thread that started it.
                var thread = new Thread(() => Application.Current.Part<Counter>().Value++);
                thread.Start();
                thread.Join();
            }
            return application.Part<Counter>().Value;
        }
        Assert.Equal([1, 2, 3], new[] { 1, 2, 3 }.AsParallel().AsOrdered().Select(Count));
    }

    sealed class Counting : Component
    {
        protected override void OnUpdate(float seconds) => Application.Current.Part<Counter>().Value++;
        protected override void OnDestroy() => Application.Current.Part<Counter>().Value += 100;
    }

    [Fact]
    public void A_scene_runs_in_its_own_application_whoever_steps_it()
    {
        Application one = Create(), other = Create();
        one.Scene.Root.Add<Counting>();
        other.Scene.Root.Add<Counting>();
        for (int i = 0; i < 3; i++) one.Scene.Step();
        other.Scene.Step();
        one.Scene.Close();
        // Three steps and the 100 from OnDestroy make 103. The other scene was stepped once and
        // not closed, hence 1.
        Assert.Equal((103, 1), (one.Part<Counter>().Value, other.Part<Counter>().Value));
    }

    sealed class Slow
    {
        public Slow()
        {
            Application.Current.Part<Counter>().Value++;
            // Keeps the constructor busy while the other threads ask, so that a second
            // construction would have time to raise the count.
            Thread.Sleep(5);
        }
    }

    [Fact]
    public void A_part_is_made_once_however_many_ask_for_it_first()
    {
        var application = Create();
        var threads = Enumerable.Range(0, 4).Select(_ => new Thread(() => application.Part<Slow>())).ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());
        Assert.Equal(1, application.Part<Counter>().Value);
    }
}
