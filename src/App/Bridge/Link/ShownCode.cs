using Engine;

namespace Wheelhouse.Bridge;

/// <summary>The pairing code that is on the screen, for a robot that has no camera to see it with.</summary>
public sealed class ShownCode
{
    public static ShownCode Current => Application.Current.Part<ShownCode>();

    /// <summary>The pairing code as it is drawn, a pixel for each of its modules; null while none shows.</summary>
    public Bitmap? Picture { get; set; }
}
