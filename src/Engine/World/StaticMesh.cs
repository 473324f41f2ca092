namespace Engine;

/// <summary>Triangles that never change: uploaded once, their light in their colours.</summary>
public sealed class StaticMesh : Component, IVisible
{
    IGeometry? geometry;

    public Triangles? Triangles { get; set; }
    public Surface Surface { get; set; } = Surface.Solid;

    /// <summary>Whether haze takes the colours of what is far away; false for what keeps them, such as a backdrop.</summary>
    public bool Fogged { get; set; } = true;

    public void Show(Sight sight)
    {
        if (Triangles is null) return;
        if (geometry is null)
        {
            geometry = sight.CreateGeometry();
            geometry.Update(Triangles.Vertices, Triangles.Indices);
        }
        sight.Draw(geometry, Triangles.Indices.Length, Surface, Node.World, Fogged);
    }

    protected override void OnDestroy() => geometry?.Dispose();
}
