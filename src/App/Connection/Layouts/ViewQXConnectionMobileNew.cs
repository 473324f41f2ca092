using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.Connection;

/// <summary>The layout for phones and tablets, where networks are joined in the system's settings.</summary>
public sealed class ViewQXConnectionMobileNew : PanelLayout
{
    [At(Intro + "/WifiInfoText")] readonly States looks = null!;
    [At(Intro + "/WifiInfoText/ChangeButton/Content/Label")] readonly Text changeButton = null!;
    [At(Intro + "/WifiInfoText/PasswordInputField")] readonly WiFiField password = null!;

    protected override void ShowNetwork(string? name)
    {
        // The robot's own network is no router
        if (name is null || WifiLinkMode == LinkMode.AP)
        {
            WifiInfoText.Key = "setting_connectguide_routerguide_notconnected_desc";
            changeButton.Key = "setting_connectguide_routerguide_goconnected_btn";
            Show("unconnected");
            return;
        }
        NameNetwork(name);
        changeButton.Key = "setting_connectguide_routerguide_switch_btn";
        string? remembered = WiFiSettings.Remembered(name);
        password.Value = remembered ?? "";
        if (remembered is null) Show("entry");
        else UpdateQRCode();
    }

    void OnAPPanelGoConnectButtonClick() => WiFiSettings.Machine.OpenSettingsView();
    void OnChangeWifiButtonClick() => WiFiSettings.Machine.OpenSettingsView();
    void OnReInputPwdButtonClick() => Show("entry");

    void OnPasswordInputFieldEndEdit()
    {
        if (password.Check()) UpdateQRCode();
    }

    void UpdateQRCode()
    {
        Show("code");
        PasswordToSave = password.Value;
        QRCodeImage.Draw(Pairing.GetQRMessage(password.Value, ""));
    }

    void Show(string state)
    {
        PasswordToSave = null;
        foreach (string one in (string[])["unconnected", "entry", "code"]) looks.Set(one, one == state);
    }
}
