/*
 * Shows the router panel in one of three states: unconnected, password entry or pairing code.
 * PanelLayout calls ShowNetwork when the panel opens or the network changes, and the network and
 * its remembered password decide the state. A valid entry leads on to the code, and the re-enter
 * button leads back.
 */
using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.Connection;

/// <summary>The layout for phones and tablets, where networks are joined in the system's settings.</summary>
public sealed class ViewQXConnectionMobileNew : PanelLayout
{
    [At(Intro + "/WifiInfoText")] readonly States looks = null!;
    [At(Intro + "/WifiInfoText/ChangeButton/Content/Label")] readonly Text ChangeButton = null!;
    [At(Intro + "/WifiInfoText/PasswordInputField")] readonly WiFiField PasswordInputField = null!;

    protected override void ShowNetwork(string? name)
    {
        // The robot's own network is no router
        bool onRouter = name is not null && WifiLinkMode != LinkMode.AP;
        SetStationPanelUI(onRouter);
        if (!onRouter) return;
        string? remembered = WiFiSettings.Remembered(name);
        PasswordInputField.Value = remembered ?? "";
        // An empty remembered password still counts as remembered and leads straight to the code;
        // only null asks for an entry.
        if (remembered is null) Show("entry");
        else UpdateQRCode();
    }

    /// <summary>
    /// Without a router this sets the state as well. With one it sets only the texts, and
    /// ShowNetwork must choose between entry and code.
    /// </summary>
    void SetStationPanelUI(bool onRouter)
    {
        if (onRouter)
        {
            NameNetwork(WiFiName ?? "");
            ChangeButton.Key = "setting_connectguide_routerguide_switch_btn";
            return;
        }
        WifiInfoText.Key = "setting_connectguide_routerguide_notconnected_desc";
        ChangeButton.Key = "setting_connectguide_routerguide_goconnected_btn";
        Show("unconnected");
    }

    void OnAPPanelGoConnectButtonClick() => WiFiSettings.Machine.OpenSettingsView();
    void OnChangeWifiButtonClick() => WiFiSettings.Machine.OpenSettingsView();
    void OnReInputPwdButtonClick() => Show("entry");

    void OnPasswordInputFieldEndEdit()
    {
        if (PasswordInputField.Check()) UpdateQRCode();
    }

    void UpdateQRCode()
    {
        Show("code");
        // Must come after Show, which clears the password. PanelLayout stores it once a robot has
        // linked through the router.
        CurPasswordForSave = PasswordInputField.Value;
        QRCodeImage.Draw(Pairing.GetQRMessage(PasswordInputField.Value, ""));
    }

    void Show(string state)
    {
        CurPasswordForSave = null;
        foreach (string one in (string[])["unconnected", "entry", "code"]) looks.Set(one, one == state);
    }
}
