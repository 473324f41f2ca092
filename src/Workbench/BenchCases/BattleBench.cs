/*
 * Offers a long run of matches and a comparison of frame times. The first plays batches with one
 * seed per core until the lengths of the matches add up to the time asked for, and checks
 * failures, traffic and the growth of the heap against limits. The second needs a window and
 * switches buffs on and off on the same stage.
 */
using System.Globalization;

namespace Wheelhouse.Workbench;

/// <summary>Plays <see cref="SeededMatch"/>es side by side on all cores.</summary>
sealed class BattleBench : IBenchCaseList
{
    /// <summary>Megabytes that the heap may gain after so many matches, which fill the caches.</summary>
    const double Growth = 3;
    const int WarmUp = 8;

    public IEnumerable<BenchCase> Cases =>
    [
        new("battle", "ten hours of all modes, six on a bad network; BATTLE_MINUTES=30 plays less, BATTLE_FROM=401 other seeds, "
            + "BATTLE_SEED=7 repeats one", _ => Run()),
        new("effects", "what two buff effects add to a battle's frame", options => Session.InWindow(options, Effects) ?? []),
    ];

    /// <summary>Each pair takes turns with the bare picture, so that a busy machine slows both alike.</summary>
    static Figure[] Effects(RemoteStage stage)
    {
        var use = stage.Start();
        BattleModePages.ToPlay(use, "Arena");
        return [Cost("dizzy and faster", 1501, 1504), Cost("blinded and shielded", 1502, 1503)];

        // The median of five ratios, each of a frame with the buffs to one without; 1.2 lets them
        // add a fifth. The frames without come second, which leaves the buffs off for the next
        // pair.
        Figure Cost(string name, params int[] buffs) => new($"effects: {name}, times a frame without",
            Measure.Median(Enumerable.Range(0, 5).Select(_ => Frame(buffs, shown: true) / Frame(buffs, shown: false))), 1.2);

        double Frame(int[] buffs, bool shown)
        {
            // Some time passes after the switch, so that the frames right after it aren't timed.
            foreach (int buff in buffs) BattleModePages.Buff(use, buff, shown);
            use.Seconds(0.3f);
            return Measure.Median(Enumerable.Range(0, 20).Select(_ =>
            {
                use.Run();
                return (stage.LastStep + stage.TimedPicture()).TotalMilliseconds;
            }));
        }
    }

    static Figure[] Run()
    {
        List<SeededMatch.Outcome> outcomes = [];
        double heap = 0, full = 0;
        int? only = Bench.Setting("BATTLE_SEED");
        int first = Bench.Setting("BATTLE_FROM") ?? 1;
        // A single seed needs just 1 second, which one match normally fills, so the loop ends
        // after it. Otherwise the default is 60 * 600 = 36000 seconds.
        double seconds = only is null ? 60 * (Bench.Setting("BATTLE_MINUTES") ?? 600) : 1;
        while (outcomes.Sum(static outcome => outcome.Seconds) < seconds)
        {
            // Continues after the seeds already played: from 1 on four cores, the batches are 1 to
            // 4, 5 to 8 and so on.
            var seeds = only is { } seed ? [seed] : Enumerable.Range(first + outcomes.Count, Environment.ProcessorCount);
            outcomes.AddRange(SideBySide.Run(seeds, Play));
            heap = Measure.HeapMegabytes();
            // The reference follows the heap during the warm-up and then stands still. On four
            // cores it is taken after 4 and 8 matches; on sixteen the first batch alone sets it.
            if (full == 0 || outcomes.Count <= WarmUp) full = heap;
            Console.Error.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{outcomes.Count} matches, {outcomes.Sum(static outcome => outcome.Seconds) / 60:0} minutes, heap {heap:0.0} MB"));
        }
        return
        [
            new("battle: matches", outcomes.Count), new("battle: hits", outcomes.Sum(static outcome => outcome.Hits)),
            new("battle: skills", outcomes.Sum(static outcome => outcome.Skills)),
            new("battle: revivals", outcomes.Sum(static outcome => outcome.Revivals)),
            new("battle: matches that failed", outcomes.Count(static outcome => outcome.Faults.Length > 0), 0),
            new("battle: host to one guest, kB/s", outcomes.Max(static outcome => outcome.BytesPerSecond) / 1000, 10),
            new("battle: growth of the heap, MB", heap - full, Growth),
        ];
    }

    static SeededMatch.Outcome Play(int seed)
    {
        var outcome = SeededMatch.Play(seed);
        if (outcome.Faults is not [] || Bench.Setting("BATTLE_SEED") is not null)
            Console.Error.WriteLine($"seed {seed}: {string.Join("\n  ", [.. outcome.Faults, .. outcome.Story])}");
        return outcome;
    }
}
