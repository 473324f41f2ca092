using System.Numerics;
using Engine;
using static Wheelhouse.Frame.ControllerType;

namespace Wheelhouse.Cockpit;

/// <summary>The stick that drives, inside the unit circle. It follows the way of a finger, wherever that came down.</summary>
public sealed class LeftJoystick() : Stick(ElementEventID.Event_LeftJoystickTouch)
{
    /// <summary>Units of the canvas, after the sensitivity, that are a full deflection.</summary>
    const float Radius = 57;

    [At("HandleRocker")] readonly Node rocker = null!;
    [At("Stick")] readonly Node knob = null!;
    [At("Arrow")] readonly Node arrow = null!;
    [At("Arrow/Image")] readonly CanvasGroup arrowImage = null!;
    [At(".")] readonly States states = null!;
    readonly Sensitivity sensitivity = new("MoveLRSensitivity", "MoveFBSensitivity");
    PointerEvent? finger;

    internal static Vector2 Limit(Vector2 way) => way / Math.Max(1, way.Length());

    protected override void OnUpdate(float seconds)
    {
        (var way, IsTouch) = Device.Type switch
        {
            CT_BluetoothJoystick => (Device.Pad.Move, Device.Pad.Move != default),
            CT_MouseKeyboard => (Device.Keys.Move, Device.Keys.Moves),
            _ when finger is not null => ((finger.Position - finger.Start) * sensitivity[CT_Touchscreen] / (Radius * Unit), true),
            _ => (default, false),
        };
        Delta = Limit(way);
        if (knob.Shown) Show();
    }

    protected override void Take(PointerEvent finger)
    {
        if (Device.Type == CT_Touchscreen) this.finger ??= finger;
    }

    protected override void LetGo(PointerEvent finger)
    {
        if (finger == this.finger) Release();
    }

    protected override void Release()
    {
        base.Release();
        finger = null;
    }

    void Show()
    {
        states.Set("held", IsTouch);
        knob.Pos = rocker.Pos + Delta * (rocker.Width - knob.Width) / 2;
        arrow.Turn = float.RadiansToDegrees(MathF.Atan2(-Delta.X, Delta.Y));
        arrowImage.Alpha = Delta.Length();
    }
}
