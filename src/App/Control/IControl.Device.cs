using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>The robot's camera, vision, link, settings and care.</summary>
public abstract partial class IControl
{
    public abstract void TakePhoto();
    public abstract void StartRecordVideo();
    public abstract void StopRecordVideo();
    public abstract void SendVideoResolution(int type);
    public abstract void SendAntiFlicker(int type);
    public abstract void SendSDCardFormat();

    /// <summary>Tells the robot where the reticle is in the picture, each way from -1 to 1.</summary>
    public abstract void SendSightRect(Vector2 value);

    public abstract void SendDetectionEnable(ZylDetectionType type, Action<bool>? callback = null);

    /// <summary>Follows what was detected, or lets it go.</summary>
    public abstract void SendUserConfirmAutoAim(ZylDetectionType type, bool isActive, Action<bool>? callback = null);

    /// <summary>Points at the person to follow, in parts of the picture.</summary>
    public abstract void SendAutoFollowTracking(Vector2 point, Action<bool>? callback = null);

    /// <summary>Has a robot that follows somebody come nearer or fall back.</summary>
    /// <param name="value">How hard: 1 comes nearer at full speed, -1 falls back, 0 keeps the distance.</param>
    public abstract void SendVisionTrackingDistance(float value);

    /// <summary>Tells the robot what the user is about; it learns it again after each new link.</summary>
    public abstract void SendCurrState(ZylAppPage state, ZylAppScene scene);
    public abstract ZylAppPage GetCurrState();

    public abstract void SendWifiSSID(string ssid);
    public abstract void SendWifiPassword(string password);

    /// <summary>Starts the robot's network anew, with the name and password that it was given.</summary>
    public abstract void SendWifiReboot();
    public abstract void SendCountryCode(string countryCode);
    public abstract void SendwifiChannelSelectionMode(ZylWiFiChannelSelectionMode mode);
    public abstract void SendWiFiLinkSNRPushEnabled(bool value);
    public abstract void SendWiFiLinkCurrentChannelNumber(long value);

    /// <summary>Firmware reaches a robot through the bridge's own controller, so this does nothing for either kind.</summary>
    public void SendFirmwareUpgrade() { }
    public abstract void SendRebootDevice();
    public abstract void SendRobotShutdown(Action<bool>? callback = null);

    /// <param name="time">Seconds without use until the robot rests.</param>
    public abstract void SetLowPowerConsumption(bool isOn, int time, Action<bool>? callback = null);
    public abstract void SetLowPowerConsumptionEnterOrExit(bool isEnter, Action<bool>? callback = null);
    public abstract void SendAutoBackWhenDisconnect(bool value);
    public abstract void SendAudio(bool value);
    public abstract void SendDeviceSpeakerLanguage(ZylLanguageType value);
    public abstract void SendDeviceSpeakerVolumn(long value);
    public abstract void SendSystemChassisSpeedLevel(long value);
    public abstract void SendSystemChassisParam(ZylKeys key, float value);
    public abstract void SendGamePadParameter(ZylKeys key, ZylParamValue paramValue);

    // How this device is moved, for programs on the robot that want to know
    public abstract void SendAcceleratorInfo(float x, float y, float z);
    public abstract void SendGyroAttitudeAngle(float x, float y, float z);
    public abstract void SendGyroRotationRate(float x, float y, float z);
    public abstract void EnableAccelerometerInfoPush(bool enable);
    public abstract void EnableGyroAttitudeAnglePush(bool enable);
    public abstract void EnableGyroRotationRatePush(bool enable);

    /// <summary>Begins (1) or ends (2) giving the wheels' motors their numbers.</summary>
    public abstract void SendEscEncodingFlag(int flag);
    public abstract void SendMainControllerWheelSpeed(ZylChassisWheelSpeedParamValue value);
    public abstract void SendArmorEnterResetID();
    public abstract void SendArmorCancelResetID();
    public abstract void SendArmorResetIDSkip();
    public abstract void StartGimbalAutoCalibrate(Action<bool>? callback = null);
    public abstract void StartMainControllerIMUCalibrate(Action<bool>? callback = null);
    public abstract void StopMainControllerIMUCalibrate(Action<bool>? callback = null);
}
