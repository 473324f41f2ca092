using System.Buffers.Binary;
using System.Globalization;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>The network that this machine is on, and whether it leads to the internet. Events come on the main thread.</summary>
public sealed class ZylNetworkManager : ZylEventHandler
{
    volatile string? bssid;
    Work<ZylHttpReply>? test;

    public static ZylNetworkManager DefaultManager => Application.Current.Part<ZylNetworkManager>();

    public event Action<string?>? OnSSIDChanged;
    public event Action<bool>? OnReachabilityChanged;

    /// <summary>The name of the Wi-Fi network; null when there is none.</summary>
    public string? SSID { get; private set; }

    /// <summary>The address of its access point, as in "00:1a:2b:03:04:05".</summary>
    public string? BSSID => bssid;

    public bool InternetReachable { get; private set; }

    /// <summary>Whether it may soon turn out otherwise.</summary>
    public bool NetworkTesting { get; private set; } = true;

    /// <summary>This machine's addresses on its networks.</summary>
    public static List<string> IPv4 =>
    [
        .. from network in NetworkInterface.GetAllNetworkInterfaces()
           where network.NetworkInterfaceType is NetworkInterfaceType.Wireless80211 or NetworkInterfaceType.Ethernet
           from address in network.GetIPProperties().UnicastAddresses
           where address.Address.AddressFamily == AddressFamily.InterNetwork
           let text = address.Address.ToString()
           where !text.StartsWith("169.254.")   // given to itself, for want of a network
           select text
    ];

    public ZylNetworkManager()
    {
        var bridge = ZylDeviceBridge.Instance;
        bridge.RegisterEventHandler(this, ZylBridgeEventType.NativeFunctions);
        bridge.SendEvent(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.WiFiSSID));
        bridge.SendEvent(new(ZylBridgeEventType.NativeFunctions, (uint)ZylNativeFunctionKeys.WiFiBSSID));
        Application.Current.Scene.Tasks.Run(TestCarrier());
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        switch ((ZylNativeFunctionKeys)e.SubType)
        {
            case ZylNativeFunctionKeys.WiFiSSID:
                string ssid = data.Text();
                ZylThreading.DispatchOnMainThread(() => OnWiFiSSIDChanged(ssid == "" ? null : ssid));
                break;
            case ZylNativeFunctionKeys.WiFiBSSID:
                bssid = Standard(data.Text());   // at once: whoever hears of the name's change reads it
                break;
            case ZylNativeFunctionKeys.APPStatus when BinaryPrimitives.ReadInt32LittleEndian(data) == 0:
                ZylThreading.DispatchOnMainThread(OnBackground);
                break;
        }
    }

    static string? Standard(string bssid)
    {
        string[] parts = bssid.Split(':', '-');
        byte[] bytes = new byte[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!byte.TryParse(parts[i], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out bytes[i])) return null;
        return bytes.Length < 6 ? null : string.Join(':', bytes.Select(part => $"{part:x2}"));
    }

    void OnWiFiSSIDChanged(string? ssid)
    {
        Debuger.Log($"[VTL][Network] OnWiFiSSIDChanged: New SSID = {ssid ?? "[null]"}");
        if (ssid != SSID)
        {
            SSID = ssid;
            OnSSIDChanged?.Invoke(ssid);
        }
        TestNetwork();   // without Wi-Fi there may be a cable
    }

    void OnBackground()
    {
        SetReachable(false);
        NetworkTesting = true;
    }

    void TestNetwork()
    {
        Debuger.Log("[VTL][Network] Start Network Testing ...");
        NetworkTesting = true;
        var request = new HttpRequestMessage(HttpMethod.Get, ZylServerURLManager.GetURLString(ZylServerURL.CountryCode));
        test = ZylHttpService.Send(request, seconds: 5, work =>
        {
            if (work != test) return;   // the network has changed meanwhile
            bool reached = work is { Error: null, Result.Succeeded: true };
            Debuger.Log($"[VTL][Network] Network Test {(reached ? "ok" : "failed")} ....");
            SetReachable(reached);
        });
    }

    /// <summary>Minds cables: they have no name whose change would tell of them.</summary>
    IEnumerator<Wait> TestCarrier()
    {
        for (bool wasOnline = false; ;)
        {
            bool online = Outside.Current.IsOnline();
            if (!online) SetReachable(false);
            else if (!wasOnline) TestNetwork();
            wasOnline = online;
            yield return Wait.Seconds(1);
        }
    }

    void SetReachable(bool reachable)
    {
        test = null;
        NetworkTesting = false;
        if (reachable == InternetReachable) return;
        Debuger.Log($"[VTL][Network] Internet Reachability Changed: Reachable = {reachable}");
        InternetReachable = reachable;
        OnReachabilityChanged?.Invoke(reachable);
    }
}
