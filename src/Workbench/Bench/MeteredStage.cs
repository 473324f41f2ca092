using Engine;

namespace Wheelhouse.Workbench;

/// <summary>Shows a scene with a new picture at every step, and counts what its frames allocate.</summary>
/// <param name="reach">Leads to the page that is measured; runs after the first picture.</param>
sealed class MeteredStage(Session session, FrameMeter meter, IWindow window, Action<Headless> reach) : IStage
{
    readonly Scene scene = session.Application.Scene;
    Canvas? canvas;
    long bytes, frames;

    /// <summary>What a measured frame allocated on the main thread, on average.</summary>
    public double MeanBytes => (double)bytes / frames;

    public InputState Input => scene.Input;
    public void Resize(int width, int height) => scene.Resize(width, height);
    public void Draw(IGraphics graphics) => scene.Draw(graphics);

    public bool Step(IGraphics? graphics)
    {
        if (!meter.Next()) window.Close();
        if (meter.Frames == 2)
        {
            reach(session.Use);
            canvas = scene.All<Canvas>().First();
        }
        long before = GC.GetAllocatedBytesForCurrentThread();
        if (!scene.Step(graphics))
        {
            // A page that stands still costs nothing; this is what a change on it costs.
            canvas?.Redraw();
            scene.Draw(graphics!);
        }
        if (meter.Measures)
        {
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
            frames++;
        }
        return true;
    }

    public void Close() => session.Dispose();
}
