using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>Which robot is driven.</summary>
public enum ConnectMode { None, Real, UnReal }

/// <summary>Hands out the controller of the real or of the simulated robot. Both live as long as the program.</summary>
public static class ControllerFactory
{
    /// <summary>
    /// Whether the user drives the simulated robot at the moment. The lab's programs run on the linked robot, so that is the one to see and
    /// to drive there; in a battle all drive what the host has chosen.
    /// </summary>
    public static bool IsSimulated => !GlobeValue.IsInLab && (GlobeValue.IsRoomSimulator ?? GlobeValue.IsSimulator);

    /// <summary>The controller of the robot that the user drives at the moment.</summary>
    public static IControl Current => GetControl(IsSimulated ? ConnectMode.UnReal : ConnectMode.Real)
        ?? throw new InvalidOperationException("The controllers have not been started yet");

    /// <summary>The controller of a kind of robot; null for no robot, and before the controllers have been started.</summary>
    public static IControl? GetControl(ConnectMode mode) => mode switch
    {
        ConnectMode.Real => RealController.Instance,
        ConnectMode.UnReal => UnRealController.Instance,
        _ => null,
    };
}
