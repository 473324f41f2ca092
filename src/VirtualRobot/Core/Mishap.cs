namespace Wheelhouse.Virtual;

/// <summary>A procedure of the robot that can be made to fail.</summary>
public enum Mishap
{
    Transfer,
    Install,
    Gamepad,
    Chassis,
    Gimbal,

    /// <summary>The robot stays unlinked after the restart of an upgrade, until the link is restored.</summary>
    Away,
}
