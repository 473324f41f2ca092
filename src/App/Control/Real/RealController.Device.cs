/*
 * Turns orders for the camera, vision, network, power, settings and calibration into key writes
 * and actions on the robot, and hands outcomes back through callbacks. Most methods are a single
 * Write or Act; the ones with steps wait for each reply before the next order, as in switching the
 * camera's mode, changing the detection type or numbering the wheel motors. Photos and recordings
 * are made by the local album, so those methods steer the album and the robot's camera side by
 * side. A few fields outlive a call: the page and scene last announced, whether a recording is
 * still wanted, and the tracking distance last logged.
 */
using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

public sealed partial class RealController
{
    const string DetectionLog = "RealController:-----> SendDetectionEnable：";

    /// <summary>What the log calls each try to switch a detection on; there are no more tries than these.</summary>
    static readonly string[] detectionTries = ["第一次", "第二次", "第三次"];

    /// <summary>
    /// Kept as soon as SendCurrState is called, without waiting for the robot's reply.
    /// </summary>
    ZylAppPage mAppPage;
    ZylAppScene mAppScene;
    /// <summary>
    /// Set by StartRecordVideo, cleared by StopRecordVideo, and read when the camera reports ready.
    /// It keeps a late reply from starting the robot's recording after the user has stopped it.
    /// </summary>
    bool mWantsRecording;
    /// <summary>
    /// Null until the first distance is sent, so that the first value is logged even when it is 0.
    /// </summary>
    float? mLoggedDistance;

    static ZylLocalAlbumController Album => ZylControllerManager.Instance.GetLocalAlbumController();

    // This device takes pictures and videos from the live picture; the camera only gets ready for them

    public override void TakePhoto() => WithCamera(Bridge.ZylCameraMode.TakePhoto, static () =>
    {
        // Runs only once the camera is in photo mode; if reading or changing the mode fails, no
        // photo is taken and the caller isn't told.
        Debuger.Log("ZylCameraStartShootPhoto");
        Album.StartTakePhoto();
    });

    public override void StartRecordVideo()
    {
        Debuger.Log("开始录像");
        // The local recording starts at once and doesn't depend on the camera. If the mode can't
        // be changed, it runs on alone until StopRecordVideo.
        Album.StartRecording();
        // Must be set before WithCamera is called: its callback gives up when it finds the flag
        // unset.
        mWantsRecording = true;
        WithCamera(Bridge.ZylCameraMode.RecordVideo, () =>
        {
            // It may have been stopped while the camera got ready
            if (!mWantsRecording) return;
            Debuger.Log("ZylCameraStartRecordVideo");
            Act(ZylCameraStartRecordVideo);
        });
    }

    /// <summary>The recording ends here first: a robot that was lost answers no more.</summary>
    public override void StopRecordVideo()
    {
        Debuger.Log("结束录像");
        // Cleared first, so that a start still waiting for the camera's mode does nothing when its
        // reply comes.
        mWantsRecording = false;
        Album.StopRecording();
        // Sent even if the robot was never told to start, because nothing here records whether
        // that order went out.
        Act(ZylCameraStopRecordVideo, static done => Debuger.Log($"结束相机录像的回调:{done}"));
    }

    /// <summary>
    /// Reads the current mode, then calls ready either at once, when it already matches, or after
    /// the change has been confirmed. On a failed read or write ready is dropped silently, so
    /// callers must not rely on it for cleanup. The qualified names are needed because a type and a
    /// key are both called ZylCameraMode.
    /// </summary>
    static void WithCamera(Bridge.ZylCameraMode mode, Action ready) => Keys.GetValueForKey(ZylKeys.ZylCameraMode, result =>
    {
        if (!result.Succeeded) return;
        if (result.Value.IntValue == (int)mode)
        {
            ready();
        }
        else
        {
            Write(ZylKeys.ZylCameraMode, (long)mode, done =>
            {
                if (done) ready();
            });
        }
    });

    public override void SendVideoResolution(int type) => Write(ZylKeys.ZylCameraVideoFormat, type);
    public override void SendAntiFlicker(int type) => Write(ZylCameraAntiFlicker, type);

    public override void SendSDCardFormat()
    {
        Debuger.Log("Format SD Card!");
        Act(ZylCameraFormatSDCard);
    }

    public override void SendSightRect(Vector2 value)
    {
        Debuger.LogWarning($"[UC] Send SightRect : {value}");
        // Maps -1 to 1 onto 0 to 10000: -1 gives 0, 0 gives 5000, 0.5 gives 7500 and 1 gives
        // 10000. The cast drops fractions, and values beyond the range are not clamped.
        var (x, y) = ((int)((value.X + 1) / 2 * 10000), (int)((value.Y + 1) / 2 * 10000));
        // The reticle gets the same place for the zoomed-in and the zoomed-out picture.
        Write(ZylVyrmekSystemSightBeadPosition, new ZylSightBeadPositionParamValue
        {
            zoomInSightBeadPositionX = x,
            zoomInSightBeadPositionY = y,
            zoomOutSightBeadPositionX = x,
            zoomOutSightBeadPositionY = y,
        }, LogSuccess("[UC] Send Sight Rect Success"));
    }

    /// <summary>The robot looks for something else only after it has stopped looking.</summary>
    public override void SendDetectionEnable(ZylDetectionType type, Action<bool>? callback = null) =>
        Write(ZylVisionDetectionEnable, new ZylDetectionEnableParamValue(), done =>
        {
            // A failed stop is only logged; the wanted type is tried all the same.
            Debuger.Log($"{DetectionLog}{ZylDetectionType.Off},result:{done}");
            Detect(type, attempt: 0, callback);
        });

    /// <summary>
    /// Calls itself from the reply, so tries follow one another and never overlap. The callback
    /// hears only the final outcome, once.
    /// </summary>
    static void Detect(ZylDetectionType type, int attempt, Action<bool>? callback) =>
        Write(ZylVisionDetectionEnable, new ZylDetectionEnableParamValue { type = type }, done =>
        {
            // With three names, attempts 0 and 1 are followed by another try when they fail;
            // attempt 2 gives 2 + 1 = 3, which is not below 3, so its failure is reported.
            if (!done && attempt + 1 < detectionTries.Length)
            {
                Detect(type, attempt + 1, callback);
                return;
            }
            // The name of the try is looked up by its number, but the failure text has "third
            // time" written into it, so it must change along with the length of detectionTries.
            if (done) Debuger.Log($"{DetectionLog}{detectionTries[attempt]}{type},result:{done}");
            else Debuger.LogWarning($"{DetectionLog}第三次都失败了{type},result:{done}");
            callback?.Invoke(done);
        });

    public override void SendUserConfirmAutoAim(ZylDetectionType type, bool isActive, Action<bool>? callback = null)
    {
        Debuger.LogWarning($"-------------->ConfirmFollow : {type}");
        // The type goes along with cancelling as well as with confirming.
        Act(isActive ? ZylVisionUserConfirm : ZylVisionUserCancel, (long)type,
            LogOutcome($"-------------->VisionUserConfirm : {type}", callback));
    }

    public override void SendAutoFollowTracking(Vector2 point, Action<bool>? callback = null)
    {
        string line = $"-------------->SendAutoFollowTracking : {point}";
        Debuger.LogWarning(line);
        // The point is passed on as it is, without the scaling that SendSightRect does.
        Write(ZylVisionUserTrackingRect, new ZylTrackingRectParamValue { X = point.X, Y = point.Y }, LogOutcome(line, callback));
    }

    /// <summary>
    /// Wraps a callback so that the outcome is logged before the caller hears of it; with a null
    /// callback only the logging remains.
    /// </summary>
    static Action<bool> LogOutcome(string line, Action<bool>? callback) => done =>
    {
        Debuger.LogWarning(line + (done ? " Success!" : " failure!"));
        callback?.Invoke(done);
    };

    public override void SendVisionTrackingDistance(float value)
    {
        // It is sent again and again while the robot follows somebody
        if (value != mLoggedDistance) Debuger.LogWarning($"-------------->SendVisionTrackingDistance : {value}");
        // Only the log line is held back for a repeated value; the order itself goes out on every
        // call.
        mLoggedDistance = value;
        // Sent as whole hundredths, cut towards zero: 0.5 becomes 50, -1 becomes -100, and
        // anything smaller than 0.01 becomes 0, which keeps the distance.
        Write(ZylVisionTrackingDistance, (long)(value * 100));
    }

    public override void SendCurrState(ZylAppPage state, ZylAppScene scene)
    {
        mAppPage = state;
        mAppScene = scene;
        // The device is given as Android whatever this runs on.
        Act(ZylVyrmekSystemAppStatus,
            new ZylAppStatusParamValue(ZylAppSupportedDevice.Android) { currentPage = state, currentScene = scene });
        Debuger.Log($"SendCurrState:{state} Scene:{scene}");
    }

    /// <summary>
    /// The page last asked for, not one that the robot confirmed; before the first SendCurrState it
    /// is the enum's zero value.
    /// </summary>
    public override ZylAppPage GetCurrState() => mAppPage;

    public override void SendWifiSSID(string ssid)
    {
        Debuger.LogWarning($"---------->Send Wifi SSID : {ssid}");
        Write(ZylWiFiLinkSSID, new ZylStringParamValue(ssid));
    }

    /// <summary>
    /// Unlike the network's name, the password is not written to the log. Keep it that way when
    /// adding messages here.
    /// </summary>
    public override void SendWifiPassword(string password) => Write(ZylWiFiLinkPassword, new ZylStringParamValue(password));

    public override void SendWifiReboot()
    {
        Debuger.LogWarning("---------->Send Wifi Reboot");
        Act(ZylWiFiLinkReboot);
    }

    public override void SendCountryCode(string countryCode)
    {
        // The stored switch counts as on when it was never set; only a stored 0 turns this off.
        if (countryCode == "" || ZylPlayerPrefs.GetInt("WiFiCountryCodeSwitch", 1) == 0) return;
        Write(ZylAirLinkCountryCode, new ZylCountryCodeParamValue { countryCode = countryCode, isSupport5G = true });
        // Logged right after the order is given, so it doesn't show that the robot took the code.
        Debuger.Log($"设置国家码为:{countryCode}");
    }

    public override void SendwifiChannelSelectionMode(ZylWiFiChannelSelectionMode mode) =>
        Write(ZylWiFiLinkChannelSelectionMode, (long)mode, LogSuccess("[UC] ZylWiFiLinkChannelSelectionMode Success"));
    public override void SendWiFiLinkSNRPushEnabled(bool value) =>
        Write(ZylWiFiLinkSNRPushEnabled, value, LogSuccess("[UC] ZylWiFiLinkSNRPushEnabled Success"));
    public override void SendWiFiLinkCurrentChannelNumber(long value) =>
        Write(ZylWiFiLinkCurrentChannelNumber, value, LogSuccess("[UC] ZylWiFiLinkCurrentChannelNumber Success"));

    public override void SendRebootDevice()
    {
        Debuger.LogWarning("---------->Send Reboot Device");
        Act(ZylVyrmekBatteryReboot);
    }

    public override void SendRobotShutdown(Action<bool>? callback = null) => Act(ZylVyrmekBatteryShutdown, callback);

    public override void SetLowPowerConsumption(bool isOn, int time, Action<bool>? callback = null) =>
        Write(ZylVyrmekSystemLowPowerConsumption, new ZylLowPowerConsumptionParamValue { enable = isOn, time = time }, callback);

    /// <summary>
    /// Entering and leaving are two separate actions, not one key with a value.
    /// </summary>
    public override void SetLowPowerConsumptionEnterOrExit(bool isEnter, Action<bool>? callback = null) =>
        Act(isEnter ? ZylVyrmekSystemEnterLowPowerConsumption : ZylVyrmekSystemExitLowPowerConsumption, callback);

    public override void SendAutoBackWhenDisconnect(bool value) =>
        Write(ZylVyrmekSystemReturnEnabled, value, LogSuccess("[UC] ZylVyrmekSystemReturnEnabled Success"));
    public override void SendAudio(bool value) => Write(ZylVyrmekSystemSoundEnabled, value);
    /// <summary>
    /// The app's language is translated into the robot's own numbering before it is sent.
    /// </summary>
    public override void SendDeviceSpeakerLanguage(ZylLanguageType value) =>
        Write(ZylVyrmekSystemSpeakerLanguage, (long)Languages.AppLanguageType2RobotLanguageType(value),
            LogSuccess("[UC] SendDeviceSpeakerLanguage Success"));
    public override void SendDeviceSpeakerVolumn(long value) =>
        Write(ZylVyrmekSystemSpeakerVolumn, value, LogSuccess("[UC] SendDeviceSpeakerVolumn Success"));
    public override void SendSystemChassisSpeedLevel(long value) =>
        Write(ZylVyrmekSystemChassisSpeedLevel, value, LogSuccess("[UC] SendSystemChassisSpeedLevel Success"));
    /// <summary>
    /// The caller picks the key, so one method serves several float settings; the log line doesn't
    /// say which one it was.
    /// </summary>
    public override void SendSystemChassisParam(ZylKeys key, float value) =>
        Write(key, new ZylFloatParamValue(value),
            static done => Debuger.Log(done ? "[UC] SendSystemChassisParam Success" : "[UC] SendSystemChassisParam Error"));
    public override void SendGamePadParameter(ZylKeys key, ZylParamValue paramValue) => Write(key, paramValue);

    // Sent in every frame, so the replies are ignored
    public override void SendAcceleratorInfo(float x, float y, float z) =>
        Keys.SetValueForKey(ZylVyrmekSystemMobileAccelerInfo, new ZylMobileAcceleratorInfoParamValue { X = x, Y = y, Z = z });
    public override void SendGyroAttitudeAngle(float x, float y, float z) =>
        Keys.SetValueForKey(ZylVyrmekSystemMobileGyroAttitudeAngleInfo, new ZylMobileGyroAttitudeAngleParamValue { X = x, Y = y, Z = z });
    public override void SendGyroRotationRate(float x, float y, float z) =>
        Keys.SetValueForKey(ZylVyrmekSystemMobileGyroRotationRateInfo, new ZylMobileGyroRotationRateParamValue { X = x, Y = y, Z = z });

    public override void EnableAccelerometerInfoPush(bool enable) => Write(ZylVyrmekSystemEnableAcceleratorSubscribe, enable);
    public override void EnableGyroAttitudeAnglePush(bool enable) => Write(ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe, enable);
    public override void EnableGyroRotationRatePush(bool enable) => Write(ZylVyrmekSystemEnableGyroRotationRateSubscribe, enable);

    public override void SendEscEncodingFlag(int flag)
    {
        // Other flags are ignored without a log line.
        if (flag is not (1 or 2)) return;
        // Ending (2) is sent first in either case, and beginning (1) follows only when that
        // succeeded. Flag 2 thus sends 2 alone, and flag 1 sends 2, then 1, so numbering begins
        // from an ended state. If the first write fails, numbering doesn't begin.
        Write(ZylVyrmekMainControllerEscEncodeFlag, 2, done =>
        {
            if (done && flag == 1) Write(ZylVyrmekMainControllerEscEncodeFlag, 1);
        });
    }

    public override void SendMainControllerWheelSpeed(ZylChassisWheelSpeedParamValue value) => Write(ZylMainControllerWheelSpeed, value);
    public override void SendArmorEnterResetID() => Act(ZylArmorEnterResetID);
    public override void SendArmorCancelResetID() => Act(ZylArmorCancelResetID);
    public override void SendArmorResetIDSkip() => Act(ZylArmorSkipCurrentID);

    public override void StartGimbalAutoCalibrate(Action<bool>? callback = null)
    {
        Debuger.Log("开始云台校准");
        Keys.performAction(ZylGimbalAutoCalibrate, LogResult("[UC] StartGimbalAutoCalibrate return:", callback));
    }

    public override void StartMainControllerIMUCalibrate(Action<bool>? callback = null)
    {
        Debuger.Log("开始底盘校准");
        // The log line only marks that a reply came; whether it succeeded reaches the caller
        // through the callback alone.
        Act(ZylVyrmekMainControllerStartIMUCalibration, done =>
        {
            Debuger.Log("[UC] StartMainControllerIMUCalibrate return");
            callback?.Invoke(done);
        });
    }

    public override void StopMainControllerIMUCalibrate(Action<bool>? callback = null)
    {
        Debuger.Log("停止底盘校准");
        Keys.performAction(ZylVyrmekMainControllerStopIMUCalibration, LogResult("[UC] StopMainControllerIMUCalibrate return:", callback));
    }
}
