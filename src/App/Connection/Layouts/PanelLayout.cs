using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>A layout with a choice of two panels, hotspot and router. It closes the page when a robot has linked.</summary>
public abstract class PanelLayout : ConnectionLayout
{
    protected const string Intro = "ModePage/StationPanel/Step1/IntroText";

    [At("SelectPage")] readonly Node selectPage = null!;
    [At("ModePage")] readonly Node modePage = null!;
    [At("ModePage/APPanel")] readonly Node apPanel = null!;
    [At("ModePage/StationPanel")] readonly Node stationPanel = null!;
    [At("ModePage/StationPanel/QRImagePanel")] readonly Node enlarged = null!;
    [At(Intro + "/WifiInfoText")] protected readonly Text WifiInfoText = null!;
    [At(Intro + "/WifiInfoText/QRCodeImage")] protected readonly PairingPicture QRCodeImage = null!;

    /// <summary>The password in the code that shows, to be remembered once a robot has linked by it; null for none.</summary>
    protected string? CurPasswordForSave { get; set; }

    protected LinkMode WifiLinkMode { get; private set; } = LinkMode.None;

    protected static ZylConnectionController Pairing => ZylConnectionController.Instance;
    protected static string? WiFiName => ZylNetworkManager.DefaultManager.SSID;

    bool isInAPPanel, isInStationPanel, isInit, isClose;

    bool isNeedUpdateSavedPassword => CurPasswordForSave is not null;

    /// <summary>Whether the user has waited for the link that has come. Whoever sets up the router waits for one by the router.</summary>
    bool IsAwaited => !IsWriting && (!isInStationPanel || WifiLinkMode == LinkMode.Station);

    protected override void OnCreate()
    {
        var network = ZylNetworkManager.DefaultManager;
        network.OnSSIDChanged += OnWiffSSIDChange;
        AtEnd(() => network.OnSSIDChanged -= OnWiffSSIDChange);
        this.Robot(ZylKeys.ZylVyrmekSystemConnection, OnRobotConnect);

        // Not through the controller: it repeats the last mode to all whenever somebody begins to listen, and reports are counted here
        var keys = ZylCommandController.Instance;
        AtEnd(() => keys.StopListening(this));
        keys.StartListeningOnKey(ZylKeys.ZylWiFiLinkMode, this, OnWiFiLinkMode, fetch: true);
    }

    /// <summary>The router panel has opened, or the machine has changed its network while it shows.</summary>
    protected abstract void ShowNetwork(string? name);

    protected virtual void OnAPModeCellClick() => ShowPanel(apPanel);

    protected virtual void OnStationModeCellClick()
    {
        ShowPanel(stationPanel);
        OnWiffSSIDChange(WiFiName);
    }

    protected void NameNetwork(string name) => WifiInfoText.Value =
        Languages.GetTextByKey("setting_connectguide_routerguide_connected_desc").Replace("XXX", WiFiSettings.Shorten(name));

    void OnCloseButtonClick() => ViewQXConnection.Close();

    void OnAPPanelBackButtonClick() => LeavePanel();

    void OnStationPanelBackButtonClick() => LeavePanel();

    void LeavePanel()
    {
        foreach (var pop in Node.GetAll<JoinPop>()) pop.Hide();
        CurPasswordForSave = null;
        ShowPanel(null);
    }

    void ShowPanel(Node? panel)
    {
        isInAPPanel = panel == apPanel;
        isInStationPanel = panel == stationPanel;
        apPanel.Active = isInAPPanel;
        stationPanel.Active = isInStationPanel;
        selectPage.Active = panel is null;
        modePage.Active = panel is not null;
    }

    void OnWiffSSIDChange(string? name)
    {
        if (!isInStationPanel) return;
        enlarged.Active = false;
        if (name is null) CurPasswordForSave = null;
        ShowNetwork(name);
    }

    void OnRobotConnect(bool connected)
    {
        Debuger.Log($"OnRobotConnect:{connected}");
        if (!connected) WifiLinkMode = LinkMode.None;
    }

    /// <summary>The first report may tell of the link that there was before; the second is of a new one.</summary>
    void OnWiFiLinkMode(ZylResult report)
    {
        if (!report.Succeeded || isClose || Destroyed) return;
        WifiLinkMode = (LinkMode)report.Value.IntValue;
        Debuger.Log($"OnWiFiLinkMode:{WifiLinkMode}");
        if (WifiLinkMode == LinkMode.Station && ControllerFactory.Current.IsConnect && isNeedUpdateSavedPassword)
            Pairing.SetWiFiPassword(CurPasswordForSave);
        if (WifiLinkMode == LinkMode.None) return;
        isClose = isInit && IsAwaited;
        if (isClose)
        {
            ViewQXConnection.Close();
        }
        else if (!isInit)
        {
            isInit = true;
            if (WifiLinkMode == LinkMode.AP) OnWiffSSIDChange(WiFiName);
        }
    }
}
