namespace Wheelhouse.Virtual;

/// <summary>A procedure of the robot that can be made to fail.</summary>
public enum Mishap
{
    Transfer,
    Install,
    Gamepad,
    Chassis,
    Gimbal,

    /// <summary>After the restart of an upgrade the robot stays unlinked, until the link is restored.</summary>
    Away,
}
