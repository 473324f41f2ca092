/*
 * Leads through two steps, from a tick that the robot is ready to a button that depends on the
 * link. The view's mode reports set that button's label, and a press tests the same mode: over the
 * robot's hotspot it closes the connection pages, otherwise it opens the system's settings.
 * Reports of the link and the network are only logged, since the mode alone decides.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>The steps to the robot's hotspot, by way of the system's settings.</summary>
public sealed class APPageRight : BasePageRight
{
    [At("APPage1")] readonly Node APPage1 = null!;
    [At("APPage1/ConfirmToggle")] readonly Toggle confirm = null!;
    [At("APPage2")] readonly Node APPage2 = null!;
    [At("APPage2/InfoBtn/Content/Label")] readonly Text infoLabel = null!;

    protected override Node FirstPage => APPage1;

    protected override void OnEnable()
    {
        // The tick is taken back each time, so the user confirms anew.
        confirm.IsOn = false;
        base.OnEnable();
    }

    protected override void OnDeviceConnectChange(bool connected) => Debuger.Log($"APPageRight: isConnect: {connected}");

    protected override void OnWiFiSSIDChange(string name) => Debuger.Log($"APPageRight OnWiFiSSIDChange: {name}");

    protected override void OnWifiModeChange(QXWifiMode mode) => SetInfoBtnUI(mode == QXWifiMode.AP);

    void SetInfoBtnUI(bool linked) =>
        infoLabel.Key = linked ? "setting_connectguide_mobileguide_connect_ready_btn" : "setting_connectguide_mobileguide_connect_btn";

    void OnNextButtonClick() => TurnTo(APPage2);

    void OnInfoBtnClick()
    {
        // Asks the view for the mode at the moment of the press instead of relying on the label.
        if (View.mWiFiMode == QXWifiMode.AP) OnCompleteBtnClick();
        else OnGoForLinkBtnClick();
    }

    static void OnCompleteBtnClick() => EventMachine.SendEvent(QXConnectionEvent.CloseQXConnectionUI);

    static void OnGoForLinkBtnClick()
    {
        Debuger.Log("go to phone seeting page! button click");
        EventMachine.SendEvent(QXConnectionEvent.OpenSettingView);
    }
}
