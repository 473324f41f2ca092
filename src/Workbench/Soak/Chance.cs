/*
 * Extends Random with odds and picks; picking from an empty list throws.
 */
namespace Wheelhouse.Workbench;

/// <summary>Random choices.</summary>
static class Chance
{
    public static bool OneIn(this Random random, int times) => random.Next(times) == 0;

    public static T Pick<T>(this Random random, params IReadOnlyList<T> items) => items[random.Next(items.Count)];

    /// <summary>An item is as likely as its share of all weights.</summary>
    public static T Pick<T>(this Random random, IReadOnlyList<T> items, Func<T, double> weight)
    {
        // With weights 1 and 3, rest starts below 4, and only a start below 1 picks the first
        // item. The last item needs no test, which also absorbs rounding.
        double[] weights = [.. items.Select(weight)];
        double rest = random.NextDouble() * weights.Sum();
        for (int at = 0; at < items.Count - 1; at++)
        {
            rest -= weights[at];
            if (rest < 0) return items[at];
        }
        return items[^1];
    }
}
