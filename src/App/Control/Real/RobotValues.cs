/*
 * Turns the one value that a robot tells for a key into the list of arguments that handlers of
 * that key get. A table gives each key a reader: Knows asks whether there is one, and Read looks
 * it up and runs it. Plain values go through a few shared readers, while values with several
 * fields are first cast to their own class by As. The count, order and runtime types of a reader's
 * results are what handlers must match, so a change to an entry has to be made together with its
 * handlers.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

/// <summary>What handlers get of each key's value, in this order.</summary>
public static class RobotValues
{
    /// <summary>
    /// Static fields are set from top to bottom, so these shared readers have to stand above the
    /// table; below it, the table would store null in their place. Each one wraps a single property
    /// in an array of one element, boxed as the type that the property has.
    /// </summary>
    static readonly Func<ZylParamValue, object?[]> switched = value => [value.BoolValue], number = value => [value.IntValue];
    /// <summary>
    /// Kept apart from the int reader because a box remembers its exact type: a boxed long can't be
    /// unboxed straight to int. Moving a key from one reader to the other therefore changes what
    /// its handlers receive, even when the number is the same.
    /// </summary>
    static readonly Func<ZylParamValue, object?[]> longNumber = value => [value.LongValue], fraction = value => [value.FloatValue];
    /// <summary>
    /// The second reader hands on the value object itself without looking into it, so a handler
    /// gets one ZylParamValue and has to pick out the fields on its own.
    /// </summary>
    static readonly Func<ZylParamValue, object?[]> text = value => [value.StringValue], whole = value => [value];
    /// <summary>
    /// Both vision readers cast to the same class but differ in length: this one gives the
    /// rectangles alone, the next one adds status and exception code. A handler moved from a marker
    /// key to a tracking key thus has to take three arguments instead of one.
    /// </summary>
    static readonly Func<ZylParamValue, object?[]> seen = As<ZylVisionRunningStatusParamValue>(vision => [vision.Rects]);
    static readonly Func<ZylParamValue, object?[]> followed =
        As<ZylVisionRunningStatusParamValue>(vision => [vision.Rects, vision.Status, vision.ExceptionCode]);

    /// <summary>
    /// Entries are set by index, so a key listed twice raises no error and the later reader wins.
    /// Some keys are written with ZylKeys in front because a type in Bridge bears the same name.
    /// Casts from int to an enum aren't checked: a number without a name passes through as it is.
    /// Working devices arrive as a new list, exceptions as the very list that the value holds.
    /// Reticle turns 0 into -1, 5000 into 0 and 10000 into 1, and Channel turns 300 into 255 and -5
    /// into 0.
    /// </summary>
    static readonly Dictionary<ZylKeys, Func<ZylParamValue, object?[]>> readers = new()
    {
        // Camera
        [ZylCameraConnection] = switched,
        [ZylCameraIsShootingPhoto] = switched,
        [ZylCameraIsRecording] = switched,
        [ZylCameraCurrentRecordingTimeInSeconds] = number,
        [ZylKeys.ZylCameraVideoFormat] = value => [(Bridge.ZylCameraVideoFormat)value.IntValue],
        [ZylKeys.ZylCameraMode] = value => [(Bridge.ZylCameraMode)value.IntValue],
        [ZylCameraDigitalZoomFactor] = number,
        [ZylCameraAntiFlicker] = number,
        [ZylCameraSDCardIsFormatting] = switched,
        [ZylCameraSDCardHasError] = switched,
        [ZylCameraSDCardIsInserted] = switched,
        [ZylCameraSDCardRemaingSpaceInMB] = longNumber,
        [ZylCameraSDCardAvailablePhotoCount] = longNumber,
        [ZylCameraSDCardAvailableRecordingTimeInSeconds] = longNumber,
        [ZylCameraIsTimeSynced] = switched,

        // Chassis
        [ZylVyrmekMainControllerEscEncodingStatus] = whole,
        [ZylVyrmekMainControllerIMUCalibrationState] = As<ZylIMUCalibrateStatusParamValue>(calibration => [calibration.status]),
        [ZylVyrmekMainControllerIMUCalibrationCurrSide] = As<ZylIMUCalibrateCurrSideParamValue>(calibration => [calibration.curr_side]),
        [ZylVyrmekMainControllerIMUCalibrationProgress] = longNumber,
        [ZylVyrmekMainControllerIMUCalibrationFailCode] = longNumber,
        [ZylVyrmekMainControllerIMUCalibrationFinishFlag] = longNumber,
        [ZylVyrmekChassisMode] = whole,
        [ZylVyrmekChassisSpeed] = As<QXVyrmekChassisSpeedParamValue>(speed => [speed.xSpeed, speed.ySpeed, speed.zSpeed]),

        // Gimbal
        [ZylGimbalAttitude] = As<ZylGimbalAttitudeParamValue>(gimbal =>
            [gimbal.pitch, gimbal.yaw, gimbal.roll, gimbal.yawOpposite, gimbal.pitchSpeed, gimbal.yawSpeed, gimbal.rollSpeed]),
        [ZylGimbalCalibrationStatus] = As<ZylGimbalCalibrateStatusParamValue>(calibration => [calibration.status]),
        [ZylGimbalCalibrationProgress] = longNumber,

        // Robot system
        [ZylVyrmekSystemConnection] = switched,
        [ZylVyrmekSystemFirmwareVersion] = text,
        [ZylVyrmekSystemUnderAbilitiesAttack] = As<ZylAbilitiesAttackParamValue>(attack =>
            [attack.playerID, attack.skillID, attack.deviceID]),
        [ZylVyrmekSystemGameColorConfig] = As<ZylGameColorConfigParamValue>(color =>
            [new Color(Channel(color.R), Channel(color.G), Channel(color.B))]),
        [ZylVyrmekSystemSoundEnabled] = switched,
        [ZylVyrmekSystemLeftHeadlightBrightness] = longNumber,
        [ZylVyrmekSystemScratchState] = As<ZylScratchStateParamValue>(program =>
            [program.state, program.key, program.blockId, program.variables, program.lists, program.blockExecuteState]),
        [ZylVyrmekSystemCurrentHP] = fraction,
        [ZylVyrmekSystemTotalHP] = fraction,
        [ZylVyrmekSystemCurrentBullets] = number,
        [ZylVyrmekSystemTotalBullets] = number,
        [ZylVyrmekSystemGunCoolDown] = number,
        // One by one: player, buff, skill it came from, whether it is new
        [ZylVyrmekSystemBuffs] = whole,
        // One by one: skill, seconds until it can be used again
        [ZylVyrmekSystemSkillStatus] = whole,
        [ZylVyrmekSystemWorkingDevices] = As<ZylListParamValue>(devices => [devices.list.ConvertAll(device => (ZylRobotDeviceType)device)]),
        [ZylVyrmekSystemExceptions] = As<ZylListParamValue>(faults => [faults.list]),
        [ZylVyrmekSystemTaskStatus] = As<ZylTaskStatusParamValue>(task => [task.taskId, task.percent, task.status]),
        [ZylVyrmekSystemReturnEnabled] = switched,
        [ZylVyrmekSystemSafeMode] = value => [(ZylSystemSafeMode)value.IntValue],
        [ZylVyrmekSystemScratchExecuteState] = whole,
        // The reticle without zoom, then with it; each way from -1 to 1
        [ZylVyrmekSystemSightBeadPosition] = As<ZylSightBeadPositionParamValue>(reticle =>
        [
            Reticle(reticle.zoomOutSightBeadPositionX, reticle.zoomOutSightBeadPositionY),
            Reticle(reticle.zoomInSightBeadPositionX, reticle.zoomInSightBeadPositionY),
        ]),
        [ZylVyrmekSystemSpeakerLanguage] = longNumber,
        [ZylVyrmekSystemSpeakerVolumn] = longNumber,
        [ZylVyrmekSystemChassisSpeedLevel] = longNumber,
        [ZylVyrmekSystemScratchErrorInfo] = As<ZylScratchErrorInfoParamValue>(error => [error.key, error.errorLine, error.errorMsg]),
        [ZylVyrmekSystemScratchOutputInfo] = As<ZylScratchOutputInfoParamValue>(output =>
            [output.infoType, output.infoLevel, output.infoContent]),
        [ZylVyrmekSystemEnableAcceleratorSubscribe] = switched,
        [ZylVyrmekSystemEnableGyroRotationRateSubscribe] = switched,
        [ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe] = switched,
        [ZylVyrmekSystemIsGameRunning] = switched,
        [ZylVyrmekSystemLowPowerConsumption] = As<ZylLowPowerConsumptionParamValue>(saving => [saving.enable, saving.time]),
        [ZylVyrmekSystemIsLowPowerConsumption] = switched,

        // Vision
        [ZylVisionLaserPosition] = As<ZylLaserPositionParamValue>(laser => [new Vector2(laser.X, laser.Y)]),
        [ZylVisionDetectionEnable] = As<ZylDetectionEnableParamValue>(detection => [detection.type]),
        [ZylVisionMarkerRunningStatus] = seen,
        [ZylVisionTrackingRunningStatus] = followed,
        [ZylVisionAimbotRunningStatus] = seen,
        [ZylVisionHeadAndShoulderStatus] = seen,
        [ZylVisionHumanDetectionRunningStatus] = followed,

        // Link
        [ZylWiFiLinkMode] = value => [(LinkMode)value.IntValue],
        [ZylWiFiLinkSSID] = text,
        [ZylWiFiLinkPassword] = text,
        [ZylWiFiLinkCurrentChannelNumber] = number,
        [ZylWiFiLinkSNR] = whole,
        [ZylWiFiLinkChannelSelectionMode] = longNumber,
        [ZylWiFiLinkInterference] = longNumber,
        [ZylAirLinkSignalQuality] = number,
        [ZylAirLinkCountryCodeUpdated] = whole,

        // Armour, blaster, battery
        [ZylArmorUnderAttack] = As<ZylArmorUnderAttackParamValue>(hit => [hit.index, (int)hit.damage, hit.playerID, hit.attackType]),
        [ZylArmorResetStatus] = number,
        [ZylVyrmekWaterGunShootFrequency] = number,
        [ZylVyrmekBatteryPowerPercent] = number,

        // Gamepad and claw
        [ZylVyrmekGamePadConnection] = switched,
        [ZylVyrmekGamePadHasMouse] = switched,
        [ZylVyrmekGamePadHasKeyboard] = switched,
        [ZylVyrmekGamePadMouseLeftButton] = switched,
        [ZylVyrmekGamePadMouseRightButton] = switched,
        [ZylVyrmekGamePadC1] = switched,
        [ZylVyrmekGamePadC2] = switched,
        [ZylVyrmekGamePadFire] = switched,
        [ZylVyrmekGamePadFn] = switched,
        [ZylVyrmekGamePadNoCalibrate] = switched,
        [ZylVyrmekGamePadNotAtMiddle] = switched,
        [ZylVyrmekGamePadBatteryWarning] = switched,
        [ZylVyrmekGamePadBatteryPercent] = longNumber,
        [ZylVyrmekClawConnection] = switched,
    };

    /// <summary>Whether handlers can be told the values of a key.</summary>
    public static bool Knows(ZylKeys key) => readers.ContainsKey(key);

    /// <summary>
    /// Throws KeyNotFoundException for a key without a reader, so ask Knows first. The array is
    /// made anew at each call, but objects in it, such as lists, can still belong to the value.
    /// </summary>
    public static object?[] Read(ZylKeys key, ZylParamValue value) => readers[key](value);

    /// <summary>
    /// Builds a reader for values that come as a subclass. The cast is a hard one: a value of
    /// another class throws InvalidCastException here, before any field is read. Null passes the
    /// cast and fails only when the inner reader touches a field. The compiler can't check that T
    /// fits the key, so each table entry has to name the class that really arrives.
    /// </summary>
    static Func<ZylParamValue, object?[]> As<T>(Func<T, object?[]> read) where T : ZylParamValue => value => read((T)value);

    /// <summary>
    /// One channel of a colour. A number beyond the scale counts as the scale's end, and doesn't start anew from the other side.
    /// </summary>
    static byte Channel(int number) => (byte)Math.Clamp(number, 0, 255);

    /// <summary>The reticle's place, which robots tell in ten-thousandths of the picture.</summary>
    static Vector2 Reticle(int x, int y) => new Vector2(x, y) * 0.0001f * 2 - Vector2.One;
}
