/*
 * Shows the robot's reports on its link in the rows of the connection page and sends the user's
 * choices back. OnCreate subscribes the handlers and then draws the state once;
 * OnUpdateConnectionState picks the panel for the link mode, and the other handlers fill in single
 * cells. A choice is only sent, directly or after a question, and the page changes when the robot
 * reports the new value. The noise chart depends on the channel mode: its reports are requested
 * only while the channel is chosen by hand.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Settings;

/// <summary>The page on the link to the robot. It stores nothing: all that it shows, the robot has reported.</summary>
public sealed class ViewSettingConnect : SettingPage
{
    /// <summary>Longer Wi-Fi names are cut.</summary>
    const int NameLength = 16;

    /// <summary>Lower channels lie in the 2.4 GHz band.</summary>
    const int FirstHighChannel = 15;

    [At(Rows + "RobotNode/Head/Hint")] readonly Text mState = null!;
    [At(Rows + "RobotNode/ConnectButton/Content/Label")] readonly Text mConnectLabel = null!;
    [At(Rows + "RobotNode/ConnectButton")] readonly States mConnectLook = null!;
    [At("Stage")] readonly Node mStage = null!;
    [At(Rows + "APPanel")] readonly Node mApPanel = null!;
    [At(Rows + "APPanel/WifiPassword/Text")] readonly InputField mPasswordField = null!;
    [At(Rows + "StationPanel")] readonly Node mStationPanel = null!;
    [At(Rows + "SDRPanel")] readonly Node mSdrPanel = null!;
    [At(Rows + "WiFiSignalQualityPanel")] readonly FoldingRow mChannelRow = null!;
    [At(Rows + "WiFiSignalQualityPanel/TapToggle")] readonly TapToggle mChannelMode = null!;
    [At(Rows + "WiFiSignalQualityPanel/Form")] readonly ChannelChart mChart = null!;
    [At(Rows + "AutoBackDisconnectNode/SwitchButton")] readonly Toggle mAutoBack = null!;
    /// <summary>
    /// The name and password as last reported, uncut. The rows show a shortened name, so the dialog
    /// has to be filled from these.
    /// </summary>
    string mSSID = "", mPassword = "";

    WifiInfoView mWifiInfoView => Frame.Get<WifiInfoView>(nameof(WifiInfoView));

    protected override void OnCreate()
    {
        this.Robot(ZylVyrmekSystemConnection, OnVyrmekConnection);
        this.Robot(ZylVyrmekSystemConnection, OnVyrmekSystemConnection);
        this.Robot(ZylWiFiLinkMode, OnVyrmekWiFiLinkMode);
        this.Robot(ZylAirLinkSignalQuality, OnAirLinkSignalQuality);
        this.Robot(ZylWiFiLinkCurrentChannelNumber, OnLinkCurrentChannelChange);
        this.Robot(ZylWiFiLinkSSID, OnWiFiLinkSSIDChange);
        this.Robot(ZylWiFiLinkPassword, OnWiFiLinkPasswordChange);
        this.Robot(ZylVyrmekSystemReturnEnabled, OnVyrmekSystemReturnEnabled);
        this.Robot(ZylWiFiLinkChannelSelectionMode, OnWiFiLinkChannelSelectionMode);
        this.Robot(ZylWiFiLinkSNR, OnZylWiFiLinkSNR);
        // Sets panels and labels once without relying on a report to arrive first.
        OnUpdateConnectionState();
    }

    protected override void OnDestroy()
    {
        // Ends the noise reports that manual channel mode switched on, since the chart that shows
        // them goes with the page.
        if (mControl.IsConnect) mControl.SendWiFiLinkSNRPushEnabled(false);
    }

    void OnVyrmekConnection() => OnUpdateConnectionState();

    void OnVyrmekWiFiLinkMode() => OnUpdateConnectionState();

    void OnZylWiFiLinkSNR(ZylWiFiSNRParamValue report) => mChart.Show(report);

    void OnVyrmekSystemConnection(bool connected)
    {
        // The chart adds columns but never drops one by itself, so without this the channels of
        // the last connection would stand among those of the next.
        if (!connected) mChart.Clear();
    }

    void OnUpdateConnectionState()
    {
        // Without a connection the mode counts as None, whatever was last known, so this one
        // variable decides everything below.
        var mode = mControl.IsConnect ? mControl.GetLinkMode() : LinkMode.None;
        bool linked = mode != LinkMode.None;
        mConnectLabel.Key = linked ? "setting_connect_connected_chance_btn" : "setting_connect_desc";
        mConnectLook.Set("next", !linked);
        mStage.Active = !linked;
        mAutoBack.Node.Parent!.Active = linked;
        // A mode that the enum does not know still counts as linked above, but it has no text or
        // panel of its own: the key below would end in a bare number. Text and panels therefore
        // stay as they were.
        if (!Enum.IsDefined(mode)) return;
        mState.Key = linked ? $"setting_connect_mode_{mode}" : Prompts.NotConnected;
        mApPanel.Active = mode == LinkMode.AP;
        mStationPanel.Active = mode == LinkMode.Station;
        mSdrPanel.Active = mode == LinkMode.SDR;
        // AP shows the channel row, Station and None hide it, and SDR leaves it as it was.
        if (mode != LinkMode.SDR) mChannelRow.Node.Active = mode == LinkMode.AP;
    }

    void OnAirLinkSignalQuality(int quality) => Show("WifiSignalQuality", $"{quality}", mApPanel, mStationPanel, mSdrPanel);

    void OnLinkCurrentChannelChange(int channel)
    {
        Debuger.LogWarning($"OnLinkCurrentChannelChange:{channel}");
        mChart.mCurrChannel = channel;
        // Channel 14 is the last to read 2.4 GHz; 36 or 149 reads 5.8 GHz. The SDR panel is not
        // given a channel.
        Show("WifiChannel", channel < FirstHighChannel ? "2.4 GHz" : "5.8 GHz", mApPanel, mStationPanel);
    }

    void OnWiFiLinkSSIDChange(string? name)
    {
        mSSID = name ?? "";
        Show("WifiSSID", WiFiSettings.Shorten(mSSID, NameLength), mApPanel, mStationPanel);
    }

    void OnWiFiLinkPasswordChange(string? password)
    {
        mPassword = password ?? "";
        mPasswordField.SetSilently(mPassword);
    }

    /// <summary>
    /// Writes the same cell in each panel passed, hidden ones too, so that a change of mode
    /// uncovers a current value. Each of these panels must contain the cell: "WifiSSID" is looked
    /// up as "WifiSSID/Text".
    /// </summary>
    static void Show(string cell, string value, params ReadOnlySpan<Node> panels)
    {
        foreach (var panel in panels) panel.Get<Text>($"{cell}/Text").Value = value;
    }

    void OnConnectRobot() => CommonEvents.OpenView(ModuleType.MT_QXConnection);

    void OnOpenWifiView()
    {
        mWifiInfoView.Node.Active = true;
        // This also puts the dialog back to its entry step, in case it was last left at another
        // one.
        mWifiInfoView.SetInitSSIDAndPassword(mSSID, mPassword);
    }

    void OnShowConnectRobotInfo()
    {
        mWifiInfoView.Node.Active = true;
        mWifiInfoView.OnChannelSelect();
    }

    void OnWiFiLinkChannelSelectionMode(long mode)
    {
        // Any value but Auto counts as manual, an unknown one included.
        bool manual = mode != (long)ZylWiFiChannelSelectionMode.Auto;
        mChannelMode.SetType(manual ? 1 : 0);
        mChannelRow.SetOpen(manual);
        if (manual) mChart.ShowWaiting();
        // Follows the mode both ways: manual starts the reports that take the spinner away, Auto
        // stops them.
        mControl.SendWiFiLinkSNRPushEnabled(manual);
    }

    void OnSelectWifiLinkChannelSelectionMode(ZylWiFiChannelSelectionMode mode)
    {
        mControl.SendwifiChannelSelectionMode(mode);
        // Manual mode needs no question here, as picking a channel brings its own. For Auto the
        // mode has already been sent when the question appears, so the answer decides only about
        // the restart.
        if (mode != ZylWiFiChannelSelectionMode.Auto) return;
        RobotPrompts.Ask("setting_connect_channel_change_popup_content", "common_popup_title_tip", mControl.SendRebootDevice,
            "setting_connect_channel_change_popup_reboot");
    }

    /// <summary>
    /// The channel is sent only from the prompt's callback. The mark in the chart stays on the old
    /// channel until the robot reports the new one.
    /// </summary>
    void OnChannelChosen(int channel) => RobotPrompts.Ask("setting_connect_channel_popup_content", "setting_connect_channel_popup_title",
        () => mControl.SendWiFiLinkCurrentChannelNumber(channel));

    /// <summary>
    /// Set silently, so that a report is not taken for a tap and sent back to the robot through
    /// OnAutoBackDisconnect.
    /// </summary>
    void OnVyrmekSystemReturnEnabled(bool on) => mAutoBack.SetSilently(on);

    void OnAutoBackDisconnect(bool on) => mControl.SendAutoBackWhenDisconnect(on);
}
