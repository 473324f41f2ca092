using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace Wheelhouse.Cockpit;

/// <summary>
/// Aims and fires without driving, for a page that needs its pointer: dragging or the right stick aims, the button or the right
/// trigger fires, whichever the control device is.
/// </summary>
public sealed class AimPanel : Component, IDrag
{
    /// <summary>Units of the canvas in a frame that turn the gimbal as fast as it can; and how much of a stick counts.</summary>
    const float FullDrag = 60, StickShare = 0.3f;

    [At("Fire")] readonly Button fire = null!;
    readonly IControl control = ControllerFactory.Current;
    InputDevice device = null!;
    Vector2 dragged;
    bool held, tapped;

    /// <summary>Whether this frame is to fire. A press that was over before the frame counts once.</summary>
    public bool TakeTrigger()
    {
        bool wanted = held || tapped || device.Pad.Fire;
        tapped = false;
        return wanted;
    }

    public void DragBegin(PointerEvent e) { }

    public void Drag(PointerEvent e) => dragged += e.Delta / (FullDrag * Node.Canvas!.Unit);

    public void DragEnd(PointerEvent e) { }

    protected override void OnCreate()
    {
        device = InputDevice.Instance!;
        fire.Pressed += () => held = tapped = true;
        fire.Released += () => held = false;
        fire.Click += () => tapped |= Scene.Focus.Visible;   // keys and gamepads click without pressing
    }

    protected override void OnEnable() => control.SendFunctionEnable(ZylQxEnableFunctionType.MovementControl, true);

    protected override void OnLateUpdate(float seconds)
    {
        var aim = Vector2.Clamp(dragged + device.Pad.Aim * StickShare, -Vector2.One, Vector2.One);
        dragged = default;
        control.SendPose(0, 0, aim.Y, aim.X, false, aim != default);
    }

    protected override void OnDisable() => control.SendFunctionEnable(ZylQxEnableFunctionType.MovementControl, false);
}
