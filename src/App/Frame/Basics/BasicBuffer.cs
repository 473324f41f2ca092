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

    public int Capacity => capacity;

    public void Write(T item) => Write(new ReadOnlySpan<T>(in item));

    public void Write(ReadOnlySpan<T> items)
    {
        foreach (var item in items)
        {
            data[writeIndex] = item;
            writeIndex = Next(writeIndex);
        }
        Available += items.Length;
        if (Available > capacity)
        {
            readIndex = Next(writeIndex);
            Available = capacity;
        }
    }

    /// <summary>Fills the whole span: with what was there before, where too little waits.</summary>
    public void Read(Span<T> items)
    {
        foreach (ref var item in items)
        {
            item = data[readIndex];
            readIndex = Next(readIndex);
        }
        Available -= items.Length;
        if (Available < 0)
        {
            writeIndex = Next(readIndex);
            Available = 0;
        }
    }

    public T[] Read(int count)
    {
        var items = new T[count];
        Read(items);
        return items;
    }

    public T Read()
    {
        T item = default!;
        Read(new Span<T>(ref item));
        return item;
    }

    /// <summary>Reads at most so many of the elements that wait, and lets them go on waiting.</summary>
    public T[] Peek(int count) => [.. Enumerable.Range(readIndex, Math.Clamp(count, 0, Available)).Select(index => data[index % capacity])];

    public void Clear() => writeIndex = readIndex = Available = 0;

    int Next(int index) => (index + 1) % capacity;
}
