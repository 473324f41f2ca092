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
        List<(string Name, Task<string[]> Faults)> plays = [];
        foreach (int seed in seeds)
        {
            foreach (string name in names)
            {
                Task[] running = [.. plays.Select(static play => play.Faults).Where(static play => !play.IsCompleted)];
                if (running.Length >= Environment.ProcessorCount) Task.WaitAny(running);
                plays.Add((name, Report(name, seed)));
            }
        }
        return
        [
            .. plays.GroupBy(static play => play.Name).Select(static act => new Figure($"acts: {act.Key}, failures in {act.Count()} plays",
                act.Count(static play => play.Faults.GetAwaiter().GetResult().Length > 0), 0)),
        ];
    }

    static async Task<string[]> Report(string name, int seed)
    {
        long start = TimeProvider.System.GetTimestamp();
        string[] faults = await Act.Start(name, seed);
        double seconds = TimeProvider.System.GetElapsedTime(start).TotalSeconds;
        Console.Error.WriteLine(faults is [] ? $"{name}, seed {seed}: passed in {seconds:0} s" : string.Join('\n', faults));
        return faults;
    }
}
