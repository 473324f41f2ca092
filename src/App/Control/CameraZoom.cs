namespace Wheelhouse.Control;

/// <summary>The two zooms of the robot's camera between which cockpits change.</summary>
public static class CameraZoom
{
    /// <summary>The zooms in percent: one shows the whole picture, the other a quarter of its width.</summary>
    public const int Whole = 100, Close = 400;
}
