/*
 * Toggles a debug flag held in ToolMemory and tells the device library the new state as 1 or 0.
 * The label is redrawn from that flag on creation and after each click, so it follows the last
 * choice.
 */
using Wheelhouse.Bridge;

namespace Wheelhouse.Tools;

/// <summary>Switches the device library's own log. The button says what it will do.</summary>
public sealed class ViewVTLDebug : UITool
{
    internal static ZylBridgeEvent EnableLog => new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.EnableLog);

    static bool IsOn { get => ToolMemory.Current.mSWDebugEnabled; set => ToolMemory.Current.mSWDebugEnabled = value; }

    public override string GetName() => "VTL Debug";

    protected override void OnCreate() => ShowButton();

    void OnSWDebugEnableButtonClicked()
    {
        IsOn = !IsOn;
        ShowButton();
        ZylDeviceBridge.Instance.SendEvent(EnableLog, IsOn ? 1ul : 0, 0);
    }

    void ShowButton() => Show("SWLinkDebugSwitchNode/Button", IsOn ? "OFF" : "ON");
}
