namespace Wheelhouse.Frame;

/// <summary>
/// What machines on the network have sent and nobody has taken yet. Anybody can send anything, so there is a limit for each sender,
/// far above what honest ones reach between two frames, and one for all. What exceeds them is dropped. Usable on any thread.
/// </summary>
public sealed class Inbox<T>
{
    const int MostOfOne = 16, Most = 512;

    readonly Queue<(string Sender, T Item)> waiting = [];
    readonly Dictionary<string, int> counts = [];
    readonly Lock gate = new();

    /// <summary>Takes an item in; false when it was dropped.</summary>
    public bool TryAdd(string sender, T item)
    {
        lock (gate)
        {
            int count = counts.GetValueOrDefault(sender);
            if (count == MostOfOne || waiting.Count == Most) return false;
            counts[sender] = count + 1;
            waiting.Enqueue((sender, item));
            return true;
        }
    }

    /// <summary>Hands out the oldest item, with its sender's address.</summary>
    public bool TryTake(out (string Sender, T Item) taken)
    {
        lock (gate)
        {
            if (!waiting.TryDequeue(out taken)) return false;
            if (--counts[taken.Sender] == 0) counts.Remove(taken.Sender);
            return true;
        }
    }
}
