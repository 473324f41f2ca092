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

    [At("StationPage1")] readonly Node page1 = null!;
    [At("StationPage2")] readonly States page2 = null!;
    [At("StationPage2/WiredNetItem")] readonly WiFiRow wired = null!;
    [At("StationPage2/SSIDField/InputField")] readonly WiFiField ssidField = null!;
    [At("StationPage2/PasswordField/InputField")] readonly WiFiField passwordField = null!;
    [At("StationPage3")] readonly Node page3 = null!;
    [At("StationPage3/QRCodeImage")] readonly PairingPicture code = null!;
    readonly Subscriptions subscriptions = new(ControllerFactory.Current);

    /// <summary>Null on the wired path.</summary>
    string? selected;
    string? password;

    protected override Node FirstPage => page1;
    protected override Node ListPage => page2.Node;

    protected override void OnEnable()
    {
        base.OnEnable();
        subscriptions.Bus(WiFiSSIDChange, OnWiFiSSIDChange);
        subscriptions.Bus(WifiPassword, (string? answer) => { password = WiFiSettings.Password(answer); });
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        subscriptions.Dispose();
    }

    void ShowCable(bool connected)
    {
        Debuger.Log($"[WIN] UpdateEthernetConnectivityStatus: isConnecter = {connected}");
        wired.ShowCable(connected);
    }

    void OnToggleValueChange(string name)
    {
        Debuger.Log($"OnToggleValueChange:{name}");
        EventMachine.SendEvent(GetWifiPassword, selected = name);
        if (Networks[name] is { Connected: true }) ShowFields();
        else
        {
            ShowChoice(Titles + 2, fields: false);
            Join(name);
        }
    }

    void OnToggleWiredNetItemValueChange()
    {
        if (!wired.IsConnected) return;
        (selected, password) = (null, null);
        ShowFields();
    }

    void OnSsidTyped() => passwordField.Focus();

    void OnInfoBtnClick() => InfoShow.ShowPrompt(Languages.GetTextByKey("connection_password_info"));

    void ShowFields()
    {
        ShowChoice(Titles + (selected is null ? 3 : 4), fields: true);
        (ssidField.Value, passwordField.Value) = (selected ?? "", password ?? "");
        (selected is null ? ssidField : passwordField).Focus();
    }

    void ShowChoice(string explanation, bool fields)
    {
        PageLeft.SetToggleText(1, explanation);
        PageLeft.SetToggleText1(1, !fields);
        page2.Set("password", fields);
        page2.Set("name", selected is null);
        (Networks.Marked, wired.IsChosen) = (selected, selected is null);
    }

    void Join(string name)
    {
        if (Networks[name] is not { } network) Networks.Refresh();
        else if (network.HasPassword && password is not null) ConnectPop.Join(WiFiSelection.Saved(name), JoinTexts.Robot, OnAnswer);
        else ConnectPop.Ask(Languages.GetTextByKey("connection_plain_password").Replace("{0}", name), password, forCode: true,
            typed => ConnectPop.Join(new(name, password = typed), JoinTexts.Robot, OnAnswer));
    }

    /// <summary>A network that the machine was on already brings no report of its name.</summary>
    void OnAnswer(WiFiSelection network, bool joined)
    {
        if (joined) OnWiFiSSIDChange(network.Name);
        else ConnectPop.Fail(() =>
        {
            Networks[network.Name]?.HasPassword = false;
            Join(network.Name);
        });
    }

    void OnWiFiSSIDChange(string? name)
    {
        if (!ConnectPop.IsJoining || name is null || name != selected) return;
        Networks.MarkConnected(name);
        ShowFields();
        ConnectPop.Succeed(OnComfirmPasswordBtn);
    }

    void OnComfirmPasswordBtn()
    {
        if (!ssidField.Check() || !passwordField.Check()) return;
        // It is stored under the name of the machine's network
        if (selected is not null && selected == ZylConnectionController.Instance.TargetSSID)
            EventMachine.SendEvent(SaveWiFiPassword, passwordField.Value);
        Networks[selected]?.HasPassword = true;
        TurnTo(page3);
        code.Draw(ZylConnectionController.Instance.GetQRMessage(passwordField.Value, ssidField.Value));
    }
}
