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
}
