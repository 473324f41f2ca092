using Engine;

namespace Wheelhouse.Tools;

/// <summary>Shows a scene as fast as it can, one step a picture, and takes the time of its frames.</summary>
/// <param name="reach">The way to the page that is measured, gone after the first picture.</param>
/// <param name="done">Told the bytes that the scene itself allocated in a frame.</param>
sealed class MeteredStage(Scene scene, FrameMeter meter, IWindow window, Action<Headless> reach, Action<double> done) : IStage
{
    const int Last = 100;

    readonly Queue<long> allocated = new();

    public InputState Input => scene.Input;
    public void Resize(int width, int height) => scene.Resize(width, height);

    public bool Step(IGraphics? graphics = null)
    {
        if (graphics is not null) Draw(graphics);
        return true;
    }

    public void Draw(IGraphics graphics)
    {
        if (meter.Frames == 2) reach(new Headless(scene));
        window.FrameRate = 100_000;   // pages set their own
        if (!meter.Next())
        {
            done(allocated.Average());
            window.Close();
        }
        long before = GC.GetAllocatedBytesForCurrentThread();
        // Drawn also where nothing has changed: this is what a change costs.
        scene.Step();
        scene.Draw(graphics);
        allocated.Enqueue(GC.GetAllocatedBytesForCurrentThread() - before);
        if (allocated.Count > Last) allocated.Dequeue();
    }

    public void Close() => scene.Close();
}
