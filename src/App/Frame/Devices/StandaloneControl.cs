using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Gives mouse, keys and sticks to the robot while its view is shown: the pointer hides and the focus rests. Both are back while
/// something locks the controls, such as a prompt, and the pointer as long as Tab is held.
/// </summary>
public sealed class StandaloneControl : SceneSingleton<StandaloneControl>
{
    /// <summary>The locks since each view was entered. One view may lie over another.</summary>
    readonly Stack<LockCounter> views = [];
    int suspensions;

    public static bool IsShowkeyboardShortcuts => Instance is { views.Count: > 0 };

    /// <summary>What the pointer does; also where there is no window.</summary>
    public PointerMode Pointer { get; private set; }

    /// <summary>Frees pointer and focus as a lock does, but hides no control, for as long as a tip or a tool lives.</summary>
    public void SuspendFor(Component holder)
    {
        suspensions++;
        holder.AtEnd(() => suspensions--);
    }

    protected override void OnCreate() => this.Bus(CommonEventID.Event_RobotEnterFPV, OnEnterFPV);

    protected override void OnLateUpdate(float seconds)
    {
        bool drives = views.TryPeek(out var locks) && locks.Count == 0 && suspensions == 0;
        Scene.Focus.Navigates = !drives;
        Show(!drives ? PointerMode.Free : Scene.Input.IsHeld(Key.Tab) ? PointerMode.Confined : PointerMode.Locked);
    }

    protected override void OnDestroy() => Show(PointerMode.Free);

    void OnEnterFPV(bool entered)
    {
        if (entered) views.Push(new(null, CommonEventID.Event_RobotLockControl));
        else if (views.TryPop(out var locks)) locks.Dispose();
    }

    void Show(PointerMode pointer)
    {
        Pointer = pointer;
        if (Scene.Platform.Window is { } window && window.Pointer != pointer) window.Pointer = pointer;
    }
}
