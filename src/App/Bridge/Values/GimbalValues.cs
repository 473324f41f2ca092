using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>Where the gimbal looks, in degrees, and how fast it turns.</summary>
public sealed class ZylGimbalAttitudeParamValue : ZylParamValue
{
    [JsonProperty] public float pitch, roll, yaw, yawOpposite, pitchSpeed, rollSpeed, yawSpeed;
}

/// <summary>Turns the gimbal at a speed, in tenths.</summary>
public sealed class ZylGimbalSpeedRotationParamValue : ZylParamValue
{
    [JsonProperty] public short pitch, roll, yaw;
}

/// <summary>Turns the gimbal by an angle in tenths of a degree, within a time in milliseconds.</summary>
public sealed class ZylGimbalAngleRotationParamValue : ZylParamValue
{
    [JsonProperty] public short pitch, yaw, time;
}

/// <summary>How far the gimbal is with calibrating itself.</summary>
public sealed class ZylGimbalCalibrateStatusParamValue : ZylParamValue
{
    [JsonProperty] public GimbalCalibrationStatus status;
}

/// <summary>The steps of calibrating the gimbal.</summary>
public enum GimbalCalibrationStatus { IDLE = 0, IN_PROGRESS = 1, FAILED = 3, UNKNOWN = 65535 }

/// <summary>How far the robot is with a move of the chassis or the gimbal, from 0 to 100 percent.</summary>
public sealed class ZylTaskStatusParamValue : ZylParamValue
{
    [JsonProperty] public ZylTaskType taskId;
    [JsonProperty] public int percent;
    [JsonProperty] public ZylTaskStatus status;
}

/// <summary>The moves that report how far they are.</summary>
public enum ZylTaskType { ChassisPosition = 1, GimbalReset = 2, GimbalAngle = 3 }

/// <summary>What became of a move.</summary>
public enum ZylTaskStatus { Runing, Success, Fail }
