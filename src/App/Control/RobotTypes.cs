namespace Wheelhouse.Control;

/// <summary>How the robot is linked: over its own network, by radio, or over a router.</summary>
public enum LinkMode { AP = 0, SDR = 1, Station = 2, None = 4 }

/// <summary>Where the gimbal looks, in degrees; the opposite yaw is the one against the chassis.</summary>
public readonly record struct GimbalAttitude(float Pitch, float Yaw, float YawOpposite);

/// <summary>What the chassis does with a speed that it is told.</summary>
public enum UnderpanMode
{
    UnderpanModeYawFollow, UnderpanModeTank, UnderpanModeFPV, UnderpanModeAngularVelocity, UnderpanModeWayPoint, UnderpanModeNone,
}

/// <summary>Who drives: the user in the cockpit, or a program.</summary>
public enum ControlMode { FPV, SDK }

/// <summary>What a robot in a game becomes.</summary>
public enum RobotState
{
    Dead, Revive,
    /// <summary>Revived, and safe from hits for a while.</summary>
    ReviveWithWudi,
    BadInjured,
}
