/*
 * Passes this machine's acceleration, attitude and rotation on to the robot. Three listeners set
 * up in OnCreate switch these flows on and off at the robot's request, and OnUpdate sends a
 * reading for each flow that is on. Acceleration comes from the sensors or, with precedence, from
 * the device library through OnEventCallback. The two gyroscope flows share one sensor, so Switch
 * looks at both before it turns that sensor on or puts it back.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

/// <summary>Tells programs on the robot how this machine is moved, in every frame, once they ask for it.</summary>
public sealed class ZylSubscribeController : Component, ZylEventHandler
{
    enum ZylRemoteSubscribeGyroInfoType { Rotation, Attidude }

    /// <summary>Seconds between two measurements of the gyroscope.</summary>
    const float GyroscopeInterval = 0.1f;

    readonly IControl mControl = ControllerFactory.Current;
    /// <summary>
    /// May be null; then the gyroscope flows send nothing, while acceleration can still come from
    /// the device library.
    /// </summary>
    readonly IMotionSensors? mSensors = Outside.Current.Motion;
    /// <summary>
    /// A kind that was never asked for has no entry and counts as off.
    /// </summary>
    readonly Dictionary<ZylRemoteSubscribeGyroInfoType, bool> mGyroReferenceMap = [];
    /// <summary>
    /// The second flag holds whether the gyroscope ran before the first of its flows began; Switch
    /// overwrites it only while neither is on.
    /// </summary>
    bool mSubscribeAcceleratorInfo, mPreActionGyroState;

    /// <summary>What the device library has measured since the last frame.</summary>
    Vector3? mCurrentAccelerometerInfo;

    bool mSubscribeGyroAttitudeAngle => mGyroReferenceMap.GetValueOrDefault(ZylRemoteSubscribeGyroInfoType.Attidude);
    bool mSubscribeGyroRotationRate => mGyroReferenceMap.GetValueOrDefault(ZylRemoteSubscribeGyroInfoType.Rotation);

    protected override void OnCreate()
    {
        mControl.AddListener(ZylVyrmekSystemEnableAcceleratorSubscribe, OnAcceleration);
        mControl.AddListener(ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe, OnAttitude);
        mControl.AddListener(ZylVyrmekSystemEnableGyroRotationRateSubscribe, OnRotation);
        ZylDeviceBridge.Instance.RegisterEventHandler(this, ZylBridgeEventType.NativeFunctions);
    }

    /// <summary>
    /// An acceleration of (0.1, 0.2, 0.9) goes out as (-0.2, 0.1, 0.9). A reading that is null
    /// skips its own flow for this frame and leaves the others alone.
    /// </summary>
    protected override void OnUpdate(float seconds)
    {
        // The robot's x is our y, negated
        if (mSubscribeAcceleratorInfo && (mCurrentAccelerometerInfo ?? mSensors?.Acceleration) is { } moved)
            mControl.SendAcceleratorInfo(-moved.Y, moved.X, moved.Z);
        if (mSubscribeGyroAttitudeAngle && mSensors?.Attitude is { } held) mControl.SendGyroAttitudeAngle(held.X, held.Y, held.Z);
        if (mSubscribeGyroRotationRate && mSensors?.Rotation is { } turned) mControl.SendGyroRotationRate(turned.X, turned.Y, turned.Z);
        // Cleared even when nothing was sent, so a measurement from the library serves one frame
        // at most; without a new one, the next frame falls back on the sensors.
        mCurrentAccelerometerInfo = null;
    }

    void OnAcceleration(object?[] args)
    {
        // Arguments that don't begin with a bool leave the subscription as it is and confirm
        // nothing.
        if (args is [bool wanted, ..])
        {
            mSubscribeAcceleratorInfo = wanted;
            mControl.EnableAccelerometerInfoPush(wanted);
        }
        Debuger.Log($"subscribe controller : update subscribe accelerometer enable to {mSubscribeAcceleratorInfo}");
    }

    void OnAttitude(object?[] args) =>
        Switch(args, ZylRemoteSubscribeGyroInfoType.Attidude, mControl.EnableGyroAttitudeAnglePush, "attitude info");

    void OnRotation(object?[] args) =>
        Switch(args, ZylRemoteSubscribeGyroInfoType.Rotation, mControl.EnableGyroRotationRatePush, "rotation info");

    /// <summary>The gyroscope runs as long as anyone on the robot wants it; then it is as it was before.</summary>
    void Switch(object?[] args, ZylRemoteSubscribeGyroInfoType type, Action<bool> confirm, string what)
    {
        // Must be read before the map changes, because the state to return to may be taken only
        // while no flow is on. Taken at a second subscription, it would be the "on" that the first
        // one caused.
        bool wasInUse = mGyroReferenceMap.ContainsValue(true);
        if (!wasInUse) mPreActionGyroState = mSensors?.Gyroscope ?? false;
        if (args is [bool now, ..])
        {
            mGyroReferenceMap[type] = now;
            confirm(now);
        }
        bool inUse = mGyroReferenceMap.ContainsValue(true);

        Debuger.Log($"subscribe controller : {(mGyroReferenceMap.GetValueOrDefault(type) ? "subscribe" : "unsubscribe")} {what}");
        if (!inUse) Debuger.Log($"subscribe controller : all gyro function unsubscribed.recover gyro state : {mPreActionGyroState}");
        else if (!wasInUse)
            Debuger.Log($"subscribe controller : frist subscribe. need enable gyro,preaction gyro status:{mPreActionGyroState}");

        // With the gyroscope off at first: rotation on saves false and starts it, attitude on
        // keeps the saved false, rotation off leaves it running for attitude, and attitude off
        // sets it back to false.
        mSensors?.Gyroscope = inUse || mPreActionGyroState;
        if (inUse) mSensors?.UpdateInterval = GyroscopeInterval;
    }

    /// <summary>The device library, too, may know how this machine is moved.</summary>
    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        if (e.SubType != (uint)ZylNativeFunctionKeys.AcceleromaterInfoPush) return;
        string[] parts = data.StringFromPtr().Split(',');
        // Expects text such as "0.1,0.2,0.9", with a decimal point whatever the system's language.
        // Parts after the third are ignored, and one unreadable number drops the whole
        // measurement.
        if (parts.Length < 3 || !Read(parts[0], out float x) || !Read(parts[1], out float y) || !Read(parts[2], out float z)) return;
        // The field is set on the main thread so that it doesn't change in the midst of OnUpdate.
        // A lambda can't capture the span, so the numbers are read out of it beforehand.
        ZylThreading.DispatchOnMainThread(() => mCurrentAccelerometerInfo = new(x, y, z));

        static bool Read(string text, out float number) => float.TryParse(text, CultureInfo.InvariantCulture, out number);
    }
}
