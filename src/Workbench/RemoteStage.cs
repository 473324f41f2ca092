using Engine;

namespace Wheelhouse.Workbench;

/// <summary>
/// A window's stage that is controlled from a tool's thread. Each request runs on the window's thread while the tool waits,
/// so the application is never used by both.
/// </summary>
/// <param name="watched">Whether each frame is shown in the window before the next one.</param>
public sealed class RemoteStage(Options options, bool watched) : IStage
{
    readonly SemaphoreSlim requested = new(0), done = new(0);
    Session? session;
    Action<IGraphics>? request;
    bool endsFrame, ended;
    ITarget? timed;
    byte[]? timedPixels;

    Scene Scene => session!.Application.Scene;

    /// <summary>What the last step took on the window's thread.</summary>
    public TimeSpan LastStep { get; private set; }

    /// <summary>Starts the program anew, in place of the one that ran before.</summary>
    public Headless Start(object? configuration = null, int seed = 1)
    {
        Request(graphics =>
        {
            session?.Dispose();
            session = new(options, configuration, browser: new Chromium(), seed: seed);
            Scene.Graphics = graphics;
        });
        session!.Application.Enter();
        return new Headless(Scene, session.Clock, () => Request(StepScene, endsFrame: watched));
    }

    /// <summary>What the program shows now, in its own size.</summary>
    public Bitmap Shot()
    {
        Bitmap? picture = null;
        Request(graphics => picture = Take(Scene, graphics));
        return picture!;
    }

    /// <summary>Draws into the window. Only then does the GPU free what was disposed.</summary>
    public void Show() => Request(graphics => Scene.Draw(graphics), endsFrame: true);

    /// <summary>Draws what the program shows now, and tells how long that took. The picture is read back, to wait for the GPU.</summary>
    public TimeSpan TimedPicture()
    {
        TimeSpan time = default;
        Request(graphics =>
        {
            timed ??= graphics.CreateTarget((int)Scene.Screen.X, (int)Scene.Screen.Y);
            timedPixels ??= new byte[timed.Width * timed.Height * 4];
            Scene.Output = timed;
            time = Measure.Time(() =>
            {
                Scene.Draw(graphics);
                timed.Read(timedPixels);
            });
            Scene.Output = null;
            graphics.Begin(null);
        }, endsFrame: true);
        return time;
    }

    /// <summary>Lets the window's thread go; no request may follow.</summary>
    public void End() => Request(_ => ended = true);

    InputState IStage.Input { get; } = new();
    void IStage.Resize(int width, int height) { }
    void IStage.Draw(IGraphics graphics) { }
    void IStage.Close() => session?.Dispose();

    bool IStage.Step(IGraphics? graphics)
    {
        if (graphics is null || ended) return true;
        do
        {
            requested.Wait();
            request!(graphics);
            done.Release();
        }
        while (!ended && !endsFrame);
        return true;
    }

    void StepScene(IGraphics graphics) => LastStep = Measure.Time(() => Scene.Step(watched ? graphics : null));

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

    void Request(Action<IGraphics> request, bool endsFrame = false)
    {
        this.request = request;
        this.endsFrame = endsFrame;
        requested.Release();
        done.Wait();
    }
}
