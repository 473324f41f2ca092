using System.Numerics;

namespace Engine;

/// <summary>Runs web pages for <see cref="WebView"/>s.</summary>
public interface IBrowser
{
    /// <summary>Whether this machine has the program that it needs.</summary>
    bool IsInstalled(WebPageSetup setup);

    /// <summary>An empty page. Where none can be had, its host is told that it was lost.</summary>
    IWebPage Open(WebPageSetup setup, IWebPageHost host);

    /// <summary>Returns when nothing runs any more of what it had started for pages that have gone.</summary>
    void WaitForEnd() { }
}

/// <summary>
/// One page in a browser. Calls return at once and take effect in their order. Places are pixels from the upper left corner.
/// </summary>
public interface IWebPage : IDisposable
{
    /// <summary>The address of the document that the page shows now.</summary>
    string Address { get; }

    /// <summary>Whether it sends a picture each time it changes.</summary>
    bool SendsPictures { set; }

    /// <summary>Whether the keys are the page's, so that it marks its own focus.</summary>
    bool HasKeys { set; }

    /// <param name="html">Stands in for whatever is found at the address.</param>
    void Load(string address, string? html = null);

    /// <param name="result">Gets the script's value as JSON; null when it has none or fails.</param>
    void Evaluate(string script, Action<string?>? result = null);

    void Resize(int width, int height);

    /// <param name="button">The one that goes down or up, or is held during a move.</param>
    void Mouse(PointerPhase phase, Vector2 place, Key button, int clicks, Modifiers with);

    void Wheel(Vector2 place, Vector2 notches, Modifiers with);
    void Touch(PointerPhase phase, int id, Vector2 place);
    void Key(Key key, bool down, Modifiers with);
    void Type(string text);

    /// <summary>Shows what an input method is still composing.</summary>
    void Compose(string text);

    /// <summary>Pastes into the text that is being edited. Where there is none, the page gets the keys for pasting.</summary>
    void Paste(string text);
}

/// <summary>Hears from a page, on the main thread.</summary>
public interface IWebPageHost
{
    Scene Scene { get; }

    void OnMessage(string message);
    void OnLoaded(string address);
    void OnLoadError(string error);
    void OnPicture(byte[] png);
    void OnCopied(string text);

    /// <summary>The page or its browser has died, or there is no browser. Nothing follows.</summary>
    void OnLost(string reason);
}
