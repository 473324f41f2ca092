using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>A state of the firmware system. What it listens to and waits for ends when it is left.</summary>
abstract class FirmwareState(SystemFirmwareUpgrade root) : State<SystemFirmwareUpgrade>
{
    readonly Subscriptions subscriptions = new(root.mController);
    FrameTask? task;

    protected SystemFirmwareUpgrade mRoot => root;
    protected bool HasNetwork => root.mNetworkState != Reachability.None;

    public sealed override void Enter(SystemFirmwareUpgrade owner) => OnEnter();
    public sealed override void Execute(SystemFirmwareUpgrade owner) => OnUpdate();

    public sealed override void Exit(SystemFirmwareUpgrade owner)
    {
        subscriptions.Dispose();
        task?.Stop();
        OnExit();
    }

    protected abstract void OnEnter();
    protected virtual void OnUpdate() { }
    protected virtual void OnExit() { }

    protected void On(FUEventID key, Delegate handler) => subscriptions.Bus(key, handler);

    /// <summary>Starts the state's one task, in place of the one before.</summary>
    protected void Run(IEnumerator<Wait> steps)
    {
        task?.Stop();
        task = Application.Current.Scene.Tasks.Run(steps);
    }

    protected void CheckAgain() => root.ChangeState(FirmwareUpgradeState.LoadCheckingCfg);

    protected void CheckAgainIf(bool condition)
    {
        if (condition) CheckAgain();
    }
}
