using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Connection;

/// <summary>The layout for desktops, which list and join networks themselves. This half holds the lists and the hotspot panel.</summary>
public sealed partial class ViewQXConnectionPCNew : PanelLayout
{
    [At("ModePage/APPanel/Step2/SSIDScroll")] readonly WiFiList hotspots = null!;
    [At("ModePage/APPanel/Step2/RefreshButton")] readonly Button refreshHotspots = null!;
    [At("ModePage/APPanel/ConnectPop")] readonly JoinPop ConnectPop = null!;
    HotspotJoin hotspot = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        hotspots.RefreshButton = refreshHotspots;
        routers.RefreshButton = refreshRouters;
        tabs.SetSilently(0);
        hotspot = new(hotspots, ConnectPop, JoinTexts.Robot, OnWLANWiFiSelectedCallbackApPanel);
        var machine = WiFiSettings.Machine;
        machine.OnWLANWiFiListUpdated += OnWLANWiFiListUpdatedApPanel;
        machine.OnWLANWiFiListUpdated += OnWLANWiFiListUpdatedStationPanel;
        AtEnd(() => machine.OnWLANWiFiListUpdated -= OnWLANWiFiListUpdatedApPanel);
        AtEnd(() => machine.OnWLANWiFiListUpdated -= OnWLANWiFiListUpdatedStationPanel);
        ShowCable(machine.GetEthernetConnectivity());   // asked early, the answer is there when its tab opens
    }

    protected override void OnAPModeCellClick()
    {
        base.OnAPModeCellClick();
        hotspots.Refresh();
    }

    void OnRefreshWifiListBtnAPPanel() => hotspots.Refresh();

    /// <summary>Opens the system's own settings, for networks that the list can't show or join.</summary>
    void OpenSettingView() => WiFiSettings.Machine.OpenSettingsView();

    void OnWLANWiFiListUpdatedApPanel(List<ZylWiFiSSIDInfo> networks) => ShowNetworks(hotspots, networks);

    static void ShowNetworks(WiFiList list, List<ZylWiFiSSIDInfo> networks)
    {
        var sorted = networks.OrderBy(network => network.Name, StringComparer.CurrentCultureIgnoreCase).ToLookup(one => one.Connected);
        list.Show([.. sorted[true].Reverse(), .. sorted[false]]);
        list.RefreshIfUnfinished();
    }

    void OnApPanelToggleItemButtonClick(string name) => hotspot.Choose(name);

    void OnWLANWiFiSelectedCallbackApPanel(string name, bool joined)
    {
        if (joined && TakeAsJoined(hotspots, name)) ConnectPop.Succeed();
        else hotspot.Fail(name);
    }

    /// <summary>Shows a network as joined; false for one that a newer list no longer holds.</summary>
    static bool TakeAsJoined(WiFiList list, string name)
    {
        if (list[name] is null) return false;
        list.MarkConnected(name);
        list.Refresh();
        return true;
    }
}
