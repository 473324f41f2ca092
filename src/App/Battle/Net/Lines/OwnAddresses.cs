using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Wheelhouse.Battle;

/// <summary>This machine's addresses on its networks. To list them takes long, so that is done once, and again after a change.</summary>
sealed class OwnAddresses
{
    volatile Lazy<UnicastIPAddressInformation[]> listed = NotYet();

    public OwnAddresses() => NetworkChange.NetworkAddressChanged += (_, _) => listed = NotYet();

    public UnicastIPAddressInformation[] All => listed.Value;

    public bool Contains(IPAddress address) => Array.Exists(All, own => own.Address.Equals(address));

    /// <summary>Whether two addresses are on different networks of this machine, so that they may belong to the same other one.</summary>
    public bool AreApart(IPAddress one, IPAddress other)
    {
        var all = All;
        return Array.Exists(all, own => Reaches(own, one)) && Array.Exists(all, own => Reaches(own, other))
            && !Array.Exists(all, own => Reaches(own, one) && Reaches(own, other));
    }

    /// <summary>The address that stands for everybody on the network of another address.</summary>
    public static IPAddress Broadcast(IPAddress address, IPAddress mask) =>
        new([.. address.GetAddressBytes().Zip(mask.GetAddressBytes(), static (bits, mask) => (byte)(bits | ~mask))]);

    static bool Reaches(UnicastIPAddressInformation own, IPAddress address) =>
        Broadcast(own.Address, own.IPv4Mask).Equals(Broadcast(address, own.IPv4Mask));

    /// <summary>A list that fails, since a network goes just then, is tried again.</summary>
    static Lazy<UnicastIPAddressInformation[]> NotYet() => new(List, LazyThreadSafetyMode.PublicationOnly);

    static UnicastIPAddressInformation[] List() =>
    [
        .. from network in NetworkInterface.GetAllNetworkInterfaces()
           from address in network.GetIPProperties().UnicastAddresses
           where address.Address.AddressFamily == AddressFamily.InterNetwork
           select address,
    ];
}
