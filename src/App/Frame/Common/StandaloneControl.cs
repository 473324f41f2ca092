using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Hides the mouse pointer while the mouse turns the robot's view. It shows while something locks the controls, such as a prompt,
/// and as long as Tab is held.
/// </summary>
public sealed class StandaloneControl : Component
{
    bool inFPV;
    int locks;

    /// <summary>What the pointer does; also where there is no window.</summary>
    public PointerMode Pointer { get; private set; }

    protected override void OnCreate()
    {
        EventMachine.Register(CommonEventID.Event_RobotLockControl, OnLockControl);
        EventMachine.Register(CommonEventID.Event_RobotEnterFPV, OnEnterFPV);
    }

    protected override void OnUpdate(float seconds) =>
        Show(!inFPV ? PointerMode.Free : locks > 0 || Scene.Input.IsHeld(Key.Tab) ? PointerMode.Confined : PointerMode.Locked);

    protected override void OnDestroy()
    {
        EventMachine.Unregister(CommonEventID.Event_RobotLockControl, OnLockControl);
        EventMachine.Unregister(CommonEventID.Event_RobotEnterFPV, OnEnterFPV);
        Show(PointerMode.Free);
    }

    void OnEnterFPV(object?[] args) => (inFPV, locks) = ((bool)args[0]!, 0);

    /// <summary>Locks from before the view was entered don't count, nor does their end.</summary>
    void OnLockControl(object?[] args)
    {
        if (inFPV) locks = Math.Max(0, locks + ((bool)args[0]! ? 1 : -1));
    }

    void Show(PointerMode pointer)
    {
        Pointer = pointer;
        if (Scene.Platform.Window is { } window && window.Pointer != pointer) window.Pointer = pointer;
    }
}
