/*
 * Shows the state of the links to three robot modules, together with values that the robot reports
 * unasked. The page's toggles set one flag per module through SetTesting, and the poll started in
 * OnEnable asks the flagged modules for a link answer, which Ask appends to that module's log.
 * Listeners registered in OnCreate bring the Wi-Fi text, the debug log and the return switch,
 * while the byte rate comes from an event.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>The links between the robot's main processor, main controller and gimbal; its debug log; the video's byte rate.</summary>
public sealed class ViewChipTz8 : UITool
{
    /// <summary>The panels by the index of their module.</summary>
    static readonly string[] panels = ["Tz8Node", "MCNode", "gimbalNode"];

    bool testingTz8, testingMC, testingGimbal;

    public override string GetName() => "Tz8";

    /// <param name="module">0 the main processor, 1 the main controller, 2 the gimbal.</param>
    public void activeTesting(int module) => SetTesting(module, true);

    public void cancelTesting(int module) => SetTesting(module, false);

    protected override void OnCreate()
    {
        var video = ZylVideoController.Instance;
        // The event belongs to a shared controller, so the page must detach when it ends. The
        // local variable makes the removal act on the same object as the subscription.
        video.mVideoTransferSpeed += OnByteRate;
        AtEnd(() => video.mVideoTransferSpeed -= OnByteRate);
        Listen(ZylWiFiLinkDebugInfo, onUpdateWifiMessage);
        Listen(ZylVyrmekSystemDebugLog, line => In<ToolLog>("FlightControllerLogNode").Add(line.StringValue));
        // Set silently, so that showing the robot's value doesn't run OnReturnEnableValueChanged
        // and send it back.
        Listen(ZylVyrmekSystemReturnEnabled, enabled => In<Toggle>("ReturnEnableNode").SetSilently(enabled.BoolValue));
    }

    protected override void OnEnable() => Poll(() =>
    {
        // The flags are read anew in each round, so a switch takes effect at the next one without
        // restarting the poll.
        if (testingTz8) Ask(0, ZylVyrmekSystemGetTz8LinkAck);
        if (testingGimbal) Ask(2, ZylGimbalGetLinkAck);
        if (testingMC) Ask(1, ZylMainControllerGetLinkAck);
    });

    void Ask(int module, ZylKeys key) => Read(key, answer => In<ToolLog>(panels[module]).Add(answer.StringValue));

    void OnPollSwitched(int module)
    {
        if (In<Toggle>(panels[module]).IsOn) activeTesting(module);
        else cancelTesting(module);
    }

    void SetTesting(int module, bool on)
    {
        switch (module)
        {
            case 0: testingTz8 = on; break;
            case 1: testingMC = on; break;
            case 2: testingGimbal = on; break;
        }
    }

    void onUpdateWifiMessage(ZylParamValue message) => Show("wifiNode", message);

    /// <summary>
    /// Dividing by 1024f keeps the fraction, and the invariant culture keeps a decimal point: 1536
    /// bytes give "1.5KB/S".
    /// </summary>
    void OnByteRate(int bytes) => Show("bitRateNode", (bytes / 1024f).ToString("F1", CultureInfo.InvariantCulture) + "KB/S");

    void OnReturnEnableValueChanged(bool on) =>
        Set(ZylVyrmekSystemReturnEnabled, on, Logs("Set Return Enable Succeeded", "Set Return Enable Failed: ", withError: true));

    void OnStartResetArmorButtonClicked() =>
        Perform(ZylArmorEnterResetID, Logs("Start Reset Armor ID Succeeded!", "Start Reset Armor ID Failed!"));

    void OnCancelResetArmorButtonClicked() =>
        Perform(ZylArmorCancelResetID, Logs("Cancel Reset Armor ID Succeeded!", "Cancel Reset Armor ID Failed!"));
}
