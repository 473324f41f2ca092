using System.Numerics;

namespace Engine;

/// <summary>
/// A web page on a canvas. Its node gives it its place in the drawing order, its margins its place on the screen.
/// The page lives on while the node is hidden.
/// </summary>
public sealed partial class WebView : Component, IWebPageHost
{
    /// <summary>The longest time for which the window's last picture holds until that of a page arrives that was loaded unseen.</summary>
    const float LongestHold = 0.5f;

    IWebPage? page;
    WebPicture? picture;
    PixelArea area;
    double holdsUntil;
    bool lossUntold, wasLoaded;

    /// <summary>What the page runs in, to be set before the first one is loaded.</summary>
    public WebPageSetup? Setup { get; set; }

    /// <summary>The page's distance from the edges of the screen in pixels. Negative ones reach beyond it.</summary>
    public (int Left, int Top, int Right, int Bottom) Margins { get; set; }

    /// <summary>The address of the document that is shown now.</summary>
    public string Address => page?.Address ?? "";

    /// <summary>Why there is no page any more; null while all is well. Loading a page starts anew.</summary>
    public string? Loss { get; private set; }

    /// <summary>Counts the pictures that have arrived; 0 again once the page is lost.</summary>
    public int Pictures => picture?.Count ?? 0;

    /// <summary>Whether the newest picture fills the page's place. It follows a moment after the margins have changed.</summary>
    public bool IsFilled => Area is var now && picture?.Size == (now.Width, now.Height);

    public bool IsOnScreen =>
        Running && area.X < Scene.Screen.X && area.X + area.Width > 0 && area.Y < Scene.Screen.Y && area.Y + area.Height > 0;

    public event Action<string>? Message, Loaded, LoadFailed;

    /// <summary>The page is lost. Told once, when the user would otherwise look at nothing.</summary>
    public event Action? Lost;

    /// <inheritdoc cref="IWebPage.Load"/>
    public void Load(string address, string? html = null)
    {
        if (Destroyed) return;
        Loss = null;
        lossUntold = wasLoaded = false;
        if (page is null && Scene.Platform.Browser is { } browser)
        {
            page = browser.Open(Setup ?? throw new InvalidOperationException($"{Node.Path} has not been set up"), this);
            Place();
        }
        if (page is null) ((IWebPageHost)this).OnLost("There is no browser here");
        else page.Load(address, html);
    }

    /// <inheritdoc cref="IWebPage.Evaluate"/>
    public void Evaluate(string script, Action<string?>? result = null) => page?.Evaluate(script, result);

    /// <summary>Where a pixel of the page, counted from its upper left corner, is on the screen.</summary>
    public Vector2 ToScreen(Vector2 place) => new(area.X + place.X, area.Y + area.Height - 1 - place.Y);

    protected override void OnCreate()
    {
        Node.Add<Image>().Color = Color.Clear;   // takes the pointers
        Node.Add<Mask>();
        picture = Node.AddChild("Picture").Add<WebPicture>();
    }

    protected override void OnEnable() => holdsUntil = wasLoaded ? Scene.Time + LongestHold : 0;

    protected override void OnDraw(IGraphics graphics)
    {
        if (Pictures == 0 && Scene.Time < holdsUntil) Scene.NextPicture.Postpone(isSeen: true);
    }

    protected override void OnLateUpdate(float seconds)
    {
        Place();
        page?.SendsPictures = IsOnScreen;
        if (!lossUntold || !IsOnScreen) return;
        lossUntold = false;
        Lost?.Invoke();
    }

    protected override void OnDisable() => page?.SendsPictures = false;

    protected override void OnDestroy()
    {
        page?.Dispose();
        page = null;
    }

    PixelArea Area => new(Margins.Left, Margins.Bottom,
        Math.Max(1, (int)Scene.Screen.X - Margins.Left - Margins.Right), Math.Max(1, (int)Scene.Screen.Y - Margins.Top - Margins.Bottom));

    void Place()
    {
        area = Area;
        page?.Resize(area.Width, area.Height);
        if (Node.Canvas is not { } canvas) return;
        Node.Pivot = Vector2.Zero;
        Node.Size = new Vector2(area.Width, area.Height) / canvas.Unit;
        Node.WorldPosition = new(area.X, area.Y, 0);
    }

    void IWebPageHost.OnMessage(string message) => Message?.Invoke(message);

    void IWebPageHost.OnLoaded(string address)
    {
        wasLoaded = true;
        Loaded?.Invoke(address);
    }

    void IWebPageHost.OnLoadError(string error) => LoadFailed?.Invoke(error);
    void IWebPageHost.OnPicture(byte[] png) => picture?.Show(png);
    void IWebPageHost.OnCopied(string text) => Scene.Clipboard = text;

    void IWebPageHost.OnLost(string reason)
    {
        page = null;
        Loss = reason;
        lossUntold = true;
        picture?.Clear();
    }
}
