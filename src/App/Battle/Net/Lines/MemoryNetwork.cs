namespace Wheelhouse.Battle;

/// <summary>A local network in memory, for applications that are stepped on one thread. The same seed gives the same run.</summary>
public sealed class MemoryNetwork(TimeProvider clock, int seed = 1)
{
    int machines;

    /// <summary>Seconds that a packet takes from one machine to another.</summary>
    public (double Least, double Most) Delay { get; set; }

    /// <summary>The part of all packets that is lost. Reliable ones are sent again, and hold up those behind them.</summary>
    public double Loss { get; set; }

    internal Random Random { get; } = new(seed);
    internal Dictionary<(string Address, int Port), MemoryLine> Hosts { get; } = [];
    internal List<MemoryAir> Airs { get; } = [];
    internal DateTimeOffset Now => clock.GetUtcNow();

    /// <summary>One more machine, with the next address.</summary>
    public MemoryMachine Add() => new(this, $"10.0.0.{++machines}");

    internal bool Loses() => Random.NextDouble() < Loss;

    /// <summary>When a packet that is sent now arrives; null for never.</summary>
    internal DateTimeOffset? Arrival(bool reliable)
    {
        const double ResendMargin = 0.025;
        double seconds = double.Lerp(Delay.Least, Delay.Most, Random.NextDouble());
        while (Loses())
        {
            if (!reliable || seconds > Frame.IRoomLine.TimeoutSeconds) return null;
            seconds += Delay.Least + Delay.Most + ResendMargin;
        }
        return Now.AddSeconds(seconds);
    }
}
