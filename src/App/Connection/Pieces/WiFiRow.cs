using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Connection;

/// <summary>The row of a network or of the cable. It can be filled while it is hidden.</summary>
public sealed class WiFiRow : Component
{
    public bool IsConnected { get => Looks.IsActive("connected"); private set => Looks.Set("connected", value); }

    /// <summary>The user has chosen it, and its fields show.</summary>
    public bool IsChosen { set => Looks.Set("chosen", value); }

    States Looks => Node.Get<States>()!;
    Text Label => Node.Get<Text>("name");

    public void Show(ZylWiFiSSIDInfo network)
    {
        Node.Name = network.Name;
        Label.Value = network.Name;
        IsConnected = network.Connected;
    }

    public void ShowCable(bool connected)
    {
        IsConnected = connected;
        Label.Key = $"setting_connectguide_routerguide1_pc_wired_status_{(connected ? "connected" : "disconnected")}";
    }
}
