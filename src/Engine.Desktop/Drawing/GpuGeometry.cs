/*
 * Holds one mesh as a vertex and an index buffer, which GraphicsCard.Draw binds for each call.
 * Update copies new data in through pooled arrays, making a buffer anew only when the old one is
 * too small. Until the first Update with indices both buffers are null.
 */
using System.Buffers;
using System.Numerics;
using Microsoft.Xna.Framework.Graphics;

namespace Engine.Desktop;

/// <summary>Triangles on the GPU.</summary>
sealed class GpuGeometry(GraphicsDevice device) : IGeometry
{
    /// <summary>
    /// Offsets follow the fields of Vertex: 12 bytes of place, 4 of colour, then 8 of texture
    /// place. The usages are those that EffectFile gives to "position", "tint" and "spot", so all
    /// three must change together.
    /// </summary>
    static readonly VertexDeclaration layout = new(
        new VertexElement(0, VertexElementFormat.Vector3, VertexElementUsage.Position, 0),
        new VertexElement(12, VertexElementFormat.Color, VertexElementUsage.Color, 0),
        new VertexElement(16, VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 0));

    public DynamicVertexBuffer? Vertices { get; private set; }
    public DynamicIndexBuffer? Indices { get; private set; }

    public void Update(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        // Without indices the old contents stay in the buffers.
        if (indices.IsEmpty) return;
        // A missing buffer compares as false, so the negation also covers the first call.
        if (!(Vertices?.VertexCount >= vertices.Length))
        {
            Vertices?.Dispose();
            Vertices = new(device, layout, Capacity(vertices.Length), BufferUsage.WriteOnly);
        }
        if (!(Indices?.IndexCount >= indices.Length))
        {
            Indices?.Dispose();
            Indices = new(device, IndexElementSize.ThirtyTwoBits, Capacity(indices.Length), BufferUsage.WriteOnly);
        }
        var vertexCopy = ArrayPool<Vertex>.Shared.Rent(vertices.Length);
        vertices.CopyTo(vertexCopy);
        Vertices.SetData(vertexCopy, 0, vertices.Length, SetDataOptions.Discard);
        ArrayPool<Vertex>.Shared.Return(vertexCopy);

        int[] indexCopy = ArrayPool<int>.Shared.Rent(indices.Length);
        indices.CopyTo(indexCopy);
        Indices.SetData(indexCopy, 0, indices.Length, SetDataOptions.Discard);
        ArrayPool<int>.Shared.Return(indexCopy);
        device.Indices = null; // MonoGame forgets that it has bound these, and would draw other vertices with them
    }

    public void Dispose()
    {
        Vertices?.Dispose();
        Indices?.Dispose();
    }

    /// <summary>
    /// Rounding up, such as 5 to 8, spares a new buffer for each small growth.
    /// </summary>
    static int Capacity(int count) => (int)BitOperations.RoundUpToPowerOf2((uint)count);
}
