using System.Collections;

namespace Engine;

/// <summary>A list that others may read. Walking through it allocates nothing; the default is an empty one.</summary>
public readonly struct Items<T>(List<T> items) : IReadOnlyList<T>
{
    static readonly List<T> none = [];

    List<T> All => items ?? none;

    public int Count => All.Count;
    public T this[int index] => All[index];
    public List<T>.Enumerator GetEnumerator() => All.GetEnumerator();
    public int IndexOf(T item) => All.IndexOf(item);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => All.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => All.GetEnumerator();
}
