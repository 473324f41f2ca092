using System.Diagnostics;

namespace Wheelhouse.Tools;

/// <summary>Takes the time of frames, once the first ones are over. Slow frames get fewer turns, so that no page takes long.</summary>
sealed class FrameMeter
{
    /// <summary>Frames are timed in rounds, and the middle round counts: other programs on the machine spoil only a few.</summary>
    const int Round = 20;

    /// <summary>Warming lasts until the runtime has compiled what a page uses most.</summary>
    static readonly (int Rounds, double Ms) warming = (20, 1600), measuring = (20, 1000);

    readonly List<double> rounds = [];
    long roundStart;
    TimeSpan? workStart;

    public int Frames { get; private set; }

    /// <summary>Whether the first frames are over.</summary>
    public bool Measures => workStart is not null;

    /// <summary>Milliseconds a frame.</summary>
    public double Milliseconds { get; private set; }

    /// <summary>Milliseconds that all processors together work for a frame; it depends less on what else the machine does.</summary>
    public double Processor { get; private set; }

    /// <summary>Seconds from the start of the process to the end of its first picture.</summary>
    public double FirstFrame { get; private set; }

    public static double Median(IEnumerable<double> values) => values.Order().ElementAt(values.Count() / 2);

    /// <summary>At the beginning of each frame; false when there have been enough.</summary>
    public bool Next()
    {
        var clock = TimeProvider.System;
        if (++Frames == 2) FirstFrame = (clock.GetLocalNow() - Process.GetCurrentProcess().StartTime).TotalSeconds;
        if (Frames % Round != 0) return true;
        if (Frames > Round) rounds.Add(clock.GetElapsedTime(roundStart).TotalMilliseconds);
        roundStart = clock.GetTimestamp();
        var limit = Measures ? measuring : warming;
        if (rounds.Count < limit.Rounds && (rounds.Count < 3 || rounds.Sum() < limit.Ms)) return true;
        if (workStart is { } start)
        {
            Milliseconds = Median(rounds) / Round;
            Processor = (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / (rounds.Count * Round);
            return false;
        }
        workStart = Environment.CpuUsage.TotalTime;
        rounds.Clear();
        return true;
    }
}
