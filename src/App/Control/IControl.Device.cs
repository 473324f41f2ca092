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
    public virtual void SendVideoResolution(int type) { }
    public virtual void SendAntiFlicker(int type) { }
    public virtual void SendSDCardFormat() { }

    /// <summary>Where the reticle is in the picture, each way from -1 to 1.</summary>
    public virtual void SendSightRect(Vector2 value) { }

    public virtual void SendDetectionEnable(ZylDetectionType type, Action<bool>? callback = null) { }

    /// <summary>Follows what was detected, or lets it go.</summary>
    public virtual void SendUserConfirmAutoAim(ZylDetectionType type, bool isActive, Action<bool>? callback = null) { }

    /// <summary>Points at the person to follow, in parts of the picture.</summary>
    public virtual void SendAutoFollowTracking(Vector2 point, Action<bool>? callback = null) { }

    /// <param name="value">Metres to keep from whom the robot follows.</param>
    public virtual void SendVisionTrackingDistance(float value) { }

    /// <summary>Tells the robot what the user is about; it learns it again after each new link.</summary>
    public virtual void SendCurrState(ZylAppPage state, ZylAppScene scene) { }
    public virtual ZylAppPage GetCurrState() => ZylAppPage.Main;

    public virtual void SendWifiSSID(string ssid) { }
    public virtual void SendWifiPassword(string password) { }

    /// <summary>Starts the robot's network anew, with the name and password that it was given.</summary>
    public virtual void SendWifiReboot() { }
    public virtual void SendCountryCode(string countryCode) { }
    public virtual void SendwifiChannelSelectionMode(ZylWiFiChannelSelectionMode mode) { }
    public virtual void SendWiFiLinkSNRPushEnabled(bool value) { }
    public virtual void SendWiFiLinkCurrentChannelNumber(long value) { }

    /// <summary>Firmware reaches a robot through the bridge's own controller, so this does nothing for either kind.</summary>
    public void SendFirmwareUpgrade() { }
    public virtual void SendRebootDevice() { }
    public virtual void SendRobotShutdown(Action<bool>? callback = null) { }

    /// <param name="time">Seconds without use until the robot rests.</param>
    public virtual void SetLowPowerConsumption(bool isOn, int time, Action<bool>? callback = null) { }
    public virtual void SetLowPowerConsumptionEnterOrExit(bool isEnter, Action<bool>? callback = null) { }
    public virtual void SendAutoBackWhenDisconnect(bool value) { }
    public virtual void SendAudio(bool value) { }
    public virtual void SendDeviceSpeakerLanguage(ZylLanguageType value) { }
    public virtual void SendDeviceSpeakerVolumn(long value) { }
    public virtual void SendSystemChassisSpeedLevel(long value) { }
    public virtual void SendSystemChassisParam(ZylKeys key, float value) { }
    public virtual void SendGamePadParameter(ZylKeys key, ZylParamValue paramValue) { }

    // How this device is moved, for programs on the robot that want to know
    public virtual void SendAcceleratorInfo(float x, float y, float z) { }
    public virtual void SendGyroAttitudeAngle(float x, float y, float z) { }
    public virtual void SendGyroRotationRate(float x, float y, float z) { }
    public virtual void EnableAccelerometerInfoPush(bool enable) { }
    public virtual void EnableGyroAttitudeAnglePush(bool enable) { }
    public virtual void EnableGyroRotationRatePush(bool enable) { }

    /// <summary>Begins (1) or ends (2) giving the wheels' motors their numbers.</summary>
    public virtual void SendEscEncodingFlag(int flag) { }
    public virtual void SendMainControllerWheelSpeed(ZylChassisWheelSpeedParamValue value) { }
    public virtual void SendArmorEnterResetID() { }
    public virtual void SendArmorCancelResetID() { }
    public virtual void SendArmorResetIDSkip() { }
    public virtual void StartGimbalAutoCalibrate(Action<bool>? callback = null) { }
    public virtual void StartMainControllerIMUCalibrate(Action<bool>? callback = null) { }
    public virtual void StopMainControllerIMUCalibrate(Action<bool>? callback = null) { }
}
