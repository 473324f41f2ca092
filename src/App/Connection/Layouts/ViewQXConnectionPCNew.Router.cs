/*
 * Leads from the choice of a router to its pairing code. A click on a listed network asks for the
 * password; one that isn't connected is then joined first, while a connected one goes straight to
 * the code. On the cable tab, name and password are typed and nothing is joined. All these ways
 * end in ShowQRCodePanel, which swaps the choice for the code and decides whether PanelLayout will
 * store the password after a link.
 */
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Connection;

/// <summary>The router panel: a network from the list, or with a cable a typed one, then its pairing code.</summary>
public sealed partial class ViewQXConnectionPCNew
{
    const string Choice = Intro + "/WirelessOrWire";

    [At(Choice)] readonly Node choice = null!;
    [At(Choice + "/Tabs")] readonly ToggleGroup tabs = null!;
    [At(Choice + "/WirelessPanel")] readonly WiFiList routers = null!;
    [At(Choice + "/RefreshButton")] readonly Button refreshRouters = null!;
    [At(Choice + "/WirePanel")] readonly States wirePanel = null!;
    [At(Choice + "/WirePanel/WireConnectStatus")] readonly WiFiRow wireStatus = null!;
    [At(Choice + "/WirePanel/WifiNameInputField")] readonly WiFiField typedName = null!;
    [At(Choice + "/WirePanel/PassInputField")] readonly WiFiField typedPassword = null!;
    [At("ModePage/StationPanel/ConnectPopPassWordInput")] readonly JoinPop passwordPop = null!;
    [At("ModePage/StationPanel/ConnectPopConnectToWifi")] readonly JoinPop routerPop = null!;

    /// <summary>Does nothing in this layout: the password is asked for again when its network is chosen.</summary>
    public static void OnReInputPwdButtonClick() { }

    /// <summary>
    /// The base call comes last because it can reach ShowNetwork, which shows the code at once for
    /// a network with a remembered password. Resetting the choice after that would hide the code
    /// again.
    /// </summary>
    protected override void OnStationModeCellClick()
    {
        OnChangeWifiButtonClick();   // the code of an earlier visit may be for another network
        routers.Refresh();
        base.OnStationModeCellClick();
    }

    protected override void ShowNetwork(string? name)
    {
        // Without a network or a remembered password the panel stays as it is, and the user goes
        // on choosing.
        if (name is null || WiFiSettings.Remembered(name) is not { } password) return;
        passwordPop.Hide();
        ShowQRCodePanel(name, password, remember: false);
    }

    void OnRefreshWifiListBtnStationPanel() => routers.Refresh();
    void OnWLANWiFiListUpdatedStationPanel(List<ZylWiFiSSIDInfo> networks) => ShowNetworks(routers, networks);
    /// <summary>
    /// Both toggles report their own state and lead to the same result: the first going on and the
    /// second going off each show the wireless panel.
    /// </summary>
    void OnWireLessOrWireTapTpggle1(bool on) => ShowTab(wireless: on);
    void OnWireLessOrWireTapTpggle2(bool on) => ShowTab(wireless: !on);

    void ShowTab(bool wireless)
    {
        routers.Node.Active = wireless;
        wirePanel.Node.Active = !wireless;
    }

    void OnChangeWifiButtonClick()
    {
        choice.Active = true;
        WifiInfoText.Node.Active = false;
        CurPasswordForSave = null;
    }

    void OnStationPanelSSIDItemButtonClick(string name)
    {
        // A name that a newer list no longer holds can't be joined, so the list is refreshed
        // instead.
        if (routers[name] is not { } network) routers.Refresh();
        else AskPassword(name, join: !network.Connected);
    }

    /// <summary>
    /// The callback runs with the password from the popup. With join set, the code has to wait
    /// until the machine is on that network and the user confirms.
    /// </summary>
    void AskPassword(string name, bool join) => passwordPop.Ask(name, WiFiSettings.Remembered(name), forCode: true, password =>
    {
        if (join) routerPop.Join(new(name, password), JoinTexts.Router, OnWLANWiFiSelectedCallbackStationPanel);
        else ShowQRCodePanel(name, password, remember: true);
    });

    void OnWLANWiFiSelectedCallbackStationPanel(WiFiSelection router, bool joined)
    {
        // TakeAsJoined runs only after a successful join, and marks the network in the list. If
        // the list has lost it, this counts as a failure too, and a retry asks for the password
        // again.
        if (!joined || !TakeAsJoined(routers, router.Name)) routerPop.Fail(() => OnConnectSubpageRetryBtnClickStationPanel(router));
        else routerPop.Succeed(() => OnConnectSubpageComfirmBtnClickStationPanel(router));
    }

    void OnConnectSubpageRetryBtnClickStationPanel(WiFiSelection router) => AskPassword(router.Name, join: true);

    void OnConnectSubpageComfirmBtnClickStationPanel(WiFiSelection router) => ShowQRCodePanel(router.Name, router.Password, remember: true);

    void OnWifiNameTyped() => typedPassword.Focus();

    void OnGenerateQRCodeButtonClick()
    {
        // The password is checked only once the name has passed.
        if (typedName.Check() && typedPassword.Check()) ShowQRCodePanel(typedName.Value, typedPassword.Value, remember: false);
    }

    void ShowQRCodePanel(string name, string password, bool remember)
    {
        choice.Active = false;
        WifiInfoText.Node.Active = true;
        // Null means that nothing will be stored. That holds for typed networks, for passwords
        // already remembered, and for an empty password even when remember is true.
        CurPasswordForSave = remember && password != "" ? password : null;
        NameNetwork(name);
        QRCodeImage.Draw(Pairing.GetQRMessage(password, name));
    }

    /// <summary>
    /// Sets the row and the panel's look from the same value, so that the two agree.
    /// </summary>
    void ShowCable(bool connected)
    {
        wireStatus.ShowCable(connected);
        wirePanel.Set("connected", connected);
    }
}
