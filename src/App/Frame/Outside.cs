using Wheelhouse.Bridge;

namespace Wheelhouse;

/// <summary>What the application gets from outside. It is set before the application's first scene opens.</summary>
public sealed class Outside
{
    public static Outside Current => Application.Current.Part<Outside>();

    /// <summary>Speaks with the robot. Without one everything runs, and no robot is ever linked.</summary>
    public IDeviceLibrary? Device { get; set; }
}
