using System.Collections.Concurrent;

namespace Wheelhouse.Workbench;

/// <summary>Runs long jobs on all cores. They get threads of their own, because they wait for work that the pool's threads do.</summary>
static class SideBySide
{
    /// <summary>The results in the order of the items, once all are there.</summary>
    public static TResult[] Run<T, TResult>(IEnumerable<T> items, Func<T, TResult> job)
    {
        T[] all = [.. items];
        var results = new TResult[all.Length];
        ConcurrentQueue<int> waiting = new(Enumerable.Range(0, all.Length));
        Thread[] threads = [.. Enumerable.Range(0, Math.Min(all.Length, Environment.ProcessorCount)).Select(_ => new Thread(Work))];
        foreach (var thread in threads) thread.Start();
        foreach (var thread in threads) thread.Join();
        return results;

        void Work()
        {
            while (waiting.TryDequeue(out int place)) results[place] = job(all[place]);
        }
    }
}
