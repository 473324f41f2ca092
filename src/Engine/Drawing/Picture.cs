using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Triangles that share a texture and a clip.</summary>
/// <param name="Still">Whether they look the same until the canvas changes.</param>
readonly record struct Batch(ITexture? Texture, ILook? Look, PixelArea? Clip, bool Still)
{
    public Surface Surface { get; init; }

    /// <summary>Whether they need no texture at all.</summary>
    public bool Bare { get; init; }

    public int First { get; init; }
    public int Count { get; init; }
}

/// <summary>What a canvas shows at the moment, as triangles in the order of drawing.</summary>
sealed class Picture
{
    readonly List<Vertex> vertices = [];
    readonly List<int> indices = [];
    readonly List<Batch> batches = [];

    public ReadOnlySpan<Vertex> Vertices => CollectionsMarshal.AsSpan(vertices);
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(indices);
    public List<Batch> Batches => batches;

    public void Clear()
    {
        vertices.Clear();
        indices.Clear();
        batches.Clear();
    }

    /// <summary>Room for more triangles; their indices count from the first of the new vertices.</summary>
    public Span<Vertex> Add(int count, ReadOnlySpan<int> triangles, Batch batch)
    {
        int firstVertex = vertices.Count, firstIndex = indices.Count;
        CollectionsMarshal.SetCount(vertices, firstVertex + count);
        CollectionsMarshal.SetCount(indices, firstIndex + triangles.Length);
        var added = CollectionsMarshal.AsSpan(indices)[firstIndex..];
        for (int i = 0; i < added.Length; i++) added[i] = triangles[i] + firstVertex;
        if (batches.Count > 0 && batches[^1] is var last && last with { First = 0, Count = 0 } == batch)
            batches[^1] = last with { Count = last.Count + triangles.Length };
        else batches.Add(batch with { First = firstIndex, Count = triangles.Length });
        return CollectionsMarshal.AsSpan(vertices)[firstVertex..];
    }
}
