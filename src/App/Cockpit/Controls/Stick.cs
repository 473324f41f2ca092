using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>
/// One of the cockpit's two sticks, with a state for each control device. Its node is the area for fingers;
/// it tells the fire control of each of them.
/// </summary>
/// <param name="touched">The event by which it does.</param>
public abstract class Stick<T>(ElementEventID touched) : Component, IPress where T : Stick<T>
{
    /// <summary>The device that moves the stick, in the order of <see cref="ControllerType"/>.</summary>
    public enum State { Touch, Joystick, KeyboardMouse, GamePad }

    /// <summary>Called when a finger comes down. Its event goes on telling where it is.</summary>
    protected delegate void DelegatePointerDown(PointerEvent finger);
    protected delegate void DelegatePointerUp(PointerEvent finger);

    IStateMachine<T, State>? m_StateMachine;

    protected event DelegatePointerDown? mPointerDownListener;
    protected event DelegatePointerUp? mPointerUpListener;

    /// <summary>The stick goes back to the middle: a state lets go of whatever holds it.</summary>
    protected event Action? ResetCallback;

    /// <summary>The setting that names the control device.</summary>
    public UserSetting<ControllerType> ControllerTpye { get; } = UserSettings.Controller;

    /// <summary>How the stick stands in this frame, to the right and up.</summary>
    public Vector2 Delta { get; protected set; }

    /// <summary>Whether somebody moves the stick, by finger, gamepad or keys.</summary>
    public bool IsTouch { get; protected set; }

    protected InputDevice Device { get; private set; } = null!;

    /// <summary>Pixels for each unit of the canvas.</summary>
    protected float Unit => Node.Canvas!.Unit;

    public void InitilizeState()
    {
        m_StateMachine?.End();
        m_StateMachine = new((T)this);
        SetControllerType(ControllerTpye.Value);
    }

    public void SetControllerType(ControllerType type)
    {
        var state = (State)type;
        if (state == m_StateMachine!.CurrentStateKey) return;
        Release();
        m_StateMachine.ChangeState(state);
    }

    public void PointerDown(PointerEvent e)
    {
        Device.Read();   // the first finger changes the device, and must not be let go for that
        mPointerDownListener?.Invoke(e);
        ElementEvents.Touch(touched, true, e.Position);
    }

    public void PointerUp(PointerEvent e)
    {
        mPointerUpListener?.Invoke(e);
        ElementEvents.Touch(touched, false, e.Position);
    }

    protected void Release()
    {
        Delta = default;
        IsTouch = false;
        ResetCallback?.Invoke();
    }

    protected override void OnCreate()
    {
        Device = InputDevice.Instance!;
        Device.Released += Release;
        InitilizeState();
        this.Watch(ControllerTpye, SetControllerType);
    }

    protected override void OnUpdate(float seconds) => m_StateMachine!.Execute();

    protected override void OnDisable() => Release();

    protected override void OnDestroy() => Device.Released -= Release;
}
