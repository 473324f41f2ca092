using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

public sealed partial class RealController
{
    ZylAppPage page;
    ZylAppScene scene;
    bool wantsRecording;

    static ZylLocalAlbumController Album => ZylControllerManager.Instance.GetLocalAlbumController();

    // This device takes pictures and videos from the live picture; the camera only gets ready for them

    public override void TakePhoto() => WithCamera(Bridge.ZylCameraMode.TakePhoto, Album.StartTakePhoto);

    public override void StartRecordVideo()
    {
        Album.StartRecording();
        wantsRecording = true;
        WithCamera(Bridge.ZylCameraMode.RecordVideo, () =>
        {
            // It may have been stopped while the camera got ready
            if (wantsRecording) Act(ZylCameraStartRecordVideo);
        });
    }

    /// <summary>The recording ends here first: a robot that was lost answers no more.</summary>
    public override void StopRecordVideo()
    {
        wantsRecording = false;
        Album.StopRecording();
        Act(ZylCameraStopRecordVideo);
    }

    static void WithCamera(Bridge.ZylCameraMode mode, Action ready) => Keys.GetValueForKey(ZylKeys.ZylCameraMode, result =>
    {
        if (!result.Succeeded) return;
        if (result.Value.IntValue == (int)mode) ready();
        else Write(ZylKeys.ZylCameraMode, (long)mode, done =>
        {
            if (done) ready();
        });
    });

    public override void SendVideoResolution(int type) => Write(ZylKeys.ZylCameraVideoFormat, type);
    public override void SendAntiFlicker(int type) => Write(ZylCameraAntiFlicker, type);
    public override void SendSDCardFormat() => Act(ZylCameraFormatSDCard);

    public override void SendSightRect(Vector2 value)
    {
        var (x, y) = ((int)((value.X + 1) / 2 * 10000), (int)((value.Y + 1) / 2 * 10000));
        Write(ZylVyrmekSystemSightBeadPosition, new ZylSightBeadPositionParamValue
        {
            zoomInSightBeadPositionX = x,
            zoomInSightBeadPositionY = y,
            zoomOutSightBeadPositionX = x,
            zoomOutSightBeadPositionY = y,
        });
    }

    /// <summary>The robot looks for something else only after it has stopped looking.</summary>
    public override void SendDetectionEnable(ZylDetectionType type, Action<bool>? callback = null) =>
        Write(ZylVisionDetectionEnable, new ZylDetectionEnableParamValue(), _ => Detect(type, tries: 3, callback));

    static void Detect(ZylDetectionType type, int tries, Action<bool>? callback) =>
        Write(ZylVisionDetectionEnable, new ZylDetectionEnableParamValue { type = type }, done =>
        {
            if (done || tries == 1) callback?.Invoke(done);
            else Detect(type, tries - 1, callback);
        });

    public override void SendUserConfirmAutoAim(ZylDetectionType type, bool isActive, Action<bool>? callback = null) =>
        Act(isActive ? ZylVisionUserConfirm : ZylVisionUserCancel, (long)type, callback);

    public override void SendAutoFollowTracking(Vector2 point, Action<bool>? callback = null) =>
        Write(ZylVisionUserTrackingRect, new ZylTrackingRectParamValue { X = point.X, Y = point.Y }, callback);

    public override void SendVisionTrackingDistance(float value) => Write(ZylVisionTrackingDistance, (long)(value * 100));

    public override void SendCurrState(ZylAppPage state, ZylAppScene scene)
    {
        (page, this.scene) = (state, scene);
        Act(ZylVyrmekSystemAppStatus,
            new ZylAppStatusParamValue(ZylAppSupportedDevice.Android) { currentPage = state, currentScene = scene });
        Debuger.Log($"SendCurrState:{state} Scene:{scene}");
    }

    public override ZylAppPage GetCurrState() => page;

    public override void SendWifiSSID(string ssid) => Write(ZylWiFiLinkSSID, new ZylStringParamValue(ssid));
    public override void SendWifiPassword(string password) => Write(ZylWiFiLinkPassword, new ZylStringParamValue(password));
    public override void SendWifiReboot() => Act(ZylWiFiLinkReboot);

    public override void SendCountryCode(string countryCode)
    {
        if (countryCode == "" || ZylPlayerPrefs.GetInt("WiFiCountryCodeSwitch", 1) == 0) return;
        Write(ZylAirLinkCountryCode, new ZylCountryCodeParamValue { countryCode = countryCode, isSupport5G = true });
    }

    public override void SendwifiChannelSelectionMode(ZylWiFiChannelSelectionMode mode) =>
        Write(ZylWiFiLinkChannelSelectionMode, (long)mode);
    public override void SendWiFiLinkSNRPushEnabled(bool value) => Write(ZylWiFiLinkSNRPushEnabled, value);
    public override void SendWiFiLinkCurrentChannelNumber(long value) => Write(ZylWiFiLinkCurrentChannelNumber, value);

    public override void SendRebootDevice() => Act(ZylVyrmekBatteryReboot);
    public override void SendRobotShutdown(Action<bool>? callback = null) => Act(ZylVyrmekBatteryShutdown, callback);

    public override void SetLowPowerConsumption(bool isOn, int time, Action<bool>? callback = null) =>
        Write(ZylVyrmekSystemLowPowerConsumption, new ZylLowPowerConsumptionParamValue { enable = isOn, time = time }, callback);

    public override void SetLowPowerConsumptionEnterOrExit(bool isEnter, Action<bool>? callback = null) =>
        Act(isEnter ? ZylVyrmekSystemEnterLowPowerConsumption : ZylVyrmekSystemExitLowPowerConsumption, callback);

    public override void SendAutoBackWhenDisconnect(bool value) => Write(ZylVyrmekSystemReturnEnabled, value);
    public override void SendAudio(bool value) => Write(ZylVyrmekSystemSoundEnabled, value);
    public override void SendDeviceSpeakerLanguage(ZylLanguageType value) =>
        Write(ZylVyrmekSystemSpeakerLanguage, (long)Languages.AppLanguageType2RobotLanguageType(value));
    public override void SendDeviceSpeakerVolumn(long value) => Write(ZylVyrmekSystemSpeakerVolumn, value);
    public override void SendSystemChassisSpeedLevel(long value) => Write(ZylVyrmekSystemChassisSpeedLevel, value);
    public override void SendSystemChassisParam(ZylKeys key, float value) => Write(key, new ZylFloatParamValue(value));
    public override void SendGamePadParameter(ZylKeys key, ZylParamValue paramValue) => Write(key, paramValue);

    // Said again in every frame, so nobody minds the answers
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
        if (flag is not (1 or 2)) return;
        Write(ZylVyrmekMainControllerEscEncodeFlag, 2, done =>
        {
            if (done && flag == 1) Write(ZylVyrmekMainControllerEscEncodeFlag, 1);
        });
    }

    public override void SendMainControllerWheelSpeed(ZylChassisWheelSpeedParamValue value) => Write(ZylMainControllerWheelSpeed, value);
    public override void SendArmorEnterResetID() => Act(ZylArmorEnterResetID);
    public override void SendArmorCancelResetID() => Act(ZylArmorCancelResetID);
    public override void SendArmorResetIDSkip() => Act(ZylArmorSkipCurrentID);
    public override void StartGimbalAutoCalibrate(Action<bool>? callback = null) => Act(ZylGimbalAutoCalibrate, callback);
    public override void StartMainControllerIMUCalibrate(Action<bool>? callback = null) =>
        Act(ZylVyrmekMainControllerStartIMUCalibration, callback);
    public override void StopMainControllerIMUCalibrate(Action<bool>? callback = null) =>
        Act(ZylVyrmekMainControllerStopIMUCalibration, callback);
}
