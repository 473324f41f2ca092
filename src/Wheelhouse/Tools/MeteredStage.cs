using Engine;

namespace Wheelhouse.Tools;

/// <summary>Shows a scene with a new picture at every step, and counts what its frames allocate.</summary>
/// <param name="reach">The way to the page that is measured, gone after the first picture.</param>
sealed class MeteredStage(Scene scene, FrameMeter meter, IWindow window, Action<Headless> reach) : IStage
{
    Canvas? canvas;

    /// <summary>The bytes that each measured frame allocated on the main thread.</summary>
    public List<double> Allocated { get; } = [];

    public InputState Input => scene.Input;
    public void Resize(int width, int height) => scene.Resize(width, height);
    public void Draw(IGraphics graphics) => scene.Draw(graphics);

    public bool Step(IGraphics? graphics)
    {
        if (!meter.Next()) window.Close();
        if (meter.Frames == 2)
        {
            reach(new Headless(scene));
            canvas = scene.All<Canvas>().First();
        }
        long before = GC.GetAllocatedBytesForCurrentThread();
        if (!scene.Step(graphics))
        {
            // A page that stands still costs nothing; this is what a change on it costs.
            canvas?.Redraw();
            scene.Draw(graphics!);
        }
        if (meter.Measures) Allocated.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        return true;
    }

    public void Close() => scene.Close();
}
