using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>The stick that drives, inside the unit circle. It follows the way of a finger, wherever that came down.</summary>
public sealed class LeftJoystick() : Stick<LeftJoystick>(ElementEventID.Event_LeftJoystickTouch)
{
    /// <summary>Units of the canvas, after the sensitivity, that are a full deflection.</summary>
    const float mOffset = 57;

    [At("HandleRocker")] readonly Node mHandleRocker = null!;
    [At("Stick")] readonly Node mStick = null!;
    [At("Arrow")] readonly Node mArrow = null!;
    [At("Arrow/Image")] readonly CanvasGroup mArrowImage = null!;
    [At(".")] readonly States mStates = null!;

    /// <summary>How strongly the device in use drives, in percent: sideways, and forward and back.</summary>
    public float MoveLRSensitivity => UserSettings.MoveLRSensitivity[Device.Type].Value;
    public float MoveFBSensitivity => UserSettings.MoveFBSensitivity[Device.Type].Value;

    internal static Vector2 Limit(Vector2 way) => way / Math.Max(1, way.Length());

    void Deflect(Vector2 way, bool worked)
    {
        Delta = Limit(way);
        IsTouch = worked;
        if (mStick.Shown) Show();
    }

    void Show()
    {
        mStates.Set("held", IsTouch);
        mStick.Pos = mHandleRocker.Pos + Delta * (mHandleRocker.Width - mStick.Width) / 2;
        mArrow.Turn = float.RadiansToDegrees(MathF.Atan2(-Delta.X, Delta.Y));
        mArrowImage.Alpha = Delta.Length();
    }

    /// <summary>The first finger holds the stick; others are ignored.</summary>
    sealed class StateTouch : IState<LeftJoystick>
    {
        PointerEvent? finger;

        public override void Enter()
        {
            Root.mPointerDownListener += Take;
            Root.mPointerUpListener += LetGo;
            Root.ResetCallback += Forget;
        }

        public override void Execute()
        {
            var gain = new Vector2(Root.MoveLRSensitivity, Root.MoveFBSensitivity) / 100;
            Root.Deflect(finger is null ? default : (finger.Position - finger.Start) * gain / (mOffset * Root.Unit), finger is not null);
        }

        public override void Exit()
        {
            Root.mPointerDownListener -= Take;
            Root.mPointerUpListener -= LetGo;
            Root.ResetCallback -= Forget;
        }

        void Take(PointerEvent e) => finger ??= e;

        void LetGo(PointerEvent e)
        {
            if (e == finger) Root.Release();
        }

        void Forget() => finger = null;
    }

    sealed class StateJoystick : IState<LeftJoystick>
    {
        public override void Execute() => Root.Deflect(Root.Device.Pad.Move, Root.Device.Pad.Move != default);
    }

    sealed class StateKeyboardMouse : IState<LeftJoystick>
    {
        public override void Execute() => Root.Deflect(Root.Device.Keys.Move, Root.Device.Keys.Moves);
    }

    /// <summary>The robot's own gamepad drives it directly.</summary>
    sealed class StateGamePad : IState<LeftJoystick>
    {
        public override void Execute() => Root.Deflect(default, worked: false);
    }
}
