using System.Numerics;

namespace Engine;

public enum PointerMode
{
    Free,
    /// <summary>Shown, but kept inside the window.</summary>
    Confined,
    /// <summary>Hidden and held at the centre; only its movement is reported.</summary>
    Locked,
}

/// <summary>The window that shows a scene.</summary>
public interface IWindow
{
    string Title { get; set; }
    PointerMode Pointer { get; set; }
    string Clipboard { get; set; }
    bool FullScreen { get; set; }

    /// <summary>Pictures a second; the engine's steps stay 1/60 s.</summary>
    int FrameRate { get; set; }

    /// <summary>
    /// Text is being typed into a field here (pixels, from the lower left): composition windows open beside it. Null ends it.
    /// </summary>
    void EditText(PixelArea? field);

    /// <summary>
    /// Shows a page in the system's browser; an exception of type Win32 says that there is none. That takes up to some seconds, so it
    /// belongs beside the main thread.
    /// </summary>
    void OpenAddress(Uri address);

    void Close();

    /// <summary>Gives unused memory back to the system. That stops the program for a moment, so it belongs behind a loading page.</summary>
    void ReleaseMemory() { }
}
