/*
 * Takes the orders of IControl that change nothing in a simulated robot, so that code written for
 * a real one can send them here without asking which kind it drives. The bodies are empty:
 * arguments are dropped, nothing is stored, and no call depends on an earlier one. The two methods
 * that return something give fixed answers. Orders that do act on the robot are in the other half
 * of this class, which holds the robot and its running tasks.
 */
using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>Orders that the simulated robot has no use for. Their callbacks are never called.</summary>
public sealed partial class UnRealController
{
    public override void SendVideoResolution(int type) { }
    public override void SendAntiFlicker(int type) { }
    public override void SendSDCardFormat() { }
    public override void SendSightRect(Vector2 value) { }
    /// <summary>
    /// Code that waits for the callback of this or a similar order waits for ever, so nothing may
    /// hang on an answer here.
    /// </summary>
    public override void SendDetectionEnable(ZylDetectionType type, Action<bool>? callback = null) { }
    public override void SendUserConfirmAutoAim(ZylDetectionType type, bool isActive, Action<bool>? callback = null) { }
    public override void SendAutoFollowTracking(Vector2 point, Action<bool>? callback = null) { }
    public override void SendVisionTrackingDistance(float value) { }
    public override void SendCurrState(ZylAppPage state, ZylAppScene scene) { }
    /// <summary>
    /// The answer is the main page even after SendCurrState was given another one, because that
    /// call keeps nothing.
    /// </summary>
    public override ZylAppPage GetCurrState() => ZylAppPage.Main;
    public override void SendWifiSSID(string ssid) { }
    public override void SendWifiPassword(string password) { }
    public override void SendWifiReboot() { }
    public override void SendCountryCode(string countryCode) { }
    public override void SendwifiChannelSelectionMode(ZylWiFiChannelSelectionMode mode) { }
    public override void SendWiFiLinkSNRPushEnabled(bool value) { }
    public override void SendWiFiLinkCurrentChannelNumber(long value) { }
    public override void SendRebootDevice() { }
    public override void SendRobotShutdown(Action<bool>? callback = null) { }
    public override void SetLowPowerConsumption(bool isOn, int time, Action<bool>? callback = null) { }
    public override void SetLowPowerConsumptionEnterOrExit(bool isEnter, Action<bool>? callback = null) { }
    public override void SendAutoBackWhenDisconnect(bool value) { }
    public override void SendAudio(bool value) { }
    public override void SendDeviceSpeakerLanguage(ZylLanguageType value) { }
    public override void SendDeviceSpeakerVolumn(long value) { }
    public override void SendSystemChassisSpeedLevel(long value) { }
    public override void SendSystemChassisParam(ZylKeys key, float value) { }
    public override void SendGamePadParameter(ZylKeys key, ZylParamValue paramValue) { }
    public override void SendAcceleratorInfo(float x, float y, float z) { }
    public override void SendGyroAttitudeAngle(float x, float y, float z) { }
    public override void SendGyroRotationRate(float x, float y, float z) { }
    public override void EnableAccelerometerInfoPush(bool enable) { }
    public override void EnableGyroAttitudeAnglePush(bool enable) { }
    public override void EnableGyroRotationRatePush(bool enable) { }
    public override void SendEscEncodingFlag(int flag) { }
    public override void SendMainControllerWheelSpeed(ZylChassisWheelSpeedParamValue value) { }
    public override void SendArmorEnterResetID() { }
    public override void SendArmorCancelResetID() { }
    public override void SendArmorResetIDSkip() { }
    public override void StartGimbalAutoCalibrate(Action<bool>? callback = null) { }
    public override void StartMainControllerIMUCalibrate(Action<bool>? callback = null) { }
    public override void StopMainControllerIMUCalibrate(Action<bool>? callback = null) { }
    /// <summary>
    /// Does not turn the gimbal. The orders that do are SendGimbalSpeedPose and
    /// SendGimbalAnglePose, which give a speed or an angle to turn by.
    /// </summary>
    public override void SendGimbalAbsoluteAnglePose(int angle, int axis, float duration) { }
    /// <summary>
    /// The mode is not remembered. Each call of VirtualRobot.Move brings its own: SendPose passes
    /// the yaw-follow mode and SendUnderpanMove the one for angular velocity.
    /// </summary>
    public override void SendUnderpanMode(UnderpanMode mode) { }
    /// <summary>
    /// No position is driven to, and a drive begun by SendUnderpanMove goes on through this call.
    /// </summary>
    public override void SendUnderpanPosition(float pX, float pY, float pYaw) { }
    public override void SendBattleConfigSkillTable() { }
    public override void SendJudgeConfiguration(string value, Action<bool>? callback = null) { }
    public override void SendBattleInfo(string value, Action<bool>? callback = null) { }
    /// <summary>
    /// Fires no beam. VirtualRobot has a method of the same name with two parameters, which is
    /// called on the robot itself and not through this order.
    /// </summary>
    public override void SendInfraredRay(int skillID) { }
    public override void SetUpMarkers(MarkerLayout layout, int count = 0) { }
    public override void SendSystemSafeMode(ZylSystemSafeMode mode) { }
    public override void SendVyrmekSystemFunctionEnable(ZylFunctionEnableParamValue pFunctionEnableParam) { }
    public override void SendVyrmekSystemBarrelCoolDown() { }
    public override void VyrmekSystemResetBarrelOverheat() { }
    public override void SendCustomSkill(Action<bool>? callback = null) { }
    public override void StopCustomSkill(Action<bool>? callback = null) { }
    public override void SendRunScript(string key, string sign, bool start, Action<bool>? callback = null) { }
    /// <summary>
    /// Null even after SendRunScript was told to start something, since no key is kept there.
    /// </summary>
    public override string? GetRunningSkillKey() => null;
    public override void SendRobotHeadLightBrightness(float brightness) { }
    public override void SendControlClaw(float claw, float height) { }
}
