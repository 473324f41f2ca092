using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Connection;

/// <summary>The networks in reach, a row for each. It takes a list while it is hidden, too.</summary>
public sealed class WiFiList : Component
{
    const float AutoRefreshSeconds = 10;

    [At("Viewport/Content/ScrollItemTemple")] readonly Node template = null!;
    readonly List<WiFiRow> rows = [];
    List<ZylWiFiSSIDInfo> WifiInfoList = [];
    double nextAutoRefresh;

    /// <summary>Told the name of the network whose row was pressed.</summary>
    public event Action<string>? Chosen;

    /// <summary>The button that asks for a new list. Until that comes it is disabled, and its icon turns.</summary>
    public Button? RefreshButton { get; set; }

    /// <summary>The name of the network that is marked as the user's choice.</summary>
    public string? Marked
    {
        get;
        set
        {
            field = value;
            ShowRows();
            if (rows.Find(row => row.Node.Name == value) is { } marked) Node.Get<ScrollRect>()!.Show(marked.Node);
        }
    }

    public ZylWiFiSSIDInfo? this[string? name] => WifiInfoList.FindLast(network => network.Name == name);

    public void Refresh()
    {
        RefreshButton?.Interactable = false;
        WiFiSettings.Machine.RefreshWiFiList();
    }

    /// <summary>Asks the system again that has only begun to search and knows just its own network, but not without end.</summary>
    public void RefreshIfUnfinished()
    {
        if (WifiInfoList.Count != 1 || Scene.Time < nextAutoRefresh) return;
        nextAutoRefresh = Scene.Time + AutoRefreshSeconds;
        Refresh();
    }

    public void Show(List<ZylWiFiSSIDInfo> sorted)
    {
        WifiInfoList = sorted;
        RefreshButton?.Interactable = true;
        ShowRows();
    }

    public void MarkConnected(string name)
    {
        foreach (var network in WifiInfoList) network.Connected = network.Name == name;
        ShowRows();
    }

    protected override void OnEnable() => ShowRows();

    /// <summary>Rows are used again, so that a new list leaves the focus where it is.</summary>
    void ShowRows()
    {
        if (!Running) return;
        while (rows.Count < WifiInfoList.Count) rows.Add(AddRow(rows.Count));
        foreach (var spare in rows[WifiInfoList.Count..]) spare.Node.Destroy();
        rows.RemoveRange(WifiInfoList.Count, rows.Count - WifiInfoList.Count);
        foreach (var (row, network) in rows.Zip(WifiInfoList))
        {
            row.Show(network);
            row.IsChosen = network.Name == Marked;
        }
    }

    WiFiRow AddRow(int index)
    {
        var row = template.Clone();
        row.Active = true;
        var button = row.Get<Button>()!;
        button.First = index == 0;
        button.Click += () => Chosen?.Invoke(WifiInfoList[index].Name);
        return row.Get<WiFiRow>()!;
    }
}
