namespace Wheelhouse.Workbench;

/// <summary>Times frames after a warm-up. Slow frames get fewer rounds, so that no page takes long.</summary>
sealed class FrameMeter
{
    /// <summary>Frames are timed in rounds, and the median round counts: other programs on the machine spoil only a few.</summary>
    const int Round = 20;

    /// <summary>The warm-up lasts until the runtime has compiled what a page uses most.</summary>
    static readonly (int Rounds, double Ms) warmUp = (20, 1600), measuring = (20, 1000);

    readonly List<double> rounds = [];
    long roundStart;
    TimeSpan? cpuAtStart;

    public int Frames { get; private set; }

    /// <summary>Whether the warm-up is over.</summary>
    public bool Measures => cpuAtStart is not null;

    /// <summary>Milliseconds a frame.</summary>
    public double Milliseconds { get; private set; }

    /// <summary>Milliseconds a frame of all cores together.</summary>
    public double CpuMilliseconds { get; private set; }

    /// <summary>What the process holds in the last frame.</summary>
    public double Megabytes { get; private set; }

    /// <summary>What was measured, once there have been enough frames.</summary>
    public FrameCost Cost(string name, double bytes) => new(name, Milliseconds, CpuMilliseconds, bytes) { Megabytes = Megabytes };

    /// <summary>Called at the beginning of each frame; false when there have been enough.</summary>
    public bool Next()
    {
        var clock = TimeProvider.System;
        if (++Frames % Round != 0) return true;
        if (Frames > Round) rounds.Add(clock.GetElapsedTime(roundStart).TotalMilliseconds);
        roundStart = clock.GetTimestamp();
        var limit = Measures ? measuring : warmUp;
        if (rounds.Count < limit.Rounds && (rounds.Count < 3 || rounds.Sum() < limit.Ms)) return true;
        if (cpuAtStart is { } start)
        {
            Milliseconds = Measure.Median(rounds) / Round;
            CpuMilliseconds = (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / (rounds.Count * Round);
            Megabytes = Environment.WorkingSet / 1e6;
            return false;
        }
        cpuAtStart = Environment.CpuUsage.TotalTime;
        rounds.Clear();
        return true;
    }
}
