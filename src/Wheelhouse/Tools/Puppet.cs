using Engine;

namespace Wheelhouse.Tools;

/// <summary>
/// A window's stage that does what another thread asks for and nothing else. The two take turns, so that the scene is never used by both.
/// </summary>
/// <param name="watched">Whether each frame is shown in the window before the next one.</param>
sealed class Puppet(Scene scene, bool watched) : IStage
{
    readonly SemaphoreSlim asked = new(0), done = new(0);
    Action<IGraphics>? wish;
    bool frame, closed;

    public InputState Input { get; } = new();
    public void Resize(int width, int height) { }

    /// <summary>For the other thread: steps the scene once.</summary>
    public void StepScene() => Ask(graphics => scene.Step(watched ? graphics : null), frame: true);

    /// <summary>For the other thread: what the scene shows now, in the scene's own size.</summary>
    public Bitmap Shot()
    {
        Bitmap? picture = null;
        Ask(graphics => picture = Take(graphics), frame: false);
        return picture!;
    }

    public void Step(IGraphics? graphics)
    {
        if (graphics is null || closed) return;
        do
        {
            asked.Wait();
            wish?.Invoke(graphics);
            done.Release();
        }
        while (!closed && !(frame && watched));
    }

    /// <summary>For the other thread: nothing more is wanted.</summary>
    public void End()
    {
        closed = true;
        Ask(static _ => { }, frame: false);
    }

    public void Draw(IGraphics graphics) { }
    public void Close() => scene.Close();

    Bitmap Take(IGraphics graphics)
    {
        // Four samples smooth the edges in space, where the card can.
        using var target = graphics.CreateTarget((int)scene.Screen.X, (int)scene.Screen.Y, samples: 4);
        scene.Output = target;
        scene.Draw(graphics);
        scene.Output = null;
        return Bitmap.Of(target);
    }

    void Ask(Action<IGraphics> wish, bool frame)
    {
        (this.wish, this.frame) = (wish, frame);
        asked.Release();
        done.Wait();
    }
}
