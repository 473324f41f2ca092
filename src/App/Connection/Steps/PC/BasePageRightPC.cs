using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Connection;

/// <summary>The pages of one mode of <see cref="ViewQXConnectionPC"/>; the second lists the networks.</summary>
/// <param name="order">Sorts their names.</param>
public abstract class BasePageRightPC(StringComparer order) : StepPages
{
    readonly ZylNativeController machine = WiFiSettings.Machine;

    protected abstract Node ListPage { get; }

    protected WiFiList Networks => ListPage.Get<WiFiList>("SsidScroll");

    Button LoadCircle => ListPage.Get<Button>("Load");

    /// <summary>The dialog for a password, which hotspot and router pages share.</summary>
    protected JoinPop ConnectPop => Node.GetInParents<ViewQXConnectionPC>()!.Node.Get<JoinPop>("ConnectPop");

    protected override void OnEnable()
    {
        base.OnEnable();
        Networks.RefreshButton = LoadCircle;
        machine.OnWLANWiFiListUpdated += OnWLANWiFiListUpdated;
        machine.RefreshWiFiList();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        machine.OnWLANWiFiListUpdated -= OnWLANWiFiListUpdated;
    }

    void OnNextButtonClick()
    {
        TurnTo(ListPage);
        Networks.Refresh();
    }

    void OnRefreshWifiListBtn() => Networks.Refresh();

    void OnWLANWiFiListUpdated(List<ZylWiFiSSIDInfo> networks) => Networks.Show([.. networks.OrderBy(network => network.Name, order)]);
}
