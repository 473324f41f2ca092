namespace Wheelhouse.Connection;

/// <summary>The pages of one mode of <see cref="ViewQXConnectionMobile"/>, which tells them of the link and the network.</summary>
public abstract class BasePageRight : StepPages
{
    protected ViewQXConnectionMobile View { get; private set; } = null!;

    protected override void OnCreate()
    {
        View = Node.GetInParents<ViewQXConnectionMobile>()!;
        View.OnDeviceConnectChangeAction += OnDeviceConnectChange;
        View.OnWiFiSSIDChangeAction += OnWiFiSSIDChange;
        View.OnWifiModeChangeAction += OnWifiModeChange;
        OnDeviceConnectChange(View.isConnect2RobotCar);
        if (View.wifiSSID != "") OnWiFiSSIDChange(View.wifiSSID);
        OnWifiModeChange(View.mWiFiMode);
    }

    protected abstract void OnDeviceConnectChange(bool connected);

    /// <param name="name">Empty for no network.</param>
    protected abstract void OnWiFiSSIDChange(string name);

    protected virtual void OnWifiModeChange(QXWifiMode mode) { }
}
