using System.Globalization;

namespace Wheelhouse.Workbench;

/// <summary>Plays <see cref="SeededMatch"/>es side by side on all cores.</summary>
sealed class BattleBench : IBenchCaseList
{
    /// <summary>Megabytes that the heap may gain after the first round of matches.</summary>
    const double Growth = 3;

    public IEnumerable<BenchCase> Cases =>
    [
        new("battle", "ten hours of matches of six on a bad network; BATTLE_MINUTES=30 plays less, BATTLE_SEED=7 repeats one", _ => Run()),
    ];

    static int? Setting(string name) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out int value) ? value : null;

    static Figure[] Run()
    {
        List<SeededMatch.Outcome> outcomes = [];
        List<double> heaps = [];
        int? only = Setting("BATTLE_SEED");
        double seconds = only is null ? 60 * (Setting("BATTLE_MINUTES") ?? 600) : 1;
        while (outcomes.Sum(static outcome => outcome.Seconds) < seconds)
        {
            var seeds = only is { } seed ? [seed] : Enumerable.Range(outcomes.Count + 1, Environment.ProcessorCount);
            outcomes.AddRange(PlaySideBySide([.. seeds]));
            heaps.Add(GC.GetTotalMemory(forceFullCollection: true) / 1e6);
            Console.Error.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{outcomes.Count} matches, {outcomes.Sum(static outcome => outcome.Seconds) / 60:0} minutes, heap {heaps[^1]:0.0} MB"));
        }
        return
        [
            new("battle: matches", outcomes.Count), new("battle: hits", outcomes.Sum(static outcome => outcome.Hits)),
            new("battle: matches that failed", outcomes.Count(static outcome => outcome.Faults.Length > 0), 0),
            new("battle: host to one guest, kB/s", outcomes.Max(static outcome => outcome.BytesPerSecond) / 1000, 10),
            new("battle: growth of the heap, MB", heaps[^1] - heaps[0], Growth),
        ];
    }

    /// <summary>On threads of their own: a match waits for work that the pool's threads do.</summary>
    static SeededMatch.Outcome[] PlaySideBySide(int[] seeds)
    {
        var outcomes = new SeededMatch.Outcome[seeds.Length];
        Thread[] threads = [.. seeds.Select((seed, i) => new Thread(() => outcomes[i] = SeededMatch.Play(seed)))];
        foreach (var thread in threads) thread.Start();
        foreach (var thread in threads) thread.Join();
        foreach (var (seed, outcome) in seeds.Zip(outcomes))
            foreach (string fault in outcome.Faults) Console.Error.WriteLine($"seed {seed}: {fault}");
        return outcomes;
    }
}
