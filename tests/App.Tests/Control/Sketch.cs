using Engine;

namespace App.Tests.Control;

/// <summary>A graphics card that keeps what a camera's last picture was made of.</summary>
sealed class Sketch : IGraphics
{
    bool camera;

    public List<(Piece Geometry, Surface Surface)> Draws { get; } = [];

    /// <summary>What moves, lit for this picture.</summary>
    public Piece? Bodies => Draws.LastOrDefault(draw => draw.Surface == Surface.Solid).Geometry;

    public void Begin(ITarget? target, Color? clear = null)
    {
        camera = target is not null;
        if (camera) Draws.Clear();
    }

    public void Draw(in DrawCall call)
    {
        if (camera) Draws.Add(((Piece)call.Geometry, call.Surface));
    }

    public IGeometry CreateGeometry() => new Piece();
    public ITexture CreateTexture(int width, int height) => new Paper(width, height);
    public ITarget CreateTarget(int width, int height, int samples = 0) => new Paper(width, height, samples);
    public ILook CreateLook(string shader, params string[] values) => new PlainLook();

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

    sealed class PlainLook : ILook
    {
        public void Set(string name, System.Numerics.Vector4 value) { }
        public void Dispose() { }
    }

    public sealed record Paper(int Width, int Height, int Samples = 0) : ITarget
    {
        public void Update(ReadOnlySpan<byte> rgba) { }
        public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba) { }
        public void Read(Span<byte> rgba) { }
        public void Dispose() { }
    }
}
