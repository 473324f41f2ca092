using Engine;

namespace Wheelhouse.Control;

/// <summary>
/// One page's share in the controller's locks, and its raised frame rate, until it is disposed. Pages may overlap and end in any
/// order: the newest decides whether the robot moves, the gun fires only when all agree, and the last one leaves all as the first found it.
/// </summary>
public sealed class DriveScope : IDisposable
{
    const int FrameRate = 60;

    sealed class Scopes : List<DriveScope>
    {
        public Action Restore = static () => { };
    }

    readonly Scopes open = Application.Current.Part<Scopes>();
    readonly IControl control;
    bool controlLock, gunLock;

    public DriveScope(IControl control, bool locked)
    {
        (this.control, controlLock, gunLock) = (control, locked, locked);
        if (open.Count == 0) open.Restore = TakeOver(control, Application.Current.Scene.Platform.Window);
        open.Add(this);
        Apply();
    }

    public bool ControlLock { get => controlLock; set { controlLock = value; Apply(); } }
    public bool GunLock { get => gunLock; set { gunLock = value; Apply(); } }

    public void Dispose()
    {
        if (!open.Remove(this)) return;
        if (open.Count == 0) open.Restore();
        else Apply();
    }

    /// <returns>What puts everything back.</returns>
    static Action TakeOver(IControl control, IWindow? window)
    {
        var before = (control.ControlLock, control.GunLock);
        int frameRate = window?.FrameRate ?? 0;
        window?.FrameRate = FrameRate;
        return () =>
        {
            (control.ControlLock, control.GunLock) = before;
            window?.FrameRate = frameRate;
        };
    }

    void Apply()
    {
        if (open.Count == 0) return;
        control.ControlLock = open[^1].controlLock;
        control.GunLock = open.Exists(static scope => scope.gunLock);
    }
}
