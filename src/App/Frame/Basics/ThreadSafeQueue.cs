namespace Wheelhouse.Frame;

/// <summary>A queue for several threads. Over-full, it drops its oldest element; empty, it gives the default value.</summary>
public sealed class ThreadSafeQueue<T>
{
    const int maxCapacity = 100;

    readonly Lock @lock = new();
    readonly Queue<T> queue = [];

    public int Size
    {
        get { lock (@lock) return queue.Count; }
    }

    public void Enqueue(T item)
    {
        lock (@lock)
        {
            if (queue.Count > maxCapacity) queue.Dequeue();
            queue.Enqueue(item);
        }
    }

    public T? Dequeue()
    {
        lock (@lock) return queue.TryDequeue(out var item) ? item : default;
    }

    public T? Peek()
    {
        lock (@lock) return queue.TryPeek(out var item) ? item : default;
    }

    public void Clear()
    {
        lock (@lock) queue.Clear();
    }
}
