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
    readonly IControl control = ControllerFactory.Current;
    readonly IMotionSensors? sensors = Outside.Current.Motion;
    bool acceleration, attitude, rotation, gyroscopeBefore;
    Vector3? pushed;

    protected override void OnCreate()
    {
        control.AddListener(ZylVyrmekSystemEnableAcceleratorSubscribe, OnAcceleration);
        control.AddListener(ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe, OnAttitude);
        control.AddListener(ZylVyrmekSystemEnableGyroRotationRateSubscribe, OnRotation);
        ZylDeviceBridge.Instance.RegisterEventHandler(this, ZylBridgeEventType.NativeFunctions);
    }

    protected override void OnUpdate(float seconds)
    {
        // The robot's x is our y, negated
        if (acceleration && (pushed ?? sensors?.Acceleration) is { } moved) control.SendAcceleratorInfo(-moved.Y, moved.X, moved.Z);
        if (attitude && sensors?.Attitude is { } held) control.SendGyroAttitudeAngle(held.X, held.Y, held.Z);
        if (rotation && sensors?.Rotation is { } turned) control.SendGyroRotationRate(turned.X, turned.Y, turned.Z);
        pushed = null;
    }

    void OnAcceleration(object?[] args)
    {
        if (args is [bool wanted, ..]) control.EnableAccelerometerInfoPush(acceleration = wanted);
        Debuger.Log($"subscribe controller : update subscribe accelerometer enable to {acceleration}");
    }

    void OnAttitude(object?[] args) => Switch(args, ref attitude, control.EnableGyroAttitudeAnglePush, "attitude");

    void OnRotation(object?[] args) => Switch(args, ref rotation, control.EnableGyroRotationRatePush, "rotation");

    /// <summary>The gyroscope runs as long as anyone on the robot wants it; then it is as it was before.</summary>
    void Switch(object?[] args, ref bool wanted, Action<bool> confirm, string what)
    {
        bool inUse = attitude || rotation;
        if (args is [bool now, ..]) confirm(wanted = now);
        Debuger.Log($"subscribe controller : {(wanted ? "subscribe" : "unsubscribe")} {what} info");
        if (sensors is null) return;
        if (!inUse) gyroscopeBefore = sensors.Gyroscope;
        sensors.Gyroscope = attitude || rotation || gyroscopeBefore;
    }

    /// <summary>The device library, too, may know how this machine is moved.</summary>
    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        if (e.SubType != (uint)ZylNativeFunctionKeys.AcceleromaterInfoPush) return;
        string[] parts = data.Text().Split(',');
        if (parts.Length < 3 || !Read(parts[0], out float x) || !Read(parts[1], out float y) || !Read(parts[2], out float z)) return;
        ZylThreading.DispatchOnMainThread(() => pushed = new(x, y, z));

        static bool Read(string text, out float number) => float.TryParse(text, CultureInfo.InvariantCulture, out number);
    }
}
