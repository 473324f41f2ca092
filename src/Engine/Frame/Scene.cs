using System.Numerics;

namespace Engine;

/// <summary>
/// A tree of nodes with its time, tasks, input and picture. Several live side by side and know nothing of each other.
/// </summary>
public sealed partial class Scene : IStage
{
    /// <summary>Seconds of one frame, always.</summary>
    public const float FrameSeconds = 1 / 60f;

    /// <summary>Sums of frame times miss a round number by less than this.</summary>
    internal const float Tolerance = 0.0001f;

    readonly List<Component> starting = [], updating = [], updatingLate = [], drawing = [], painting = [];
    readonly List<Node> ending = [];
    readonly Stack<List<Component>> spare = new();
    readonly Workers workers;
    Func<string, string> translate = static key => key;
    string clipboard = "";
    Physics? physics;
    bool orderChanged;

    public Scene(Platform platform)
    {
        Platform = platform;
        workers = new(this);
        Tasks = new(this);
        Tweens = new(this);
        NextPicture = new(this);
        Pointers = new(this);
        Focus = new(this);
        Atlas = new(platform.Fonts);
        Root = new(this, "Root");
        Root.SetParent(null);
    }

    public Platform Platform { get; }
    public Node Root { get; }
    public FrameTasks Tasks { get; }
    public Tweens Tweens { get; }
    public InputState Input { get; } = new();
    public Pointers Pointers { get; }
    public Focus Focus { get; }
    public Templates Templates => Platform.Templates;
    /// <summary>The canvases that are shown, the topmost last.</summary>
    internal List<Canvas> Canvases { get; } = [];

    /// <summary>Whether something on a canvas has moved or changed since the last frame.</summary>
    internal bool PictureChanged { get; set; }

    internal NextPicture NextPicture { get; }

    internal Atlas Atlas { get; }
    internal HashSet<Node> Unarranged { get; } = [];
    internal bool Arranging { get; set; }
    public Random Random => Platform.Random;

    /// <summary>Runs before each step and picture, on whichever thread: the moment to say whose scene this is.</summary>
    public Action Enter { get; set; } = static () => { };

    /// <summary>Made when the first body or collider asks for it.</summary>
    public Physics Physics => physics ??= new();

    /// <summary>The time of day, in the local zone.</summary>
    public DateTimeOffset Now => Platform.Clock.GetLocalNow();

    /// <summary>Seconds since the scene began, in whole frames.</summary>
    public double Time => Frame / 60.0;

    public long Frame { get; private set; }

    /// <summary>The GPU that draws the pictures, for textures made between them; null as long as no window has shown itself.</summary>
    public IGraphics? Graphics { get; set; }

    /// <summary>Every camera smooths its edges at least so much, also where there is no GPU.</summary>
    public int LeastSamples { get; set; }

    /// <summary>Where the picture is drawn in place of the window.</summary>
    public ITarget? Output { get; set; }

    /// <summary>Shows wherever no canvas paints.</summary>
    public Color Background
    {
        get;
        set
        {
            field = value;
            foreach (var canvas in Canvases) canvas.Redraw();
        }
    } = Color.Black;

    /// <summary>The size of the picture in pixels.</summary>
    public Vector2 Screen { get; private set; } = new(1280, 720);

    public void Resize(int width, int height)
    {
        if (width <= 0 || height <= 0 || Screen == new Vector2(width, height)) return;
        Screen = new(width, height);
        Atlas.Clear();
        foreach (var canvas in All<Canvas>()) canvas.Fit();
    }

    /// <summary>Builds a template, below the root unless a parent is given.</summary>
    public Node Open(string template, Node? parent = null) => Templates.Create(this, template, parent ?? Root);

    /// <summary>Plays the sound of a name; silent until something that sounds is plugged in.</summary>
    public Action<string> PlaySound { get; set; } = static _ => { };

    /// <summary>Plays what is heard when a slider or a row of choices comes to this part of its way, from 0 to 1.</summary>
    public Action<float> PlayStep { get; set; } = static _ => { };

    /// <summary>
    /// Gives what the user holds a short shake, from 0 to 1 strong; nothing shakes until something that can is plugged in.
    /// </summary>
    public Action<float> Vibrate { get; set; } = static _ => { };

    /// <summary>The text of a key in the current language.</summary>
    public string Translate(string key) => translate(key);

    /// <summary>Changes the language of all texts that have a key.</summary>
    public void SetLanguage(string language, Func<string, string> translate)
    {
        this.translate = translate;
        if (Platform.Fonts.Language != language)
        {
            Platform.Fonts.Language = language;
            Atlas.Clear();
        }
        foreach (var text in Root.GetAll<Text>()) text.Translate();
    }

    /// <summary>The clipboard; without a window, one of the scene's own.</summary>
    public string Clipboard
    {
        get => Platform.Window?.Clipboard ?? clipboard;
        set
        {
            clipboard = value;
            if (Platform.Window is { } window) window.Clipboard = value;
        }
    }

    public bool Step(IGraphics? graphics = null)
    {
        Enter();
        mainThread = Environment.CurrentManagedThreadId;
        Frame++;
        Input.Step();
        Pointers.Step();
        Focus.Step();
        workers.Step();
        Start();
        Try(physics, static physics => physics?.Step());
        Update();
        Tasks.Step(FrameSeconds, endOfFrame: false);
        Tweens.Step(FrameSeconds);
        LateUpdate();
        Layout.Step(this);
        NextPicture.IsDue |= PictureChanged;
        PictureChanged = false;
        bool draws = graphics is not null && (NextPicture.IsDue || Canvases.Exists(static canvas => canvas.Moves))
            && Film(graphics, mayWait: true);
        if (draws) Paint(graphics!);
        Tasks.Step(FrameSeconds, endOfFrame: true);
        EndDestroyed();
        return draws;
    }

    /// <summary>Answers <see cref="IsSaving"/>; nothing saves until something that needs more than a moment for it is plugged in.</summary>
    public Func<bool> SavesStill { get; set; } = static () => false;

    public bool IsSaving
    {
        get
        {
            Enter();
            return SavesStill();
        }
    }

    /// <summary>The scene is about to be destroyed; its tree is still whole.</summary>
    public event Action? Closing;

    /// <summary>Destroys everything, so that whatever saves when it ends saves.</summary>
    public void Close()
    {
        Enter();
        Try(Closing, static closing => closing?.Invoke());
        Root.DestroyNow();
        EndDestroyed();
        Tasks.StopAll();
        physics?.Dispose();
        Atlas.Dispose();
        Platform.Browser?.WaitForEnd();
    }
}
