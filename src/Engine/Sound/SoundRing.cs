namespace Engine;

/// <summary>Carries samples from one thread to one other. Neither of them waits or allocates; what doesn't fit is dropped.</summary>
public sealed class SoundRing(int capacity)
{
    readonly float[] samples = new float[capacity];
    long written, taken;

    /// <summary>Samples that have gone in since it was made.</summary>
    public long Written => Volatile.Read(ref written);

    /// <summary>Samples that have come out.</summary>
    public long Taken => Volatile.Read(ref taken);

    public int Free => capacity - (int)(Written - Taken);

    public void Write(ReadOnlySpan<float> block)
    {
        int count = Math.Min(block.Length, Free), at = (int)(written % capacity), first = Math.Min(count, capacity - at);
        block[..first].CopyTo(samples.AsSpan(at));
        block[first..count].CopyTo(samples);
        Volatile.Write(ref written, written + count);
    }

    /// <returns>How many samples there were; the rest of the block is left as it is.</returns>
    public int Read(Span<float> block)
    {
        int count = Math.Min(block.Length, capacity - Free), at = (int)(taken % capacity), first = Math.Min(count, capacity - at);
        samples.AsSpan(at, first).CopyTo(block);
        samples.AsSpan(0, count - first).CopyTo(block[first..]);
        Volatile.Write(ref taken, taken + count);
        return count;
    }
}
