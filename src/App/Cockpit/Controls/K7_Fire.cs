using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Tells the robot in each frame whether to fire. It hides while the controls or the gun are locked.</summary>
public sealed class K7_Fire : SceneSingleton<K7_Fire>
{
    public enum Mode { SinglePlayer, Battle, Lab }

    /// <summary>Whose rules say which gun is used.</summary>
    public Mode Rules { get; set; }
}
