using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Triangles that share a texture and a clip.</summary>
/// <param name="Still">Whether they look the same until the canvas changes.</param>
/// <param name="Bare">Whether they need no texture at all.</param>
readonly record struct Batch(int First, int Count, ITexture? Texture, ILook? Look, PixelArea? Clip, bool Still, Surface Surface, bool Bare)
{
    public bool Takes(in Batch next) => (Texture, Look, Clip, Surface, Bare) == (next.Texture, next.Look, next.Clip, next.Surface, next.Bare);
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
    public Span<Vertex> Add(int count, ReadOnlySpan<int> triangles, Graphic graphic, PixelArea? clip, Surface surface)
    {
        int firstVertex = vertices.Count, firstIndex = indices.Count;
        CollectionsMarshal.SetCount(vertices, firstVertex + count);
        CollectionsMarshal.SetCount(indices, firstIndex + triangles.Length);
        var added = CollectionsMarshal.AsSpan(indices)[firstIndex..];
        for (int i = 0; i < added.Length; i++) added[i] = triangles[i] + firstVertex;
        var batch = new Batch(firstIndex, triangles.Length, graphic.OwnTexture, graphic.OwnLook, clip, graphic.IsStill, surface, graphic.IsBare);
        if (batches.Count > 0 && batches[^1] is var last && last.Takes(batch)) batches[^1] = last with { Count = last.Count + batch.Count };
        else batches.Add(batch);
        return CollectionsMarshal.AsSpan(vertices)[firstVertex..];
    }
}
