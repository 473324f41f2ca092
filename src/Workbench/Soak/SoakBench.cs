/*
 * Turns many runs of random use into one set of bench figures. Run chooses the seeds from the
 * settings, and SideBySide has SoakProcess play each one in a child process of its own. A line per
 * seed goes to standard error, followed by the views that were and weren't reached. The reports
 * are then summed, so the figures describe the seeds together.
 */
using Wheelhouse.Shell;

namespace Wheelhouse.Workbench;

/// <summary>Runs a <see cref="Roam"/> for each seed, side by side on all cores, and sums up what they reached and found.</summary>
sealed class SoakBench : IBenchCaseList
{
    const int AllMinutes = 600, MinutesOfSeed = 15;

    public IEnumerable<BenchCase> Cases =>
    [
        new("soak", "ten hours of random use of the whole program; SOAK_MINUTES=60 runs less, SOAK_FROM=41 other seeds, "
            + "SOAK_SEED=7 repeats one and prints its steps", _ => Run()),
    ];

    static Figure[] Run()
    {
        int? only = Bench.Setting("SOAK_SEED");
        // Whole seeds only: 600 minutes make 40 and 60 make 4, while 50 make 3, which is 45
        // minutes. Anything below 15 would give 0 and is raised to 1.
        int count = Math.Max(1, (Bench.Setting("SOAK_MINUTES") ?? AllMinutes) / MinutesOfSeed);
        // SOAK_SEED wins over the other two settings. Otherwise SOAK_FROM=41 with 4 seeds runs 41
        // to 44.
        var seeds = only is { } one ? [one] : Enumerable.Range(Bench.Setting("SOAK_FROM") ?? 1, count);
        var reports = SideBySide.Run(seeds, seed =>
        {
            var report = SoakProcess.Run(seed, MinutesOfSeed, printsSteps: only is not null);
            Console.Error.WriteLine(Describe(seed, report));
            return report;
        });

        string[] views = [.. WheelhouseApp.LoadTemplates().Views.Except(Shots.SceneNames).Order(StringComparer.Ordinal)];
        // A lookup gives an empty group for a missing key, so reached[false] still works when no
        // view was missed.
        var reached = views.ToLookup(view => reports.Any(report => report.Views.Contains(view)));
        Console.Error.WriteLine($"\nReached: {string.Join(", ", reached[true])}\n\nNever reached: {string.Join(", ", reached[false])}\n");
        Figure[] milestones = [.. Enum.GetValues<Milestone>().Select(milestone =>
            new Figure($"soak: {milestone}", reports.Sum(report => report.Milestones.GetValueOrDefault(milestone))))];
        // Only a run of at least 600 minutes passes 0 with the count of missed milestones; a
        // shorter one passes null.
        bool isWhole = reports.Length * MinutesOfSeed >= AllMinutes;
        return
        [
            new("soak: hours", reports.Sum(static report => report.Seconds) / 3600),
            new("soak: different controls pressed", reports.SelectMany(static report => report.Controls).Distinct().Count()),
            new("soak: views reached", reached[true].Count()), new("soak: views never reached", reached[false].Count()),
            .. milestones,
            new("soak: milestones never reached", milestones.Count(static figure => figure.Value == 0), isWhole ? 0 : null),
            new("soak: largest growth of a heap, MB", reports.Max(static report => report.HeapGrowth)),
            new("soak: seeds that failed", reports.Count(static report => report.Faults.Count > 0), 0),
        ];
    }

    static string Describe(int seed, RoamReport report) => report.Faults.Count == 0
        ? $"seed {seed}: {report.Views.Count} views, {report.Controls.Count} controls"
        : string.Join('\n', report.Faults.Prepend($"seed {seed} FAILED; SOAK_SEED={seed} ./bench soak repeats it"));
}
