using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>The steps to the robot's hotspot, by way of the system's settings.</summary>
public sealed class APPageRight : BasePageRight
{
    [At("APPage1")] readonly Node page1 = null!;
    [At("APPage1/ConfirmToggle")] readonly Toggle confirm = null!;
    [At("APPage2")] readonly Node page2 = null!;
    [At("APPage2/InfoBtn/Content/Label")] readonly Text infoLabel = null!;

    protected override Node FirstPage => page1;

    protected override void OnEnable()
    {
        confirm.IsOn = false;
        base.OnEnable();
    }

    protected override void OnDeviceConnectChange(bool connected) => Debuger.Log($"APPageRight: isConnect: {connected}");

    protected override void OnWiFiSSIDChange(string name) => Debuger.Log($"APPageRight OnWiFiSSIDChange: {name}");

    protected override void OnWifiModeChange(LinkMode mode) => infoLabel.Key =
        mode == LinkMode.AP ? "setting_connectguide_mobileguide_connect_ready_btn" : "setting_connectguide_mobileguide_connect_btn";

    void OnNextBtnClick() => TurnTo(page2);

    void OnInfoBtnClick()
    {
        if (View.WiFiMode == LinkMode.AP) EventMachine.SendEvent(QXConnectionEvent.CloseQXConnectionUI);
        else OnGoForLinkBtnClick();
    }

    static void OnGoForLinkBtnClick()
    {
        Debuger.Log("go to phone seeting page! button click");
        EventMachine.SendEvent(QXConnectionEvent.OpenSettingView);
    }
}
