/*
 * Turns between explanatory pages by name, starting with RCPage1. Nothing here depends on the
 * robot, so reports of link and network are only logged.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>Explains the robot's own gamepad, in three steps.</summary>
public sealed class RCPageRight : BasePageRight
{
    [At("RCPage1")] readonly Node RCPage1 = null!;

    protected override Node FirstPage => RCPage1;
    protected override bool GoesBack => false;

    protected override void OnDeviceConnectChange(bool connected) => Debuger.Log($"OnDeviceConnectChange: isConnect: {connected}");

    protected override void OnWiFiSSIDChange(string name) => Debuger.Log($"OnWiFiSSIDChange: {name}");

    /// <summary>
    /// The name must be that of a node below this one.
    /// </summary>
    void ShowPage(string name) => TurnTo(Node[name]);
}
