/*
 * Makes a job of each pair of act and seed and lets SideBySide spread them over threads. The
 * results are then grouped into one figure per act, whose limit of 0 makes a single failed play
 * fail the bench. Progress and faults go to standard error, apart from the figures on standard
 * output.
 */
namespace Wheelhouse.Workbench;

/// <summary>Plays every <see cref="Act"/> with other seeds than the tests', side by side on all cores.</summary>
sealed class ActsBench : IBenchCaseList
{
    const int Seeds = 20;

    public IEnumerable<BenchCase> Cases =>
        [new("acts", $"the five acts with {Seeds} seeds each; ACT=Drive plays one act, ACT_SEEDS=7,8 other seeds", _ => Run())];

    static Figure[] Run()
    {
        var names = Environment.GetEnvironmentVariable("ACT")?.Split(',') ?? Act.Names;
        var seeds = Environment.GetEnvironmentVariable("ACT_SEEDS")?.Split(',').Select(int.Parse) ?? Enumerable.Range(1, Seeds);
        // With ACT=Drive and ACT_SEEDS=7,8 this gives two plays, and below one figure, "acts:
        // Drive, failures in 2 plays".
        var plays = SideBySide.Run(seeds.SelectMany(seed => names.Select(name => (name, seed))),
            static play => (Name: play.name, Passed: Passes(play.name, play.seed)));
        return
        [
            .. plays.GroupBy(static play => play.Name).Select(static act =>
                new Figure($"acts: {act.Key}, failures in {act.Count()} plays", act.Count(static play => !play.Passed), 0)),
        ];
    }

    static bool Passes(string name, int seed)
    {
        long start = TimeProvider.System.GetTimestamp();
        string[] faults = Act.Play(name, seed);
        double seconds = TimeProvider.System.GetElapsedTime(start).TotalSeconds;
        Console.Error.WriteLine(faults is [] ? $"{name}, seed {seed}: passed in {seconds:0} s" : string.Join('\n', faults));
        return faults is [];
    }
}
