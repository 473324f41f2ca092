namespace Engine;

/// <summary>What a web page runs in, and what it may do.</summary>
/// <param name="Profile">A folder for the browser alone. It is emptied when the browser starts.</param>
/// <param name="MayLoad">Asked before each document is loaded.</param>
public sealed record WebPageSetup(string Profile, Func<Uri, bool> MayLoad)
{
    /// <summary>The global function by which a page sends a text to the program.</summary>
    public const string MessageFunction = "sendToHost";

    /// <summary>A page may also send a message by navigating to an address that begins so.</summary>
    public const string MessagePrefix = "control:";

    /// <summary>The browser's program; empty to look for one on the PATH.</summary>
    public string Program { get; init; } = "";

    /// <summary>Answers all web requests of the page. Without it they fail.</summary>
    public HttpMessageHandler? Web { get; init; }

    /// <summary>What the browser calls itself; empty for its own name.</summary>
    public string UserAgent { get; init; } = "";

    /// <summary>What shows where the page paints nothing, and before it paints; <see cref="Color.Clear"/> for the canvas.</summary>
    public Color Ground { get; init; } = Color.White;
}
