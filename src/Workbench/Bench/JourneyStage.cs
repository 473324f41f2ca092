/*
 * Works as a state machine over frames: Costs.Count is the index of the current stay, and frame
 * counts the steps within it. A stay lasts 600 steps, with Enter before the first, Use before the
 * 301st and End after the last. Processor time and allocations cover the second half only, the
 * longest gap both halves.
 */
using Engine;

namespace Wheelhouse.Workbench;

/// <summary>Goes from one place of the program to the next, and measures how smoothly.</summary>
sealed class JourneyStage(Session session, IWindow window, Stay[] stays) : IStage
{
    /// <summary>Frames in which a place may open, and those for which it is used then.</summary>
    const int Opening = 300, Using = 300;

    readonly Scene scene = session.Application.Scene;
    readonly List<double> bytes = [];
    int frame;
    long lastPicture;
    TimeSpan cpuBefore;
    double longestGap;

    public List<StayCost> Costs { get; } = [];

    public InputState Input => scene.Input;
    public void Resize(int width, int height) => scene.Resize(width, height);
    public void Draw(IGraphics graphics) => scene.Draw(graphics);
    public void Close() => session.Dispose();

    public bool Step(IGraphics? graphics)
    {
        // The window may step once more after Close; without this, the index into stays would be
        // past its end.
        if (Costs.Count == stays.Length) return false;
        if (graphics is not null) NotePicture();
        if (frame == 0)
        {
            stays[Costs.Count].Enter(session.Use);
        }
        else if (frame == Opening)
        {
            // Runs before the counters are reset, so its own processor time and bytes are left
            // out, though a gap it causes counts.
            stays[Costs.Count].Use?.Invoke(session.Use);
            bytes.Clear();
            cpuBefore = Environment.CpuUsage.TotalTime;
        }
        long before = GC.GetAllocatedBytesForCurrentThread();
        bool drawn = scene.Step(graphics);
        bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        if (++frame == Opening + Using) End();
        return drawn;
    }

    void NotePicture()
    {
        long now = TimeProvider.System.GetTimestamp();
        if (lastPicture != 0) longestGap = Math.Max(longestGap, TimeProvider.System.GetElapsedTime(lastPicture, now).TotalMilliseconds);
        lastPicture = now;
    }

    void End()
    {
        double cpu = (Environment.CpuUsage.TotalTime - cpuBefore).TotalMilliseconds;
        Costs.Add(new(stays[Costs.Count].Place, cpu / Using, longestGap, Measure.Median(bytes)));
        // lastPicture is kept, so a gap that spans the change counts for the next place.
        longestGap = 0;
        frame = 0;
        if (Costs.Count == stays.Length) window.Close();
    }
}
