using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>The dialog that gives the robot's hotspot a new name and password, or explains its channel.</summary>
public sealed class WifiInfoView : Component
{
    const int Entry = 1, Sent = 2, Information = 3;

    [At("Step1")] readonly Node entryCard = null!;
    [At("Step1/SSIDInput")] readonly InputField ssid = null!;
    [At("Step1/PasswordInput")] readonly InputField password = null!;
    [At("Step3")] readonly Node informationCard = null!;
    [At("Step3/OKButton")] readonly Button informationOk = null!;

    /// <summary>The step that shows: 1 asks for name and password, 2 has sent them and announces the restart, 3 explains.</summary>
    public int Step
    {
        get;
        set
        {
            field = value;
            if (value is not (Entry or Sent or Information)) return;
            entryCard.Active = value == Entry;
            informationCard.Active = value == Information;
            if (value == Sent) Prompts.Tell("setting_connect_ap_set_wifi_reboot_tips", then: OnRestartConfirmed);
            else Scene.Focus.Set(value == Entry ? ssid : informationOk);
        }
    } = Entry;

    /// <summary>The key of the prompt for the first rule that is broken; null when both will do.</summary>
    public static string? Fault(string name, string password) =>
        !HotspotRules.IsName(name) ? "setting_connect_ap_set_wifi_popup_name_waring"
        : !HotspotRules.IsPassword(password) ? "setting_connect_ap_set_wifi_popup_password_waring" : null;

    public void SetInitSSIDAndPassword(string name, string secret)
    {
        ssid.SetSilently(name);
        password.SetSilently(secret);
        Step = Entry;
    }

    public void OnChannelSelect() => Step = Information;

    protected override void OnCreate()
    {
        ssid.KeysWanted += () => ScreenKeyboard.Open(ssid, Node, OnNameEntered);
        password.KeysWanted += () => ScreenKeyboard.Open(password, Node, OnOK);
    }

    void OnNameEntered() => Scene.Focus.Set(password);

    /// <summary>Sends name and password; at any other step than their entry, restarts the robot's Wi-Fi.</summary>
    public void OnOK()
    {
        var control = ControllerFactory.Current;
        if (Step == Entry && Fault(ssid.Value, password.Value) is { } fault)
        {
            Prompts.Tell(fault);
        }
        else if (!control.IsConnect)
        {
            RobotPrompts.TellNoRobot();
        }
        else if (Step != Entry)
        {
            control.SendWifiReboot();
        }
        else
        {
            control.SendWifiSSID(ssid.Value);
            control.SendWifiPassword(password.Value);
            Step = Sent;
        }
    }

    void OnRestartConfirmed()
    {
        OnOK();
        Node.Active = false;
    }
}
