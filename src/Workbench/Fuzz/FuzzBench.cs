/*
 * Picks the readers and seeds from environment settings, then takes one reader after the other:
 * all its rounds run side by side through Feed, and their counts become figures. Feed runs a round
 * under a watchdog and prints what failed. The rounds share only the table of failures already
 * told, which is kept across readers, so one place in the code is reported once in the whole run.
 * Progress and reports go to the error stream, apart from the figures.
 */
using System.Collections.Concurrent;
using System.Globalization;

namespace Wheelhouse.Workbench;

/// <summary>Runs <see cref="FuzzRound"/>s side by side on all cores, until each reader has had its copies.</summary>
sealed class FuzzBench : IBenchCaseList
{
    /// <summary>
    /// With no settings a reader gets 100,000 / 1000 = 100 rounds, with seeds 1 to 100; that is why
    /// FUZZ_FROM=101 continues with fresh copies.
    /// </summary>
    const int Copies = 100_000, CopiesPerRound = 1000;

    /// <summary>A round that gets no input further in this time hangs.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMinutes(1);

    public IEnumerable<BenchCase> Cases =>
    [
        new("fuzz", "100,000 changed inputs for each reader; FUZZ_READER=a,b names some, FUZZ_COPIES=5000 feeds less, "
            + "FUZZ_FROM=101 other ones, FUZZ_SEED=7 repeats a round", _ => Run()),
    ];

    static IEnumerable<Figure> Run()
    {
        Reader[] readers = [.. Environment.GetEnvironmentVariable("FUZZ_READER")?.Split(',').Select(Named) ?? Reader.All.Values];
        // Whole rounds only: 5000 copies make 5 rounds, 1500 make 1, and 500 would make 0 but are
        // raised to 1.
        int count = Math.Max(1, (Bench.Setting("FUZZ_COPIES") ?? Copies) / CopiesPerRound);
        int[] seeds = Bench.Setting("FUZZ_SEED") is { } only ? [only] : [.. Enumerable.Range(Bench.Setting("FUZZ_FROM") ?? 1, count)];
        ConcurrentDictionary<string, bool> told = [];
        foreach (var reader in readers)
        {
            FuzzRound[] rounds = [.. seeds.Select(seed => new FuzzRound(reader, seed))];
            var time = Measure.Time(() => SideBySide.Run(rounds, round => Feed(round, told)));
            // Whatever else runs can stall an input, so a slow round is repeated by itself and in processor time
            var slowest = rounds
                .Select(round => round.Slowest.Time > FuzzRound.Longest ? Feed(round.Again(Measure.ProcessorTime), told) : round)
                .Select(static round => round.Slowest).MaxBy(static input => input.Time);
            if (slowest.Time > FuzzRound.Longest) Console.Error.WriteLine(slowest.Report);
            Console.Error.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{reader.Name}: {time.TotalSeconds:0} s"));
            yield return new($"fuzz {reader.Name}: accepted", rounds.Sum(static round => round.Accepted));
            yield return new($"fuzz {reader.Name}: refused", rounds.Sum(static round => round.Refused));
            // Comes from the repeated rounds where there were any, while accepted and refused are
            // counted in the first runs.
            yield return new($"fuzz {reader.Name}: slowest, ms", slowest.Time.TotalMilliseconds, FuzzRound.Longest.TotalMilliseconds);
            yield return new($"fuzz {reader.Name}: failed rounds", rounds.Count(static round => round.Failures.Count > 0), 0);
        }
    }

    static Reader Named(string name) => Reader.All.GetValueOrDefault(name)
        ?? throw new FormatException($"There is no reader \"{name}\", but: {string.Join(", ", Reader.All.Keys)}");

    /// <param name="told">The failures that have been printed; each is printed once.</param>
    static FuzzRound Feed(FuzzRound round, ConcurrentDictionary<string, bool> told)
    {
        using var watchdog = Watch(round);
        foreach (var (place, report) in round.Run(CopiesPerRound).Failures)
            if (told.TryAdd(place, true)) Console.Error.WriteLine($"{report}\n");
        return round;
    }

    static Timer Watch(FuzzRound round)
    {
        // No count is ever -1, so the first tick only notes where the round is. A hang is noticed
        // at the second tick without progress, one to two minutes after the last input.
        int seen = -1;
        return new(_ =>
        {
            // The count also stands still while the installation is prepared and the page visited,
            // so the same patience holds for these.
            int fed = round.Accepted + round.Refused;
            if (Interlocked.Exchange(ref seen, fed) != fed) return;
            Console.Error.WriteLine(round.Report("hangs"));
            Environment.Exit(1);
        }, null, patience, patience);
    }
}
