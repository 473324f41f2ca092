using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Wheelhouse.Battle;

/// <summary>This machine's addresses on its networks. To list them takes long, so that is done once, and again after a change.</summary>
sealed class OwnAddresses
{
    volatile Lazy<UnicastIPAddressInformation[]> listed = new(List);

    public OwnAddresses() => NetworkChange.NetworkAddressChanged += (_, _) => listed = new(List);

    public UnicastIPAddressInformation[] All => listed.Value;

    public bool Contains(IPAddress address) => Array.Exists(All, own => own.Address.Equals(address));

    static UnicastIPAddressInformation[] List() =>
    [
        .. from network in NetworkInterface.GetAllNetworkInterfaces()
           where network.OperationalStatus != OperationalStatus.Down
           from address in network.GetIPProperties().UnicastAddresses
           where address.Address.AddressFamily == AddressFamily.InterNetwork
           select address,
    ];
}
