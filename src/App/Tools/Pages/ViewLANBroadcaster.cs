/*
 * Lists the robots heard on the local network, one row each, and marks the one whose address is
 * the current target. Three events feed the page, and their handlers form a chain: OnNetwork shows
 * the network and calls OnTarget, which shows the address and calls OnBroadcasts, which redraws
 * the rows. A change at any level thus refreshes everything below it.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Tools;

/// <summary>The robots that announce themselves on the local network; the one that the link aims at is highlighted.</summary>
public sealed class ViewLANBroadcaster : UITool
{
    /// <summary>
    /// Rows by broadcast key. A row is hidden and never removed when its robot falls silent, so the
    /// robot gets the same row back on its return.
    /// </summary>
    readonly Dictionary<string, Node> mMessageDict = [];

    static ZylConnectionController Pairing => ZylConnectionController.Instance;
    static string? mTargetIP => Pairing.TargetIP;

    public override string GetName() => "组网";

    protected override void OnStart()
    {
        // Held in locals, so that the handlers are removed from the same objects that they were
        // added to.
        var (pairing, network) = (Pairing, ZylNetworkManager.DefaultManager);
        pairing.OnBroadcastMessageChanged += OnBroadcasts;
        pairing.OnTargetIPChanged += OnTarget;
        network.OnSSIDChanged += OnNetwork;
        AtEnd(() =>
        {
            pairing.OnBroadcastMessageChanged -= OnBroadcasts;
            pairing.OnTargetIPChanged -= OnTarget;
            network.OnSSIDChanged -= OnNetwork;
        });
        Show("AppIDValue", pairing.AppID);
        // Through the chain of handlers this one call fills the whole page with the present state,
        // without waiting for an event.
        OnNetwork(network.SSID);
    }

    void OnTarget(string? address)
    {
        Show("TargetIPValue", string.IsNullOrEmpty(address) ? "N/A" : address);
        // The highlight depends on the target, so the rows must be drawn again even if the robots
        // are the same.
        OnBroadcasts(Pairing.Broadcasts);
    }

    /// <summary>
    /// Shows the network, and the target anew: another network may have another robot to aim at, of which nothing else tells.
    /// </summary>
    void OnNetwork(string? name)
    {
        Show("SSIDValue", string.IsNullOrEmpty(name) ? "N/A" : name);
        OnTarget(mTargetIP);
    }

    void OnBroadcasts(IReadOnlyDictionary<string, ZylRobotBroadcastMessage> robots)
    {
        foreach (var (key, robot) in robots)
        {
            if (!mMessageDict.TryGetValue(key, out var row)) row = mMessageDict[key] = Scene.Open("BroadcastMessageNode", Row("Robots"));
            row.Get<Text>("IP").Value = robot.IP;
            row.Get<Text>("MAC").Value = robot.MAC;
            row.Get<Text>("AppID").Value = robot.AppID.ToString(CultureInfo.InvariantCulture);
            row.Get<Text>("Pairing").Value = robot.IsPairing ? "YES" : "NO";
            row["Bkgnd"].Active = robot.IP == mTargetIP;
        }
        // The loop above visits only the robots present, so rows whose key is gone need this
        // second pass to be hidden.
        foreach (var (key, row) in mMessageDict) row.Active = robots.ContainsKey(key);
        Row("NoRobot").Active = robots.Count == 0;
    }
}
