using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>Records whether the robot is connected. The calibration page does without it, so the start-up doesn't start it.</summary>
public sealed class SystemGimbalAndChassisCalibrate : ISystem
{
    readonly Subscriptions subscriptions = new(ControllerFactory.Current);

    public bool IsConnect { get; private set; }

    public void start()
    {
        IsConnect = ControllerFactory.Current.IsConnect;
        subscriptions.Robot(ZylKeys.ZylVyrmekSystemConnection, (bool connected) => { IsConnect = connected; });
    }

    public void stop() => subscriptions.Dispose();
}
