using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>Four stick inputs from 0 to 2047, 1024 in the middle.</summary>
public sealed class ZylRealControlParamValue : ZylParamValue
{
    [JsonProperty] public int LeftVerticalInput, LeftHorizontalInput, RightVerticalInput, RightHorizontalInput;
    [JsonProperty] public bool IsLeftInputTouched, IsRightInputTouched;
    [JsonProperty] public ZylYawFollowMode YawFollowMode;

    public ZylRealControlParamValue() => EncodeType = ZylParamValueType.Number;

    public override ulong EncodeNumber() =>
        Bits(LeftVerticalInput, 0) | Bits(LeftHorizontalInput, 11) | Bits(RightVerticalInput, 22) | Bits(RightHorizontalInput, 33)
        | Bits(IsLeftInputTouched, 44) | Bits(IsRightInputTouched, 45) | Bits(YawFollowMode == ZylYawFollowMode.Free, 46);
}

/// <summary>Whether the chassis turns with the gimbal.</summary>
public enum ZylYawFollowMode { Follow, Free }

/// <summary>A move by a distance and a turn.</summary>
public sealed class ZylChassisPositionParamValue : ZylParamValue
{
    [JsonProperty] public int taskId, isCancel, controlMode;
    [JsonProperty] public float positionX, positionY, positionYaw;
}

/// <summary>The speed of each wheel.</summary>
public sealed class ZylChassisWheelSpeedParamValue : ZylParamValue
{
    [JsonProperty] public int wheelSpeedRightFront, wheelSpeedLeftFront, wheelSpeedLeftRear, wheelSpeedRightRear;
}

/// <summary>How fast the chassis moves and turns.</summary>
public sealed class QXVyrmekChassisSpeedParamValue : ZylParamValue
{
    [JsonProperty] public float xSpeed, ySpeed, zSpeed;
}

/// <summary>Speed and angle of one wheel's motor.</summary>
public sealed class ZylChassisEscParamValue : ZylParamValue
{
    [JsonProperty] public int speed, degree;
}

/// <summary>The state of the battery.</summary>
public sealed class ZylChassisBatteryParamValue : ZylParamValue
{
    [JsonProperty] public int voltage, temperature, current, powerPercent;
}

/// <summary>The limits within which the user may set a speed or a slope.</summary>
public sealed class ZylMCConfigParamValue : ZylParamValue
{
    [JsonProperty] public float defaultValue, minValue, maxValue;
}

/// <summary>Whether the chassis or the gimbal leads.</summary>
public sealed class ZylChassisModeParamValue : ZylParamValue
{
    [JsonProperty] public ChassisMode current_mode;
}

/// <summary>Who leads, and whether a program (SDK) or the user in the cockpit (FPV) drives.</summary>
public enum ChassisMode
{
    SDK_FREE = 0,
    SDK_CHASSIS_FOLLOW_GIMBAL = 1,
    SDK_GIMBAL_FOLLOW_CHASSIS = 2,
    FPV_CHASSIS_FOLLOW_GIMBAL = 16,
    FPV_GIMBAL_FOLLOW_CHASSIS = 17,
    QX_MOVE_MODE_UNKNOW = 255,
}

/// <summary>How far the wheel motors are with learning their numbers.</summary>
public sealed class ZylEscEncodingStatusParamValue : ZylParamValue
{
    [JsonProperty] public int state, percent;
}

/// <summary>How far the chassis is with calibrating its motion sensor.</summary>
public sealed class ZylIMUCalibrateStatusParamValue : ZylParamValue
{
    [JsonProperty] public IMUCalibrationStatus status;
}

/// <summary>The steps of calibrating the motion sensor.</summary>
public enum IMUCalibrationStatus { WAIT = 0, IN_PROGRESS = 3, FINISH = 81, FAIL = 255 }

/// <summary>The side that the robot must lie on now.</summary>
public sealed class ZylIMUCalibrateCurrSideParamValue : ZylParamValue
{
    [JsonProperty] public IMUCalibrationCurrSide curr_side;
}

/// <summary>The sides of the robot while its motion sensor is calibrated.</summary>
public enum IMUCalibrationCurrSide { HORIZONTAL = 1, FRONT = 2, LEFT = 4, BACK = 8, RIGHT = 16 }
