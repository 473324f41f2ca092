namespace Engine.Desktop;

/// <summary>How a window opens; its size in pixels.</summary>
/// <param name="Offscreen">Nobody sees the window and no screen is needed, but all is drawn: for pictures and tests.</param>
/// <param name="Unpaced">One step a picture, as fast as they can be drawn: for measuring.</param>
public sealed record WindowOptions(
    string Title, int Width = 1280, int Height = 720, bool FullScreen = false, bool Offscreen = false, bool Unpaced = false)
{
    /// <summary>Whether it opens larger where the screen has much more room.</summary>
    public bool GrowsWithScreen { get; init; }

    public Action? FirstPictureShown { get; init; }

    /// <summary>Whether a file may be opened in the system's browser. Any other could be a program.</summary>
    public Predicate<Uri> IsOwnPage { get; init; } = static _ => false;
}
