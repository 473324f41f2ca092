using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using static Engine.Desktop.Sdl;

namespace Engine.Desktop;

/// <summary>MonoGame's window around a stage: it steps the stage 60 times a second and draws it as often as is wished.</summary>
sealed class FrameLoop : Game
{
    /// <summary>Steps that one picture makes up for when it is late; beyond them time slips.</summary>
    const int MostSteps = 4;

    /// <summary>
    /// Pictures after which freed memory is given back to the system. Without a GPU, that of a freed target or of an earlier window size
    /// stays in the process, and the driver takes so long to let go of it.
    /// </summary>
    const int TrimDelay = 10;

    const int SmallestWidth = 640, SmallestHeight = 360;

    static readonly TimeProvider clock = TimeProvider.System;
    static readonly long second = clock.TimestampFrequency, step = second / 60;

    readonly WindowOptions options;
    readonly Func<IStage> start;
    GraphicsCard? card;
    Point size;

    /// <summary>When the next picture is due, and the time that the stage was not stepped through yet.</summary>
    long due, behind;

    bool drawn, shownOnce;
    int trimIn;

    public FrameLoop(WindowOptions options, Func<IStage> start)
    {
        (this.options, this.start) = (options, start);
        var manager = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            PreferredBackBufferWidth = options.Width,
            PreferredBackBufferHeight = options.Height,
            SynchronizeWithVerticalRetrace = !options.Unpaced,
            PreferredDepthStencilFormat = DepthFormat.None, // without it Mesa draws flat pictures in a third of the time
        };
        // Otherwise the window is cleared each time drawing returns to it from a target.
        manager.PreparingDeviceSettings += static (_, e) =>
            e.GraphicsDeviceInformation.PresentationParameters.RenderTargetUsage = RenderTargetUsage.PreserveContents;
        IsMouseVisible = true;
        IsFixedTimeStep = false; // MonoGame's own waiting keeps a processor busy
        InactiveSleepTime = TimeSpan.Zero;
    }

    /// <summary>Made before MonoGame looks for gamepads, so that it also hears of those that are plugged in already.</summary>
    public InputFeed Input { get; } = new();

    public IStage? Stage { get; private set; }

    public int FrameRate { get; set; } = 60;

    public bool FullScreen
    {
        get;
        set
        {
            field = value;
            SDL_SetWindowFullscreen(Window.Handle, value ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
        }
    }

    /// <summary>The window has been closed, but the stage may still need some steps to store its work.</summary>
    public void LetSave()
    {
        while (Stage is { IsSaving: true })
        {
            Stage.Step();
            SDL_Delay(1000 / 60);
        }
    }

    protected override void Initialize()
    {
        base.Initialize();
        Window.Title = options.Title;
        Window.AllowUserResizing = true;
        SDL_SetWindowMinimumSize(Window.Handle, Math.Min(SmallestWidth, options.Width), Math.Min(SmallestHeight, options.Height));
        SDL_StopTextInput(); // until a text is edited, keys are keys
        card = new(GraphicsDevice);
        card.TargetFreed += () => trimIn = TrimDelay;
        card.WarmUp();   // the stage may still be starting on another thread
        GraphicsDevice.Present();   // the driver notices only now that the window has its size, and would cut the first picture
        Stage = start();
        Stage.Input.KeyAt = KeyMap.At;
        due = clock.GetTimestamp();
    }

    protected override void Draw(GameTime time)
    {
        if (options.Unpaced) behind = step;
        else Wait();
        if (size == default && options.FullScreen) FullScreen = true; // before now the window was hidden, and would not grow
        var now = GraphicsDevice.PresentationParameters.Bounds.Size;
        if (now != size)
        {
            Stage!.Resize(now.X, now.Y);
            if (size != default) trimIn = TrimDelay;
            size = now;
        }
        if (trimIn > 0 && --trimIn == 0 && OperatingSystem.IsLinux()) malloc_trim(0);
        bool wanted = Input.Deliver(Stage!.Input, size.X, size.Y);
        drawn = false;
        // Minimised or on another workspace, all goes on, such as a match or a recording. Only the window's own pictures are left out.
        // In Xfce a maximised window that is minimised is merely hidden
        bool isSeen = (SDL_GetWindowFlags(Window.Handle) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) == 0;
        for (; behind >= step; behind -= step)
        {
            drawn |= Stage.Step(behind < 2 * step && isSeen ? card : null);
            if (Stage.Input.WentDown(Key.F11)) FullScreen = !FullScreen;
        }
        if (!wanted || drawn) return;
        Stage.Draw(card!);
        drawn = true;
    }

    /// <summary>A picture that still holds is not shown again: an idle page costs nothing.</summary>
    protected override void EndDraw()
    {
        if (!drawn) return;
        base.EndDraw();
        if (!shownOnce) options.FirstPictureShown?.Invoke();
        shownOnce = true;
    }

    /// <summary>Waits until the next picture is due.</summary>
    void Wait()
    {
        long period = second / FrameRate, late = clock.GetTimestamp() - due;
        while (late < 0)
        {
            SDL_Delay((uint)Math.Max(1, -late * 1000 / second));
            late = clock.GetTimestamp() - due;
        }
        long passed = (1 + late / period) * period;
        due += passed;
        behind = Math.Min(behind + passed, MostSteps * step);
    }

    // Some desktops hold back the pictures of windows that are out of sight; waiting for vertical sync would stall there.
    protected override void OnActivated(object sender, EventArgs args) => SDL_GL_SetSwapInterval(options.Unpaced ? 0 : 1);
    protected override void OnDeactivated(object sender, EventArgs args) => SDL_GL_SetSwapInterval(0);

    protected override void Dispose(bool disposing)
    {
        Input.Dispose();
        base.Dispose(disposing);
    }
}
