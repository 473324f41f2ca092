using System.Numerics;

namespace Engine;

/// <summary>A browser that runs nothing. Its pages write down what they are told, and a test speaks for them through their host.</summary>
public sealed class RecordingBrowser : IBrowser
{
    /// <summary>The pages that are open.</summary>
    public List<RecordingPage> Pages { get; } = [];

    public bool IsInstalled(WebPageSetup setup) => true;

    public IWebPage Open(WebPageSetup setup, IWebPageHost host)
    {
        Pages.Add(new(this, setup, host));
        return Pages[^1];
    }
}

/// <summary>A page of the <see cref="RecordingBrowser"/>.</summary>
public sealed class RecordingPage(RecordingBrowser browser, WebPageSetup setup, IWebPageHost host) : IWebPage
{
    public WebPageSetup Setup => setup;
    public IWebPageHost Host => host;
    public string Address { get; set; } = "";
    public bool SendsPictures { get; set; }
    public bool HasKeys { get; set; }
    public (int Width, int Height) Size { get; private set; }
    public List<string> Scripts { get; } = [];

    /// <summary>Whether it hangs: scripts get no answer.</summary>
    public bool IsSilent { get; set; }

    /// <summary>What the user did, such as "Down MouseLeft 10,20" or "Type abc".</summary>
    public List<string> Input { get; } = [];

    public void Load(string address, string? html = null)
    {
        Address = address;
        host.Scene.Post(() => host.OnLoaded(address));
    }

    public void Evaluate(string script, Action<string?>? result = null)
    {
        Scripts.Add(script);
        if (!IsSilent) result?.Invoke(null);
    }

    public void Resize(int width, int height) => Size = (width, height);

    public void Mouse(PointerPhase phase, Vector2 place, Key button, int clicks, Modifiers with) =>
        Input.Add($"{phase} {button} {(int)place.X},{(int)place.Y}");

    public void Wheel(Vector2 place, Vector2 notches, Modifiers with) => Input.Add($"Wheel {(int)notches.Y}");
    public void Touch(PointerPhase phase, int id, Vector2 place) => Input.Add($"{phase} Finger{id} {(int)place.X},{(int)place.Y}");
    public void Key(Key key, bool down, Modifiers with) => Input.Add($"{(down ? "Down" : "Up")} {key}");
    public void Type(string text) => Input.Add($"Type {text}");
    public void Compose(string text) => Input.Add($"Compose {text}");
    public void Paste(string text) => Input.Add($"Paste {text}");
    public void Dispose() => browser.Pages.Remove(this);
}
