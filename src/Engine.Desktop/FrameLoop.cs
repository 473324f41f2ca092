using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using static Engine.Desktop.Sdl;

namespace Engine.Desktop;

/// <summary>MonoGame's window and clock around a stage: it steps the stage 60 times a second and draws it once a picture.</summary>
sealed class FrameLoop : Game
{
    /// <summary>1/60 s in ticks.</summary>
    const long Step = 166_667;

    /// <summary>Steps that one picture makes up for when it is late; beyond them time slips.</summary>
    const int MostSteps = 4;

    readonly WindowOptions options;
    readonly Func<IStage> start;
    GraphicsCard? card;
    Point size;

    /// <summary>Time that the stage was not stepped through yet. One step comes before the first picture.</summary>
    long behind = Step;

    public FrameLoop(WindowOptions options, Func<IStage> start)
    {
        (this.options, this.start) = (options, start);
        var manager = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            PreferredBackBufferWidth = options.Width,
            PreferredBackBufferHeight = options.Height,
            PreferredDepthStencilFormat = DepthFormat.None, // without it Mesa draws flat pictures in a third of the time
        };
        // Otherwise the window is cleared each time drawing returns to it from a target.
        manager.PreparingDeviceSettings += static (_, e) =>
            e.GraphicsDeviceInformation.PresentationParameters.RenderTargetUsage = RenderTargetUsage.PreserveContents;
        IsMouseVisible = true;
        IsFixedTimeStep = false; // the first picture waits for nothing
        InactiveSleepTime = TimeSpan.Zero;
    }

    /// <summary>Made before MonoGame looks for gamepads, so that it also hears of those that are plugged in already.</summary>
    public InputFeed Input { get; } = new();

    public IStage? Stage { get; private set; }

    public int FrameRate
    {
        get => (int)Math.Round(TimeSpan.TicksPerSecond / (double)TargetElapsedTime.Ticks);
        set => TargetElapsedTime = TimeSpan.FromTicks((TimeSpan.TicksPerSecond + value - 1) / value);
    }

    public bool FullScreen
    {
        get;
        set => SDL_SetWindowFullscreen(Window.Handle, (field = value) ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    }

    protected override void Initialize()
    {
        base.Initialize();
        Window.Title = options.Title;
        Window.AllowUserResizing = true;
        if (options.FullScreen) FullScreen = true;
        card = new(GraphicsDevice);
        Stage = start();
    }

    protected override void Draw(GameTime time)
    {
        IsFixedTimeStep = true;
        var now = GraphicsDevice.PresentationParameters.Bounds.Size;
        if (now != size) Stage!.Resize(now.X, now.Y);
        size = now;
        Input.Deliver(Stage!.Input, size.X, size.Y);
        behind = Math.Min(behind + time.ElapsedGameTime.Ticks, MostSteps * Step);
        for (; behind >= Step; behind -= Step) Stage.Step();
        Stage.Draw(card!);
    }

    // Some desktops hold back the pictures of windows that are out of sight; who waits for them there stands still.
    protected override void OnActivated(object sender, EventArgs args) => SDL_GL_SetSwapInterval(1);
    protected override void OnDeactivated(object sender, EventArgs args) => SDL_GL_SetSwapInterval(0);

    protected override void Dispose(bool disposing)
    {
        Input.Dispose();
        base.Dispose(disposing);
    }
}
