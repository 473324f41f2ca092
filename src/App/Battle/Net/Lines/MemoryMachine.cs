using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>One machine on a <see cref="MemoryNetwork"/>.</summary>
public sealed class MemoryMachine(MemoryNetwork network, string address) : IRoomNetwork
{
    public MemoryNetwork Network => network;
    public string Address => address;

    /// <summary>While this is set nothing reaches or leaves the machine, and its connections run into their timeout.</summary>
    public bool Cut { get; set; }

    /// <summary>The part of its packets in which one byte is changed.</summary>
    public double Damage { get; set; }

    /// <summary>Raised for each packet that it sends, with the peer.</summary>
    public event Action<int, byte[]>? Sent;

    public IRoomLine? Listen(string address, int port)
    {
        var line = new MemoryLine(this, port);
        return network.Hosts.TryAdd((Address, port), line) ? line : null;
    }

    public IRoomLine Connect(string address, int port)
    {
        var line = new MemoryLine(this, null);
        network.Hosts.GetValueOrDefault((address, port))?.Ask(line);
        return line;
    }

    public IRoomAir OpenAir(string address, int port) => new MemoryAir(this, port);

    /// <summary>All machines are on one network. Addresses that differ before their last number tell of others.</summary>
    public bool AreApart(string one, string other) => one[..one.LastIndexOf('.')] != other[..other.LastIndexOf('.')];

    /// <summary>A packet as it leaves the machine.</summary>
    internal byte[] Emit(int peer, ReadOnlySpan<byte> packet)
    {
        byte[] bytes = packet.ToArray();
        var random = network.Random;
        if (bytes.Length > 0 && random.NextDouble() < Damage) bytes[random.Next(bytes.Length)] ^= (byte)random.Next(1, 256);
        Sent?.Invoke(peer, bytes);
        return bytes;
    }
}
