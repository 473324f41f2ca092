using Wheelhouse;

namespace App.Tests;

public class ApplicationTests
{
    sealed class Counter { public int Value; }

    [Fact]
    public void Applications_live_side_by_side_and_their_threads_know_them()
    {
        int Count(int times)
        {
            var application = new Application(".", TimeProvider.System, new Random(1));
            for (int i = 0; i < times; i++)
            {
                var thread = new Thread(() => Application.Current.Part<Counter>().Value++);
                thread.Start();
                thread.Join();
            }
            return application.Part<Counter>().Value;
        }
        Assert.Equal([1, 2, 3], new[] { 1, 2, 3 }.AsParallel().AsOrdered().Select(Count));
    }

    sealed class Slow
    {
        public Slow()
        {
            Application.Current.Part<Counter>().Value++;
            Thread.Sleep(5);
        }
    }

    [Fact]
    public void A_part_is_made_once_however_many_ask_for_it_first()
    {
        var application = new Application(".", TimeProvider.System, new Random(1));
        var threads = Enumerable.Range(0, 4).Select(_ => new Thread(() => application.Part<Slow>())).ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());
        Assert.Equal(1, application.Part<Counter>().Value);
    }
}
