using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Wheelhouse.Bridge;

/// <summary>The network that this machine is on, and whether it leads to the internet. Events come on the main thread.</summary>
public sealed class ZylNetworkManager
{
    readonly ZylNetworkContext mContext = new();

    public static ZylNetworkManager DefaultManager => Application.Current.Part<ZylNetworkManager>();

    public event Action<string?>? OnSSIDChanged { add => mContext.SSIDChanged += value; remove => mContext.SSIDChanged -= value; }

    public event Action<bool>? OnReachabilityChanged
    {
        add => mContext.ReachabilityChanged += value;
        remove => mContext.ReachabilityChanged -= value;
    }

    /// <summary>The name of the Wi-Fi network; null when there is none.</summary>
    public string? SSID => mContext.SSID;

    /// <summary>The address of its access point, as in "00:1a:2b:03:04:05".</summary>
    public string? BSSID => mContext.BSSID;

    /// <summary>Whether this machine was on any network a second ago: the system is too slow to be asked in a frame.</summary>
    public bool IsOnline => mContext.IsOnline;

    public bool InternetReachable => mContext.InternetReachable;

    /// <summary>Whether it may soon turn out otherwise.</summary>
    public bool NetworkTesting => mContext.NetworkTesting;

    /// <summary>This machine's addresses on its networks.</summary>
    public static List<string> IPv4 =>
    [
        .. from network in NetworkInterface.GetAllNetworkInterfaces()
           where network.NetworkInterfaceType is NetworkInterfaceType.Wireless80211 or NetworkInterfaceType.Ethernet
           from address in network.GetIPProperties().UnicastAddresses
           where address.Address.AddressFamily == AddressFamily.InterNetwork
           let text = address.Address.ToString()
           where !text.StartsWith("169.254.")   // link-local: the machine has assigned it to itself
           select text
    ];
}
