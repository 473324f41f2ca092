using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The robot's own gamepad, for which the first one of this machine stands. Its sticks steer; its buttons are reported.</summary>
public sealed class GamepadModule : RobotModule
{
    /// <summary>How much of the right stick counts at a sensitivity of 1.</summary>
    const float Gain = 0.5f;

    readonly PadReading reading = new();
    Vector2 sensitivity = Vector2.One;
    bool isAttached, fire, c1, c2, fn;

    internal bool IsAttached => isAttached;

    /// <summary>Whether the gamepad restarts, as after taking new firmware. It is away meanwhile.</summary>
    internal bool IsRestarting { get; set; }

    internal override void OnCreate()
    {
        AppScene.Input.ReservesGamepad = Configuration.Current.RobotGamepad;
        Keys.DeclareConnection(ZylVyrmekGamePadConnection, connected: false);
        Keys.DeclareMoments(ZylVyrmekGamePadBatteryWarning);
        On<ZylFloatParamValue>(ZylVyrmekGamePadCtrlSensitivityYaw, yaw => sensitivity.X = yaw.value);
        On<ZylFloatParamValue>(ZylVyrmekGamePadCtrlSensitivityPitch, pitch => sensitivity.Y = pitch.value);
    }

    internal override void OnUpdate()
    {
        var pads = IsRestarting ? [] : AppScene.Input.ReservedGamepads;
        var pad = pads.Count > 0 ? pads[0] : null;
        if (pad is null && !isAttached) return;
        reading.Read(pads);

        // The buttons first: one that is pulled out has let go of them
        Report(ZylVyrmekGamePadFire, ref fire, reading.Fire);
        Report(ZylVyrmekGamePadC1, ref c1, pad?[PadButton.X] == true);
        Report(ZylVyrmekGamePadC2, ref c2, pad?[PadButton.Y] == true);
        Report(ZylVyrmekGamePadFn, ref fn, pad?[PadButton.RightShoulder] == true);
        Report(ZylVyrmekGamePadConnection, ref isAttached, pad is not null);

        var (move, aim) = (reading.Move, reading.Aim * sensitivity * Gain);
        if ((move != default || aim != default) && Get<SwitchesModule>().IsOn(ZylQxEnableFunctionType.OffControlFunction))
            Get<SteeringModule>().Steer(new(move.Y, move.X, aim.Y, aim.X, LeftTouched: true, RightTouched: true));
    }

    void Report(ZylKeys key, ref bool reported, bool now)
    {
        if (reported == now) return;
        reported = now;
        Keys.Set(key, now);
    }
}
