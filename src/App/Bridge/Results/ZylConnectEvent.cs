namespace Wheelhouse.Bridge;

/// <summary>Tells that a remote control or a vehicle has come or gone.</summary>
public sealed class ZylConnectEvent
{
    public event Action? mRemoteControlAddEvent, mRemoteControlRemovedEvent, mAircraftAddEvent, mAircraftRemovedEvent;

    public void callRemoteControlAdd() => mRemoteControlAddEvent?.Invoke();
    public void callRemoteControlRemoved() => mRemoteControlRemovedEvent?.Invoke();
    public void callAircraftAdd() => mAircraftAddEvent?.Invoke();
    public void callAircraftRemoved() => mAircraftRemovedEvent?.Invoke();
}
