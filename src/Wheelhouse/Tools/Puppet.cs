using Engine;

namespace Wheelhouse.Tools;

/// <summary>
/// A window's stage that does what another thread asks for and nothing else. The two take turns, so that the application is never used
/// by both.
/// </summary>
/// <param name="start">Starts the program anew.</param>
/// <param name="watched">Whether each frame is shown in the window before the next one.</param>
sealed class Puppet(Func<SteppedClock, Application> start, bool watched) : IStage
{
    readonly SemaphoreSlim asked = new(0), done = new(0);
    Application? application;
    Action<IGraphics>? wish;
    bool frame, ended;

    public InputState Input { get; } = new();
    public void Resize(int width, int height) { }
    public void Draw(IGraphics graphics) { }

    /// <summary>For the other thread: the program as at its start, in a size.</summary>
    public Headless Start(int width, int height)
    {
        var clock = new SteppedClock();
        Ask(graphics =>
        {
            application?.Scene.Close();
            application = start(clock);
            application.Scene.Graphics = graphics;
            application.Scene.Resize(width, height);
        });
        application!.Enter();
        return new Headless(application.Scene, clock,
            () => Ask(graphics => application.Scene.Step(watched ? graphics : null), frame: watched));
    }

    /// <summary>For the other thread: what the program shows now, in its own size.</summary>
    public Bitmap Shot()
    {
        Bitmap? picture = null;
        Ask(graphics => picture = Take(application!.Scene, graphics));
        return picture!;
    }

    /// <summary>For the other thread: draws into the window. Only then does the card get back what was disposed.</summary>
    public void Show() => Ask(graphics => application!.Scene.Draw(graphics), frame: true);

    /// <summary>For the other thread: nothing more is wanted.</summary>
    public void End() => Ask(_ => ended = true);

    public bool Step(IGraphics? graphics)
    {
        if (graphics is null || ended) return true;
        do
        {
            asked.Wait();
            wish!(graphics);
            done.Release();
        }
        while (!ended && !frame);
        return true;
    }

    public void Close() => application?.Scene.Close();

    static Bitmap Take(Scene scene, IGraphics graphics)
    {
        using var target = graphics.CreateTarget((int)scene.Screen.X, (int)scene.Screen.Y);
        scene.Output = target;
        scene.Draw(graphics);
        scene.Output = null;
        var picture = Bitmap.Of(target);
        graphics.Begin(null);
        return picture;
    }

    void Ask(Action<IGraphics> wish, bool frame = false)
    {
        (this.wish, this.frame) = (wish, frame);
        asked.Release();
        done.Wait();
    }
}
