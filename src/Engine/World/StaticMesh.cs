namespace Engine;

/// <summary>Triangles that never change: uploaded once, their light in their colours.</summary>
public sealed class StaticMesh : Component, IVisible
{
    IGeometry? geometry;

    public Triangles? Triangles { get; set; }
    public Surface Surface { get; set; } = Surface.Solid;

    public void Show(Sight sight)
    {
        if (Triangles is null) return;
        if (geometry is null)
        {
            geometry = sight.CreateGeometry();
            geometry.Update(Triangles.Vertices, Triangles.Indices);
        }
        sight.Draw(geometry, Triangles.Indices.Length, Surface, Node.World);
    }

    protected override void OnDestroy() => geometry?.Dispose();
}
