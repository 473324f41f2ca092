using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.Settings;

/// <summary>Keeps the place of a display of the robot's serial number; so far it only knows the robot.</summary>
public sealed class DeviceSNView : Component
{
    public IControl mControl { get; } = ControllerFactory.Current;
}
