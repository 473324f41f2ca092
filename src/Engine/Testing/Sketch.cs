using System.Numerics;

namespace Engine;

/// <summary>
/// A graphics card that only keeps what the last pictures were made of. With it a scene without a window goes through all that drawing
/// asks of it.
/// </summary>
public sealed class Sketch : IGraphics
{
    bool camera;

    /// <summary>What the last picture of a camera was made of.</summary>
    public List<(Piece Geometry, Surface Surface)> Draws { get; } = [];

    /// <summary>What the last picture of the window was made of.</summary>
    public List<DrawCall> Window { get; } = [];

    /// <summary>How many pictures were drawn into targets.</summary>
    public int Pictures { get; set; }

    /// <summary>What moves, lit for this picture.</summary>
    public Piece? Bodies => Draws.LastOrDefault(draw => draw.Surface == Surface.Solid).Geometry;

    public void Begin(ITarget? target, Color? clear = null)
    {
        camera = target is not null;
        if (camera) Pictures++;
        if (camera) Draws.Clear();
        else Window.Clear();
    }

    public void Draw(in DrawCall call)
    {
        if (camera) Draws.Add(((Piece)call.Geometry, call.Surface));
        else Window.Add(call);
    }

    public IGeometry CreateGeometry() => new Piece();
    public ITexture CreateTexture(int width, int height) => new Paper(width, height);
    public ITarget CreateTarget(int width, int height, int samples = 0, bool flat = false) => new Paper(width, height, samples);
    public ILook CreateLook(string shader, params string[] values) => new PlainLook(shader);

    public sealed class Piece : IGeometry
    {
        Vertex[] vertices = [];
        int count;

        public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, count);
        public int Triangles { get; private set; }

        public void Update(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
        {
            if (vertices.Length > this.vertices.Length) this.vertices = new Vertex[Math.Max(vertices.Length, 2 * this.vertices.Length)];
            vertices.CopyTo(this.vertices);
            (count, Triangles) = (vertices.Length, indices.Length / 3);
        }

        public void Dispose() { }
    }

    public sealed class PlainLook(string shader) : ILook
    {
        public string Shader => shader;
        public Vector4 Value { get; private set; }
        public void Set(string name, Vector4 value) => Value = value;
        public void Dispose() { }
    }

    public sealed record Paper(int Width, int Height, int Samples = 0) : ITarget
    {
        public bool IsDisposed { get; private set; }
        public void Update(ReadOnlySpan<byte> rgba) { }
        public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba) { }
        public void Read(Span<byte> rgba) { }
        public void Dispose() => IsDisposed = true;
    }
}
