using System.Globalization;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Play;

namespace Wheelhouse.Workbench;

/// <summary>
/// Lets a <see cref="Monkey"/> and a <see cref="Wanderer"/> drive in turn for an hour of the engine's time. Logged errors, growing memory
/// and a robot that doesn't get away from where it is fail it.
/// </summary>
sealed class DrivingSoak : IBenchCaseList
{
    const int Minutes = 60, Every = 10;

    /// <summary>Megabytes that the heap may gain after the first reading; a leak of 10 bytes a frame is more.</summary>
    const double Growth = 1.5;

    public IEnumerable<BenchCase> Cases =>
    [
        new("driving", "an hour of random driving, with lost links and changing pages, in a few minutes; DRIVING_SEED=7 drives another",
            options => Session.InWindow(options, Run) ?? [new("driving: crashes", 1, 0)]),
    ];

    static Figure[] Run(RemoteStage stage)
    {
        int seed = Bench.Setting("DRIVING_SEED") ?? 1;
        var use = stage.Start(seed: seed);
        int errors = 0, frames = 0;
        Debuger.It.Written += (type, message) =>
        {
            if (LogFaults.IsFault(type, message) && errors++ < 20) Console.Error.WriteLine(message);
        };
        use.ToMenu();
        int games = 0, follows = 0;
        EventMachine.Register(ChallengerEventID.ReadyAnimaEnd, () => games++);
        EventMachine.Register(SPEventID.Event_RobotAutoFollowStateChange,
            (int state) => follows += state == (int)VisionFollow.State.Follow ? 1 : 0);

        // A picture every two seconds: what only drawing brings, such as textures, must not pile up either
        var steps = new Headless(use.Scene, step: () =>
        {
            use.Run();
            if (++frames % 120 == 0) stage.Show();
        });
        var monkey = new Monkey(steps, Steps.Robot);
        var wanderer = new Wanderer(steps, Steps.Robot);

        List<double> heaps = [];
        Console.Error.WriteLine($"seed {seed}; DRIVING_SEED={seed} ./bench driving repeats it");
        Console.Error.WriteLine("minutes   driven   pages   link losses   jams   errors   components   heap MB   process MB");
        for (int minute = Every; minute <= Minutes; minute += Every)
        {
            while (frames < minute * 3600)
            {
                monkey.Trip(use.Scene.Random.Next(1, 90), monkey.Pages % 5 == 4 ? ModuleType.MT_FPVTool : ModuleType.MT_SinglePlayer);
                monkey.Trip(ModuleType.MT_SinglePlayer, () => wanderer.Drive(45));
            }
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            heaps.Add(Measure.HeapMegabytes());
            Console.Error.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{minute,7}{monkey.Driven / 3600,9}{monkey.Pages,8}{monkey.LinkLosses,14}{wanderer.Jams,7}{errors,9}"
                + $"{use.Scene.Root.GetAll<Component>().Count(),13}{heaps[^1],10:0.0}{Environment.WorkingSet / 1e6,13:0}"));
        }
        return
        [
            new("driving: jams", wanderer.Jams, 0),
            new("driving: challenges played", games), new("driving: people followed", follows),
            new("driving: errors", errors, 0), new("driving: growth of the heap, MB", heaps[^1] - heaps[0], Growth),
        ];
    }
}
