namespace Wheelhouse.Frame;

/// <summary>
/// A ring of fixed size between one who writes and one who reads; who shares it between threads locks it.
/// When one overtakes the other, the other goes on one place past it.
/// </summary>
public sealed class BasicBuffer<T>(int capacity)
{
    readonly T[] data = new T[capacity];
    int writeIndex, readIndex;

    /// <summary>How many elements wait to be read.</summary>
    public int Available { get; private set; }

    public void Write(ReadOnlySpan<T> items)
    {
        foreach (var item in items)
        {
            data[writeIndex] = item;
            writeIndex = Next(writeIndex);
        }
        Available += items.Length;
        if (Available > capacity) (readIndex, Available) = (Next(writeIndex), capacity);
    }

    /// <summary>Always fills all of it: with what was there before, where too little waits.</summary>
    public void Read(Span<T> items)
    {
        foreach (ref var item in items)
        {
            item = data[readIndex];
            readIndex = Next(readIndex);
        }
        Available -= items.Length;
        if (Available < 0) (writeIndex, Available) = (Next(readIndex), 0);
    }

    public void Clear() => writeIndex = readIndex = Available = 0;

    int Next(int index) => (index + 1) % capacity;
}
