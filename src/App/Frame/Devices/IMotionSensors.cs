using System.Numerics;

namespace Wheelhouse;

/// <summary>Tells how a machine is moved that one holds in the hand. A value is null in a frame without a new measurement.</summary>
public interface IMotionSensors
{
    /// <summary>How the machine is accelerated, in g, gravity included.</summary>
    Vector3? Acceleration { get; }

    /// <summary>Switches the attitude and the rotation on.</summary>
    bool Gyroscope { get; set; }

    /// <summary>Seconds between two measurements of the gyroscope.</summary>
    float UpdateInterval { get; set; }

    /// <summary>How the machine is held: degrees about its axes, from 0 to 360.</summary>
    Vector3? Attitude { get; }

    /// <summary>How fast the machine turns about its axes, in radians a second.</summary>
    Vector3? Rotation { get; }
}
