/*
 * Leads from a network choice to a pairing code for the robot. A toggled row asks for the
 * remembered password, then shows the fields if the machine is on that network, or else joins it
 * through the shared dialog. A successful join fills the fields and confirms them, which turns to
 * the third page and draws the code. On the wired path CurSelctSSid is null, and the user types
 * both name and password. The password is saved only after a robot has linked while the code was
 * in use.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Connection.QXConnectionEvent;

namespace Wheelhouse.Connection;

/// <summary>The steps to a router: a network from the list, or with a cable a typed one, then its pairing code.</summary>
public sealed class StationPageRightPC() : BasePageRightPC(StringComparer.OrdinalIgnoreCase)
{
    const string Titles = "setting_connectguide_routerguide2_pc_title";

    [At("StationPage1")] readonly Node stationPage1 = null!;
    [At("StationPage2")] readonly States stationPage2 = null!;
    [At("StationPage2/WiredNetItem")] readonly WiFiRow WiredNetItem = null!;
    [At("StationPage2/SSIDField/InputField")] readonly WiFiField SsidField = null!;
    [At("StationPage2/PasswordField/InputField")] readonly WiFiField PasswordField = null!;
    [At("StationPage3")] readonly Node stationPage3 = null!;
    [At("StationPage3/QRCodeImage")] readonly PairingPicture QRCodeImage = null!;
    readonly Subscriptions subscriptions = new(ControllerFactory.Current);

    /// <summary>The name of the chosen network; null on the wired path.</summary>
    string? CurSelctSSid;
    string? CurSelctPassword;

    /// <summary>The password in the code that shows, to be remembered once a robot has linked by it.</summary>
    string? unprovenPassword;
    bool wasConnected;

    protected override Node FirstPage => stationPage1;
    protected override Node ListPage => stationPage2.Node;

    protected override void OnEnable()
    {
        base.OnEnable();
        subscriptions.Bus(WiFiSSIDChange, OnWiFiSSIDChange);
        subscriptions.Bus(CommonEventID.Event_RobotIsConnect, OnRobotIsConnect);
        // Answers the GetWifiPassword request that OnToggleValueChange sends. The report names no
        // network, so it is taken to belong to the row toggled last.
        subscriptions.Bus(WifiPassword, (string? answer) => { CurSelctPassword = WiFiSettings.Password(answer); });
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        subscriptions.Dispose();
    }

    void ShowCable(bool connected)
    {
        Debuger.Log($"[WIN] UpdateEthernetConnectivityStatus: isConnecter = {connected}");
        WiredNetItem.ShowCable(connected);
    }

    void OnToggleValueChange(string name)
    {
        Debuger.Log($"OnToggleValueChange:{name}");
        CurSelctSSid = name;
        // ShowFields and Join read CurSelctPassword straight after this, so they count on the
        // answer having arrived by the time the call returns.
        EventMachine.SendEvent(GetWifiPassword, name);
        if (Networks[name] is { Connected: true })
        {
            ShowFields();
        }
        else
        {
            ShowChoice(Titles + 2, fields: false);
            Join(name);
        }
    }

    void OnToggleWiredNetItemValueChange()
    {
        // Without a cable the row does nothing, and an earlier choice of network stays.
        if (!WiredNetItem.IsConnected) return;
        CurSelctSSid = null;
        CurSelctPassword = null;
        ShowFields();
    }

    void OnSsidTyped() => PasswordField.Focus();

    void OnInfoBtnClick() => Prompts.Tell("connection_password_info");

    void ShowFields()
    {
        // The explanation key ends in 3 for the wired path and 4 for a chosen network; 2 is used
        // while a network is still to be joined.
        ShowChoice(Titles + (CurSelctSSid is null ? 3 : 4), fields: true);
        // Filled even when the name field is hidden, because the check and the pairing code read
        // the name from here.
        SsidField.Value = CurSelctSSid ?? "";
        PasswordField.Value = CurSelctPassword ?? "";
        (CurSelctSSid is null ? SsidField : PasswordField).Focus();
    }

    void ShowChoice(string explanation, bool fields)
    {
        PageLeft.SetToggleText(1, explanation);
        PageLeft.SetToggleText1(1, !fields);
        stationPage2.Set("password", fields);
        stationPage2.Set("name", CurSelctSSid is null);
        Networks.Marked = CurSelctSSid;
        WiredNetItem.IsChosen = CurSelctSSid is null;
    }

    void Join(string name)
    {
        // The row can have gone from the list since it was toggled; then the list is refreshed and
        // nothing is joined.
        if (Networks[name] is not { } network)
        {
            Networks.Refresh();
        }
        else if (network.HasPassword && CurSelctPassword is not null)
        {
            ConnectPop.Join(WiFiSelection.Saved(name), JoinTexts.Robot, OnAnswer);
        }
        else
        {
            string question = Languages.GetTextByKey("connection_plain_password").Replace("{0}", name);
            ConnectPop.Ask(question, CurSelctPassword, forCode: true, typed =>
            {
                CurSelctPassword = typed;
                ConnectPop.Join(new(name, typed), JoinTexts.Robot, OnAnswer);
            });
        }
    }

    /// <summary>Hears whether the network was joined. One that the machine was on already brings no report of its name.</summary>
    void OnAnswer(WiFiSelection network, bool joined)
    {
        if (joined)
        {
            OnWiFiSSIDChange(network.Name);
        }
        else
        {
            ConnectPop.Fail(() =>
            {
                // Without this, Join would try the saved password again and fail the same way.
                // Cleared, it leads to the question, which offers the last password for
                // correction.
                Networks[network.Name]?.HasPassword = false;
                Join(network.Name);
            });
        }
    }

    void OnWiFiSSIDChange(string? name)
    {
        // Called by OnAnswer as well as by the bus, so it lets through only the chosen name while
        // the dialog is joining. Losing the network (null) or passing through another one is
        // ignored.
        if (!ConnectPop.IsJoining || name is null || name != CurSelctSSid) return;
        Networks.MarkConnected(name);
        // Must come before Succeed, whose callback checks and reads the fields that are filled
        // here.
        ShowFields();
        ConnectPop.Succeed(OnComfirmPasswordBtn);
    }

    void OnComfirmPasswordBtn()
    {
        if (!SsidField.Check() || !PasswordField.Check()) return;
        // It is stored under the name of the machine's network
        bool isTarget = CurSelctSSid is not null && CurSelctSSid == ZylConnectionController.Instance.TargetSSID;
        // SaveWiFiPassword carries no network name, so a password for any network but the target
        // must not be kept. Null makes OnRobotIsConnect save nothing, as on the wired path.
        unprovenPassword = isTarget ? PasswordField.Value : null;
        // A robot that is linked already proves nothing about this password; it has to drop and
        // link again before the password is saved.
        wasConnected = ControllerFactory.Current.IsConnect;
        Networks[CurSelctSSid]?.HasPassword = true;
        TurnTo(stationPage3);
        QRCodeImage.Draw(ZylConnectionController.Instance.GetQRMessage(PasswordField.Value, SsidField.Value));
    }

    void OnRobotIsConnect(bool connected)
    {
        if (connected && !wasConnected && unprovenPassword is not null) EventMachine.SendEvent(SaveWiFiPassword, unprovenPassword);
        wasConnected = connected;
    }
}
