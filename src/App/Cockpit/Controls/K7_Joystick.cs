using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Tells the robot in each frame how both sticks stand. It hides while the controls are locked.</summary>
public sealed class K7_Joystick : SceneSingleton<K7_Joystick>
{
    [At("LeftJoystick")] readonly LeftJoystick mLeftJoystick = null!;
    [At("RightJoystick")] readonly RightJoystick mRightJoystick = null!;
    readonly object?[] mJoystickValue = [Vector4.Zero];
    LockCounter mLocks = null!;

    public IControl Controller => field ??= ControllerFactory.Current;
    public LeftJoystick LJoystick => mLeftJoystick;
    public RightJoystick RJoystick => mRightJoystick;

    /// <summary>Left stick to the right and forward, right stick to the right and up, as they stood in the last frame.</summary>
    public Vector4 JoystickValue => (Vector4)mJoystickValue[0]!;

    /// <summary>How much of each way of the two sticks reaches the robot.</summary>
    public Vector4 JoystickSize { get; set; } = Vector4.One;

    /// <summary>Whether the robot heeds the sticks.</summary>
    public bool JoystickEnable { set => Controller.SendFunctionEnable(ZylQxEnableFunctionType.MovementControl, value); }

    protected override void OnCreate() => mLocks = new(free => Node.Active = free, CommonEventID.Event_RobotLockControl);

    protected override void OnEnable() => JoystickEnable = true;

    protected override void OnLateUpdate(float seconds)
    {
        var value = new Vector4(mLeftJoystick.Delta, mRightJoystick.Delta.X, mRightJoystick.Delta.Y);
        var sent = value * JoystickSize;
        Controller.SendPose(sent.Y, sent.X, sent.W, sent.Z, mLeftJoystick.IsTouch, mRightJoystick.IsTouch);
        Unsafe.Unbox<Vector4>(mJoystickValue[0]!) = value;
        EventMachine.SendEvent(ElementEventID.Event_JoystickValue, mJoystickValue);
    }

    protected override void OnDisable() => JoystickEnable = false;

    protected override void OnDestroy() => mLocks.Dispose();
}
