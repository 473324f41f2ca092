using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Connection.QXConnectionEvent;

namespace Wheelhouse.Connection;

/// <summary>The steps to a router: the network, its password, the code. It remembers the password that the robot reports.</summary>
public sealed class StationPageRight : BasePageRight
{
    const string FakeWiFiInfoText = "Zyl.Vyrmek";

    [At("StationPage1")] readonly States page1 = null!;
    [At("StationPage1/WifiText")] readonly Text wifiText = null!;
    [At("StationPage2")] readonly Node page2 = null!;
    [At("StationPage2/PasswordInputField")] readonly WiFiField password = null!;
    [At("StationPage3")] readonly Node page3 = null!;
    [At("StationPage3/Toggle")] readonly Toggle help = null!;
    [At("StationPage3/AutoConnect/Scroll View")] readonly Node helpText = null!;
    [At("QRCodeImage")] readonly PairingPicture code = null!;
    bool needUpdatePassword;
    string? remembered;
    string guid = "";

    protected override Node FirstPage => page1.Node;

    /// <summary>A pairing text that isn't scrambled: each part after its length.</summary>
    public string? CreateWiFiInfoWithSSIDAndPassword(string? name, string? secret)
    {
        if (string.IsNullOrEmpty(name)) return null;
        EventMachine.SendEvent(GetConnectionGUID);
        string[] parts = [name, secret ?? "", guid, ZylNetworkManager.DefaultManager.BSSID ?? ""];
        return string.Concat(parts.Select(part => $"{part.Length:D2}{part}"));
    }

    protected override void OnCreate()
    {
        this.Bus(WifiPassword, (string? answer) => { remembered = WiFiSettings.Password(answer); });
        this.Bus(ConnectionGUID, (string id) => { guid = id; });
        PageLeft.MoveBackwardAction += step => code.Node.Active = step > 1;
        base.OnCreate();
    }

    protected override void OnDeviceConnectChange(bool connected)
    {
        bool onRouter = View.WifiSSID != "" && !(connected && View.WiFiMode == LinkMode.AP);
        Debuger.Log(onRouter ? "OnDeviceConnectChange 连接局域网" : "OnDeviceConnectChange 未连接局域网");
        if (onRouter && connected && needUpdatePassword) SaveWifiPassword();
        SetStationPageUI(onRouter);
    }

    protected override void OnWiFiSSIDChange(string name)
    {
        needUpdatePassword = false;
        password.Value = "";
        bool onRouter = name != "" && !View.IsConnect;
        SetStationPageUI(onRouter);
        if (onRouter) FillPasswordInputField();
        if (!page2.Shown && !page3.Shown) return;
        View.Node["QRImagePanel"].Active = false;
        while (!page1.Node.Active) OnBackBtnClick();
        Toast.MakeMessage(Languages.GetTextByKey("setting_connectguide_routerguide3_change_toast"), ToastSheme.Sucess);
    }

    protected override void OnWifiModeChange(LinkMode mode)
    {
        Debuger.Log($"OnWifiModeChange:{mode}");
        if (mode == LinkMode.Station) SaveWifiPassword();
        if (mode is LinkMode.AP or LinkMode.Station) SetStationPageUI(mode == LinkMode.Station && View.WifiSSID != "");
    }

    void SetStationPageUI(bool onRouter)
    {
        page1.Set("router", onRouter);
        if (onRouter) wifiText.Value = View.WifiSSID;
        else wifiText.Key = "setting_connectguide_routerguide_notconnected_desc";
    }

    void OnGoForSettingViewBtnClick()
    {
        Debuger.Log("connect:----->OnGoForSettingViewBtnClick");
        EventMachine.SendEvent(OpenSettingView);
    }

    void OnNextBtnClick()
    {
        if (!page1.IsActive("router")) OnGoForSettingViewBtnClick();
        else
        {
            TurnTo(page2);
            FillPasswordInputField();
            code.Node.Active = true;
        }
    }

    void FillPasswordInputField()
    {
        EventMachine.SendEvent(GetWifiPassword, View.WifiSSID);
        if (remembered is null) code.Draw(FakeWiFiInfoText, placeholder: true);
        else UpdateQRCode(password.Value = remembered);
    }

    void OnComfirmBtnClick()
    {
        if (!password.Check()) return;
        TurnTo(page3);
        UpdateQRCode(password.Value);
        (needUpdatePassword, help.IsOn) = (true, false);
    }

    void OnHelpToggle(bool on) => helpText.Active = on;

    void UpdateQRCode(string secret) => code.Draw(ZylConnectionController.Instance.GetQRMessage(secret, ""));

    /// <summary>The answers may come when the link has closed this page; the password is stored all the same.</summary>
    void SaveWifiPassword()
    {
        string? robotsName = null, robotsPassword = null;
        EventMachine.SendEvent(GetZylWifiLinkSSID, (Action<string>)(answer => Take(robotsName = answer, robotsPassword)));
        EventMachine.SendEvent(GetZylWifiLinkPassword, (Action<string>)(answer => Take(robotsName, robotsPassword = answer)));

        void Take(string? name, string? secret)
        {
            if (secret is null || name != View.WifiSSID) return;
            EventMachine.SendEvent(SaveWiFiPassword, secret);
            if (!Destroyed) FillPasswordInputField();
        }
    }
}
