using System.Numerics;

namespace Engine;

/// <summary>Triangles ready to be drawn. Emptied and filled again every frame without new memory.</summary>
public sealed class Triangles
{
    Vertex[] vertices = new Vertex[256];
    int[] indices = new int[512];
    int vertexCount, indexCount;

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, vertexCount);
    public ReadOnlySpan<int> Indices => indices.AsSpan(0, indexCount);

    public void Clear() => vertexCount = indexCount = 0;

    /// <summary>Room for new corners; the first of them has the number <paramref name="start"/>.</summary>
    public Span<Vertex> AddVertices(int count, out int start)
    {
        start = vertexCount;
        vertexCount += count;
        if (vertexCount > vertices.Length) Array.Resize(ref vertices, Math.Max(vertexCount, vertices.Length * 2));
        return vertices.AsSpan(start, count);
    }

    public Span<int> AddIndices(int count)
    {
        int start = indexCount;
        indexCount += count;
        if (indexCount > indices.Length) Array.Resize(ref indices, Math.Max(indexCount, indices.Length * 2));
        return indices.AsSpan(start, count);
    }

    /// <summary>Adds a body where it stands, lit for an eye at a point.</summary>
    public void Add(Mesh mesh, in Matrix4x4 place, in Light light, Vector3 eye = default, float dim = 1)
    {
        var to = AddVertices(mesh.Positions.Length, out int start);
        var indices = AddIndices(mesh.Indices.Length);
        for (int i = 0; i < indices.Length; i++) indices[i] = mesh.Indices[i] + start;

        // The light is turned into the body's own axes: cheaper than turning every normal out of them
        Matrix4x4.Invert(place, out var inside);
        var toLight = Vector3.Normalize(Vector3.TransformNormal(light.Direction, inside));
        var up = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitY, inside));
        var eyeInside = Vector3.Transform(eye, inside);
        var middle = (light.Above + light.Below) / 2;
        var span = (light.Above - light.Below) / 2;
        bool edged = light.Edge != Vector3.Zero;

        var (positions, normals, colors, shades) = (mesh.Positions, mesh.Normals, mesh.Colors, mesh.Shade);
        for (int i = 0; i < to.Length; i++)
        {
            var normal = normals[i];
            float height = Vector3.Dot(normal, up);
            var lit = colors[i] * (middle + span * height + light.Key * Math.Max(0, Vector3.Dot(normal, toLight))) * shades[i];
            if (edged)
            {
                float away = 1 - Math.Abs(Vector3.Dot(normal, Vector3.Normalize(eyeInside - positions[i])));
                lit += light.Edge * (away * away * away * Math.Max(0, 0.6f + height / 2));
            }
            to[i] = new(Vector3.Transform(positions[i], place), Color.Light(lit * dim, 1), default);
        }
    }
}
