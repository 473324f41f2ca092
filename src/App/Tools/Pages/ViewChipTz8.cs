using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>The links between the robot's main processor, main controller and gimbal; its debug log; the video's byte rate.</summary>
public sealed class ViewChipTz8 : UITool
{
    /// <summary>In the order in which they are asked.</summary>
    static readonly (string Panel, ZylKeys Key)[] modules =
        [("Tz8Node", ZylVyrmekSystemGetTz8LinkAck), ("gimbalNode", ZylGimbalGetLinkAck), ("MCNode", ZylMainControllerGetLinkAck)];

    public override string GetName() => "Tz8";

    protected override void OnCreate()
    {
        var video = ZylVideoController.Instance;
        video.mVideoTransferSpeed += OnByteRate;
        AtEnd(() => video.mVideoTransferSpeed -= OnByteRate);
        Listen(ZylWiFiLinkDebugInfo, onUpdateWifiMessage);
        Listen(ZylVyrmekSystemDebugLog, line => In<ToolLog>("FlightControllerLogNode").Add(line.StringValue));
        Listen(ZylVyrmekSystemReturnEnabled, enabled => In<Toggle>("ReturnEnableNode").IsOn = enabled.BoolValue);
    }

    protected override void OnEnable() => Poll(() =>
    {
        foreach (var (panel, key) in modules)
            if (In<Toggle>(panel).IsOn) Read(key, answer => In<ToolLog>(panel).Add(answer.StringValue));
    });

    void onUpdateWifiMessage(ZylParamValue message) => Show("wifiNode", message);

    void OnByteRate(int bytes) => Show("bitRateNode", (bytes / 1024f).ToString("F1", CultureInfo.InvariantCulture) + "KB/S");

    void OnReturnEnableValueChanged(bool on) =>
        Set(ZylVyrmekSystemReturnEnabled, on, Logs("Set Return Enable Succeeded", "Set Return Enable Failed: ", withError: true));

    void OnStartResetArmorButtonClicked() =>
        Perform(ZylArmorEnterResetID, Logs("Start Reset Armor ID Succeeded!", "Start Reset Armor ID Failed!"));

    void OnCancelResetArmorButtonClicked() =>
        Perform(ZylArmorCancelResetID, Logs("Cancel Reset Armor ID Succeeded!", "Cancel Reset Armor ID Failed!"));
}
