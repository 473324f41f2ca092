namespace Wheelhouse.Frame;

/// <summary>How much this machine spends on 3D pictures.</summary>
public static class DevicePaltform
{
    /// <summary>
    /// Sets how smooth edges are drawn: at 0 where that is cheap, at 1 everywhere, at 2 twice as finely. Other levels change nothing.
    /// </summary>
    public static void SetAPPQuality(int level)
    {
        if (level is >= 0 and <= 2) Application.Current.Scene.LeastSamples = 4 * level;
    }
}
