using System.Numerics;
using Engine;
using static Wheelhouse.Frame.ControllerType;

namespace Wheelhouse.Cockpit;

/// <summary>The stick that aims. Fingers, mouse and gyroscope turn while they move; gamepad and arrows while they are held.</summary>
public sealed class RightJoystick() : Stick(ElementEventID.Event_RightJoystickTouch)
{
    /// <summary>Before the sensitivity: the pixels a frame that deflect it fully, and how far an arrow key does.</summary>
    const float Swipe = 22, ArrowKey = 0.6f;

    /// <summary>
    /// A mouse can be faster than the gimbal, which then makes up for it over the next frames: at most so many at full speed,
    /// a little over half a turn sideways and the gimbal's whole range up or down.
    /// </summary>
    static readonly Vector2 catchUp = new(40, 12);

    [At(".")] readonly Graphic area = null!;
    [At("Stick")] readonly Node knob = null!;
    [At("Stick/arrow")] readonly Node arrow = null!;
    [At(".")] readonly GyroAim gyro = null!;
    readonly Sensitivity sensitivity = new("GimbalYawSensitivity", "GimbalPitchSensitivity");
    readonly List<(PointerEvent Finger, Vector2 Seen)> fingers = [];
    Vector2 behind;

    /// <summary>While set the stick stands in the middle and takes no fingers.</summary>
    public bool Lock
    {
        get;
        set
        {
            field = value;
            area?.Hit = !value;
        }
    }

    protected override void OnUpdate(float seconds)
    {
        var gain = sensitivity[Device.Type];
        (var way, bool worked) = Device.Type switch
        {
            CT_BluetoothJoystick => (Device.Pad.Aim * gain, true),
            CT_MouseKeyboard => ByKeys(Device.Keys, gain),
            _ => (Swiped() / Swipe * gain + gyro.Turned(seconds), fingers.Count > 0),
        };
        (Delta, IsTouch) = (Lock ? default : way, worked || gyro.IsGyro);
        Show();
    }

    /// <summary>Every finger aims, so that one that comes to fire takes nothing from the one that was there.</summary>
    protected override void Take(PointerEvent finger)
    {
        if (Device.Type is CT_Touchscreen or CT_GamepPad) fingers.Add((finger, finger.Position));
    }

    protected override void LetGo(PointerEvent finger) => fingers.RemoveAll(known => known.Finger == finger);

    protected override void Release()
    {
        base.Release();
        fingers.Clear();
        behind = default;
    }

    (Vector2, bool) ByKeys(KeyReading keys, Vector2 gain)
    {
        var wanted = behind + keys.Mouse * gain;
        var turned = Within(wanted, Vector2.One);
        behind = keys.PointerHidden ? Within(wanted - turned, catchUp) : default;
        var way = turned + keys.Arrows * ArrowKey * gain;
        return (keys.PointerHidden ? way : default, way != default);
    }

    static Vector2 Within(Vector2 way, Vector2 limit) => Vector2.Clamp(way, -limit, limit);

    Vector2 Swiped()
    {
        Vector2 way = default;
        for (int i = 0; i < fingers.Count; i++)
        {
            var (finger, seen) = fingers[i];
            way += finger.Position - seen;
            fingers[i] = (finger, finger.Position);
        }
        return way;
    }

    /// <summary>The knob marks where the last finger came down, and the arrow leads from there to it.</summary>
    void Show()
    {
        knob.Active = fingers.Count > 0;
        if (!knob.Active) return;
        var finger = fingers[^1].Finger;
        var way = (finger.Position - finger.Start) / Unit;
        knob.WorldPosition = new(finger.Start, 0);
        (arrow.Width, arrow.Turn) = (way.Length(), float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
    }
}
