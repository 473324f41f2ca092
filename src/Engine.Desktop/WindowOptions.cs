namespace Engine.Desktop;

/// <summary>How a window opens; its size in pixels.</summary>
public sealed record WindowOptions(string Title, int Width = 1280, int Height = 720, bool FullScreen = false);
