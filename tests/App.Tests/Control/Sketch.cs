using Engine;

namespace App.Tests.Control;

/// <summary>A graphics card that keeps what the last picture was made of.</summary>
sealed class Sketch : IGraphics
{
    public List<(Piece Geometry, Surface Surface)> Draws { get; } = [];

    /// <summary>What moves, lit for this picture.</summary>
    public Piece? Bodies => Draws.LastOrDefault(draw => draw.Surface == Surface.Solid).Geometry;

    public void Begin(ITarget? target, Color? clear = null) => Draws.Clear();
    public void Draw(in DrawCall call) => Draws.Add(((Piece)call.Geometry, call.Surface));
    public IGeometry CreateGeometry() => new Piece();
    public ITexture CreateTexture(int width, int height) => throw new NotSupportedException();
    public ITarget CreateTarget(int width, int height, int samples = 0) => throw new NotSupportedException();
    public ILook CreateLook(string shader, params string[] values) => throw new NotSupportedException();

    public sealed class Piece : IGeometry
    {
        readonly Vertex[] vertices = new Vertex[100_000];
        int count;

        public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, count);
        public int Triangles { get; private set; }

        public void Update(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
        {
            vertices.CopyTo(this.vertices);
            (count, Triangles) = (vertices.Length, indices.Length / 3);
        }

        public void Dispose() { }
    }
}
