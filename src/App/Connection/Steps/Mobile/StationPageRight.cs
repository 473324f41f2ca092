/*
 * Leads from the network to its password and on to the pairing code, and follows the view's
 * reports of link, network and mode meanwhile. Passwords and the id are asked for over the event
 * bus, whose answers land in pwd and guid before the request returns. Once the robot is on the
 * router, its own network name and password are fetched, and the password is stored if both
 * machines share that network.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Connection.QXConnectionEvent;

namespace Wheelhouse.Connection;

/// <summary>The steps to a router: the network, its password, the code. It remembers the password that the robot reports.</summary>
public sealed class StationPageRight : BasePageRight
{
    const string FakeWiFiInfoText = "Zyl.Vyrmek";

    [At("StationPage1")] readonly States stationPage1 = null!;
    [At("StationPage1/WifiText")] readonly Text mWifiText = null!;
    [At("StationPage2")] readonly Node stationPage2 = null!;
    [At("StationPage2/PasswordInputField")] readonly WiFiField PasswordInputField = null!;
    [At("StationPage3")] readonly Node stationPage3 = null!;
    [At("StationPage3/Toggle")] readonly Toggle mHelp = null!;
    [At("StationPage3/AutoConnect/Scroll View")] readonly Node mHelpText = null!;
    [At("QRCodeImage")] readonly PairingPicture QRCodeImage = null!;
    /// <summary>
    /// True from the moment a password is confirmed until the network changes; a robot that then
    /// links has its password stored.
    /// </summary>
    bool mNeedUpdatePassword;
    /// <summary>
    /// The latest answer to GetWifiPassword, null if none is remembered.
    /// </summary>
    string? pwd;
    string guid = "";

    protected override Node FirstPage => stationPage1.Node;

    bool isConnect2Wifi => View.wifiSSID != "";

    /// <summary>A pairing text that isn't scrambled: each part after its length.</summary>
    public string? CreateWiFiInfoWithSSIDAndPassword(string? name, string? secret)
    {
        if (string.IsNullOrEmpty(name)) return null;
        // Answered before it returns, so guid is current when the parts are gathered.
        EventMachine.SendEvent(GetConnectionGUID);
        string[] parts = [name, secret ?? "", guid, ZylNetworkManager.DefaultManager.BSSID ?? ""];
        // The length counts characters, in at least two digits: "Home" becomes "04Home", and a
        // missing password "00".
        return string.Concat(parts.Select(part => $"{part.Length:D2}{part}"));
    }

    protected override void OnCreate()
    {
        this.Bus(WifiPassword, OnWifiPassword);
        this.Bus(ConnectionGUID, OnConnectionGUID);
        PageLeft.MoveBackwardAction += step => QRCodeImage.Node.Active = step > 1;
        // Comes after the subscriptions, because the base reports the present state at once, and
        // that may already ask for a password.
        base.OnCreate();
    }

    protected override void OnDeviceConnectChange(bool connected)
    {
        // A robot linked in AP mode means that the network is its own and not a router's.
        bool onRouter = isConnect2Wifi && !(connected && View.mWiFiMode == QXWifiMode.AP);
        Debuger.Log(onRouter ? "OnDeviceConnectChange 连接局域网" : "OnDeviceConnectChange 未连接局域网");
        if (onRouter && connected && mNeedUpdatePassword) SaveWifiPassword();
        SetStationPageUI(onRouter);
    }

    protected override void OnWiFiSSIDChange(string name)
    {
        // The password confirmed earlier belonged to the former network.
        mNeedUpdatePassword = false;
        PasswordInputField.Value = "";
        // While a robot is linked this shows no router; the mode report decides that in
        // OnWifiModeChange.
        bool onRouter = name != "" && !View.isConnect2RobotCar;
        SetStationPageUI(onRouter);
        if (onRouter) FillPasswordInputField();
        // On the later steps, password and code were for the former network, so the enlarged code
        // closes and the pages go back to the first.
        if (!stationPage2.Shown && !stationPage3.Shown) return;
        View.Node["QRImagePanel"].Active = false;
        while (!stationPage1.Node.Active) OnBackBtnClick();
        Toast.Tell("setting_connectguide_routerguide3_change_toast", ToastSheme.Sucess);
    }

    protected override void OnWifiModeChange(QXWifiMode mode)
    {
        Debuger.Log($"OnWifiModeChange:{mode}");
        if (mode == QXWifiMode.Station) SaveWifiPassword();
        // Other modes leave the first page as it is.
        if (mode is QXWifiMode.AP or QXWifiMode.Station) SetStationPageUI(mode == QXWifiMode.Station && isConnect2Wifi);
    }

    void OnWifiPassword(string? answer) => pwd = WiFiSettings.Password(answer);

    void OnConnectionGUID(string id) => guid = id;

    void SetStationPageUI(bool onRouter)
    {
        stationPage1.Set("router", onRouter);
        if (onRouter) mWifiText.Value = View.wifiSSID;
        else mWifiText.Key = "setting_connectguide_routerguide_notconnected_desc";
    }

    void OnGoForSettingViewBtnClick()
    {
        Debuger.Log("connect:----->OnGoForSettingViewBtnClick");
        EventMachine.SendEvent(OpenSettingView);
    }

    void OnNextBtnClick()
    {
        // One button for two cases: without a router it opens the settings, with one it goes on to
        // the password.
        if (!stationPage1.IsActive("router"))
        {
            OnGoForSettingViewBtnClick();
        }
        else
        {
            TurnTo(stationPage2);
            FillPasswordInputField();
            QRCodeImage.Node.Active = true;
        }
    }

    void FillPasswordInputField()
    {
        EventMachine.SendEvent(GetWifiPassword, View.wifiSSID);
        // With no password remembered, the field is left alone and a faint placeholder takes the
        // code's place.
        if (pwd is null)
        {
            QRCodeImage.Draw(FakeWiFiInfoText, placeholder: true);
            return;
        }
        PasswordInputField.Value = pwd;
        UpdateQRCode(pwd);
    }

    void OnComfirmBtnClick()
    {
        if (!PasswordInputField.Check()) return;
        TurnTo(stationPage3);
        // Drawn again from the field, since the user may have changed the password that was filled
        // in.
        UpdateQRCode(PasswordInputField.Value);
        mNeedUpdatePassword = true;
        mHelp.IsOn = false;
    }

    void OnHelpToggle(bool on) => mHelpText.Active = on;

    void UpdateQRCode(string secret) => QRCodeImage.Draw(ZylConnectionController.Instance.GetQRMessage(secret, ""));

    /// <summary>The answers may come when the link has closed this page; the password is stored all the same.</summary>
    void SaveWifiPassword()
    {
        // Both answers arrive separately and in either order, so each is kept here and then tries
        // to save.
        string? wifiNameFromRobot = null, passwordFromRobot = null;
        EventMachine.SendEvent(GetZylWifiLinkSSID, (Action<string>)(answer =>
        {
            wifiNameFromRobot = answer;
            SaveOnceComplete();
        }));
        EventMachine.SendEvent(GetZylWifiLinkPassword, (Action<string>)(answer =>
        {
            passwordFromRobot = answer;
            SaveOnceComplete();
        }));

        void SaveOnceComplete()
        {
            // If the password comes first, the name is still null and nothing is stored; the
            // name's answer then completes it. The names must match because SaveWiFiPassword
            // stores for the network that this machine is on.
            if (passwordFromRobot is null || wifiNameFromRobot != View.wifiSSID) return;
            EventMachine.SendEvent(SaveWiFiPassword, passwordFromRobot);
            if (!Destroyed && !stationPage2.Shown) FillPasswordInputField();   // there the user may be writing another one
        }
    }
}
