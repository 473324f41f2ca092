namespace Wheelhouse.Workbench;

/// <summary>Measures what usage figures cost where most of them are recorded: one for each shot.</summary>
sealed class UsageBench : IBenchCaseList
{
    const double MostRatio = 1.05;

    public IEnumerable<BenchCase> Cases =>
        [new("usage", "the cockpit under constant fire, with usage figures on and off", _ => [Frames()])];

    static Figure Frames() => FrameBench.MeasureAll(["CockpitFiring", "CockpitFiringCounted"]) is [_, var off, var on]
        ? new("usage: a frame with figures, times one without", on.Ms / off.Ms, MostRatio)
        : new("usage: crashes", 1, 0);
}
