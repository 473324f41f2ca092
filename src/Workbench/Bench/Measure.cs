using System.Globalization;

namespace Wheelhouse.Workbench;

/// <summary>What bench cases measure with.</summary>
public static class Measure
{
    public static TimeSpan Time(Action work)
    {
        long start = TimeProvider.System.GetTimestamp();
        work();
        return TimeProvider.System.GetElapsedTime(start);
    }

    /// <summary>
    /// What some work costs in processor time, with that of the child processes that end meanwhile. Nothing else may run in this process.
    /// </summary>
    public static TimeSpan ProcessorTime(Action work)
    {
        var before = Spent();
        work();
        return Spent() - before;

        static TimeSpan Spent()
        {
            // After the name come the state and, from the 14th value on, two times of ended children in hundredths of seconds
            string[] values = File.ReadAllText("/proc/self/stat").Split(") ")[^1].Split(' ');
            int ofChildren = values[13..15].Sum(static value => int.Parse(value, CultureInfo.InvariantCulture));
            return Environment.CpuUsage.TotalTime + TimeSpan.FromMilliseconds(10 * ofChildren);
        }
    }

    /// <summary>The bytes that some work allocates on the calling thread.</summary>
    public static long Bytes(Action work)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        work();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>What the heap holds after a full collection.</summary>
    /// <remarks>Read twice: the first reading can still hold applications whose threads have just ended.</remarks>
    public static double HeapMegabytes() =>
        Math.Min(GC.GetTotalMemory(forceFullCollection: true), GC.GetTotalMemory(forceFullCollection: true)) / 1e6;

    public static double Median(IEnumerable<double> values)
    {
        double[] sorted = [.. values.Order()];
        return sorted[sorted.Length / 2];
    }

    /// <summary>The median time of several runs, in milliseconds.</summary>
    public static double MedianMs(int runs, Action work) => Median(Enumerable.Range(0, runs).Select(_ => Time(work).TotalMilliseconds));
}
