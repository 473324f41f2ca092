/*
 * Puts each announcement straight into the inboxes of the airs on the sender's port, its own
 * included, where TryHear finds it. An air is on the network's list from its constructor until
 * Dispose.
 */
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Announcements on a <see cref="MemoryNetwork"/>. They arrive at once or never.</summary>
sealed class MemoryAir : IRoomAir
{
    readonly Inbox<byte[]> heard = new();
    readonly MemoryMachine machine;
    readonly int port;

    public MemoryAir(MemoryMachine machine, int port)
    {
        (this.machine, this.port) = (machine, port);
        machine.Network.Airs.Add(this);
    }

    public void Announce(byte[] text)
    {
        // Loss is drawn for each hearer separately, so one announcement may reach some and miss
        // others.
        if (machine.Cut) return;
        foreach (var air in machine.Network.Airs)
            if (air.port == port && !air.machine.Cut && !machine.Network.Loses()) air.heard.TryAdd(machine.Address, text);
    }

    public bool TryHear(out (string Address, byte[] Text) heard) => this.heard.TryTake(out heard);

    public void Dispose() => machine.Network.Airs.Remove(this);
}
