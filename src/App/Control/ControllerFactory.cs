using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>Which robot is driven.</summary>
public enum ConnectMode { None, Real, UnReal }

/// <summary>Hands out the controller of the real or of the simulated robot. Both live as long as the program.</summary>
public static class ControllerFactory
{
    /// <summary>The controller of the robot that the user drives at the moment.</summary>
    public static IControl Current => GetControl(GlobeValue.IsSimulator ? ConnectMode.UnReal : ConnectMode.Real)
        ?? throw new InvalidOperationException("The controllers have not been started yet");

    /// <summary>The controller of a kind of robot; null for no robot, and before the controllers have been started.</summary>
    public static IControl? GetControl(ConnectMode mode) => mode switch
    {
        ConnectMode.Real => RealController.Instance,
        ConnectMode.UnReal => UnRealController.Instance,
        _ => null,
    };
}
