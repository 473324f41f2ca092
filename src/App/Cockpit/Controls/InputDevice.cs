using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.ControllerType;

namespace Wheelhouse.Cockpit;

/// <summary>
/// Reads touch screen, gamepad, keys and mouse once a frame for both sticks and the fire control, and makes the one that was
/// used last the control device.
/// </summary>
public sealed class InputDevice : SceneSingleton<InputDevice>
{
    /// <summary>A mouse that moves fewer pixels in a frame was only nudged.</summary>
    const float Nudge = 4;

    [At(".")] readonly StandaloneControl mPointer = null!;
    ControllerType? mUsedLast;
    long mFrame = -1;
    bool mFocused = true, mHasRobotPad;

    public ControllerType Type { get; private set; }
    public PadReading Pad { get; } = new();
    public KeyReading Keys { get; } = new();

    /// <summary>Whether the screen tells how hard it is pressed. One that doesn't reports the full pressure, or none.</summary>
    public bool FeelsPressure { get; private set; }

    /// <summary>Set while the user may choose a device: the device that does the choosing doesn't become the control device.</summary>
    public bool KeepsChoice { get; set; }

    /// <summary>The device has changed or the window has lost the focus: whatever is held must be let go.</summary>
    public event Action? Released;

    /// <summary>Reads this frame's input unless that is done. Pointers come before the frame's updates, so they ask for it.</summary>
    public void Read()
    {
        if (mFrame == Scene.Frame) return;
        mFrame = Scene.Frame;
        var input = Scene.Input;
        foreach (var touch in input.Touches) FeelsPressure |= touch.Pressure is > 0 and < 1;
        // Not only the robot heeds the sticks: so do the distance of following, auto-aim and the safe mode's warning
        bool ignored = ControllerFactory.GetControl(ConnectMode.Real) is { IgnoresControls: true };
        Pad.Read(ignored ? default : input.Gamepads);
        Keys.Read(Scene, pointerHidden: mPointer.Pointer == PointerMode.Locked, ignored);
        Follow(Used(input));
        if (mFocused && !input.Focused) Released?.Invoke();
        mFocused = input.Focused;
    }

    protected override void OnCreate()
    {
        Type = UserSettings.Controller.Value;
        this.Bus(CommonEventID.Event_GamePadIsConnect, (bool connected) => mHasRobotPad = connected);
        this.Watch(UserSettings.Controller, SetControllerType);
    }

    protected override void OnUpdate(float seconds) => Read();

    /// <summary>The device that was taken up in this frame. A moving mouse doesn't count while another one is held.</summary>
    ControllerType? Used(InputState input)
    {
        if (input.PointerDown is not null && input.Touches.Count > 0) return CT_Touchscreen;
        if (Pad.TakenUp) return CT_BluetoothJoystick;
        bool moved = input.Focused && input.MouseMovement.Length() >= Nudge && input.Touches.Count == 0 && !Pad.IsHeld;
        bool unplugged = mUsedLast == CT_BluetoothJoystick && input.Gamepads.Count == 0;
        return input.Pressed.Count > 0 || moved || unplugged ? CT_MouseKeyboard : null;
    }

    /// <summary>A gamepad at the robot goes before all others. A chosen device holds until the user drives or changes over.</summary>
    void Follow(ControllerType? used)
    {
        if (used is not { } device || device == mUsedLast && mPointer.Pointer == PointerMode.Free) return;
        mUsedLast = device;
        if (Type == device || KeepsChoice || Type == CT_GamepPad && mHasRobotPad) return;
        UserSettings.Controller.Value = device;
    }

    void SetControllerType(ControllerType value)
    {
        if (Type == value) return;
        Type = value;
        Released?.Invoke();
    }
}
