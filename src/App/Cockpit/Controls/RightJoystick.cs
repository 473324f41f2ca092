using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>The stick that aims. Fingers, mouse and gyroscope turn while they move; gamepad and arrows while they are held.</summary>
public sealed partial class RightJoystick() : Stick<RightJoystick>(ElementEventID.Event_RightJoystickTouch)
{
    [At(".")] readonly Graphic mArea = null!;
    [At("Stick")] readonly Node mStickTran = null!;
    [At("Stick/arrow")] readonly Node mArrowTran = null!;
    [At(".")] readonly GyroAim mGyro = null!;

    /// <summary>How strongly the device in use turns the gimbal, in percent: sideways, and up and down.</summary>
    public int GimbalYawSensitivity => UserSettings.GimbalYawSensitivity[Device.Type].Value;
    public int GimbalPitchSensitivity => UserSettings.GimbalPitchSensitivity[Device.Type].Value;
    public int GyroSensitivity => mGyro.GyroSensitivity;

    public bool IsGyro => mGyro.IsGyro;

    /// <summary>While this is set the stick stands in the middle and takes no fingers.</summary>
    public bool Lock
    {
        get;
        set
        {
            field = value;
            mArea?.Hit = !value;
        }
    }

    Vector2 Gain => new Vector2(GimbalYawSensitivity, GimbalPitchSensitivity) / 100;

    /// <param name="finger">The knob marks where it came down, and the arrow leads from there to it.</param>
    void Deflect(Vector2 way, bool worked, PointerEvent? finger = null)
    {
        Delta = Lock ? default : way;
        IsTouch = worked || IsGyro;
        mStickTran.Active = finger is not null;
        if (finger is null) return;
        var swiped = (finger.Position - finger.Start) / Unit;
        mStickTran.WorldPosition = new(finger.Start, 0);
        mArrowTran.Width = swiped.Length();
        mArrowTran.Turn = float.RadiansToDegrees(MathF.Atan2(swiped.Y, swiped.X));
    }
}
