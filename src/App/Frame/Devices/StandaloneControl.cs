using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Gives mouse, keys and sticks to the robot while its view is shown: the pointer hides and the focus rests. Both are back while
/// something locks the controls, such as a prompt, and the pointer as long as Tab is held.
/// </summary>
public sealed class StandaloneControl : SceneSingleton<StandaloneControl>
{
    /// <summary>The locks since each view was entered. One view may lie over another.</summary>
    readonly Stack<LockCounter> mViews = [];
    int mCursorShowCount;

    public static bool IsShowkeyboardShortcuts => Instance is { IsInFPV: true };

    /// <summary>Whether a view of the robot is shown. True enters one more, false leaves the uppermost.</summary>
    public bool IsInFPV
    {
        get => mViews.Count > 0;
        set
        {
            if (value) mViews.Push(new(null, CommonEventID.Event_RobotLockControl));
            else if (mViews.TryPop(out var locks)) locks.Dispose();
        }
    }

    /// <summary>Whether the pointer is free. Setting it is counted: each true holds until a false takes it back.</summary>
    public bool IsCursorShow
    {
        get => !mViews.TryPeek(out var locks) || locks.Count > 0 || mCursorShowCount > 0;
        set => mCursorShowCount = Math.Max(0, mCursorShowCount + (value ? 1 : -1));
    }

    /// <summary>What the pointer does now. It is known without a window, too.</summary>
    public PointerMode Pointer { get; private set; }

    /// <summary>Frees pointer and focus as a lock does, but hides no control, for as long as a tip or a tool lives.</summary>
    public void SuspendFor(Component holder)
    {
        IsCursorShow = true;
        holder.AtEnd(() => IsCursorShow = false);
    }

    protected override void OnCreate() => this.Bus(CommonEventID.Event_RobotEnterFPV, OnEnterFPV);

    protected override void OnLateUpdate(float seconds)
    {
        bool drives = !IsCursorShow;
        Scene.Focus.Navigates = !drives;
        Show(!drives ? PointerMode.Free
            : Scene.Input.IsHeld(Key.Tab) ? PointerMode.Confined
            : PointerMode.Locked);
    }

    protected override void OnDestroy() => Show(PointerMode.Free);

    void OnEnterFPV(bool entered) => IsInFPV = entered;

    void Show(PointerMode pointer)
    {
        Pointer = pointer;
        if (Scene.Platform.Window is { } window && window.Pointer != pointer) window.Pointer = pointer;
    }
}
