using System.Diagnostics;

namespace Wheelhouse.Tools;

/// <summary>Counts frames and takes their time, once the first ones are over.</summary>
sealed class FrameMeter
{
    const int Warm = 200, Measured = 600;

    long start;

    public int Frames { get; private set; }

    /// <summary>Milliseconds a frame.</summary>
    public double Milliseconds { get; private set; }

    /// <summary>Seconds from the start of the process to the end of its first picture.</summary>
    public double FirstFrame { get; private set; }

    /// <summary>At the beginning of each frame; false when there have been enough.</summary>
    public bool Next()
    {
        Frames++;
        long now = TimeProvider.System.GetTimestamp();
        if (Frames == 2) FirstFrame = (TimeProvider.System.GetUtcNow() - Process.GetCurrentProcess().StartTime.ToUniversalTime()).TotalSeconds;
        if (Frames == Warm) start = now;
        if (Frames < Warm + Measured) return true;
        Milliseconds = TimeProvider.System.GetElapsedTime(start, now).TotalMilliseconds / Measured;
        return false;
    }
}
