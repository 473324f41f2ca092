/*
 * Takes the place of a graphics card in tests and keeps what it's told to draw instead of drawing
 * it. Begin decides where the following Draw calls go: to Draws for a picture in a target, to
 * Window otherwise, and it empties that list first. The Create methods hand out plain objects that
 * remember sizes, vertices or a value for tests to read.
 */
using Engine;

namespace App.Tests.Control;

/// <summary>A graphics card that keeps what a camera's last picture was made of.</summary>
sealed class Sketch : IGraphics
{
    /// <summary>
    /// Set by Begin and read by Draw, so each picture has to start with Begin.
    /// </summary>
    bool camera;

    /// <summary>
    /// Holds references, not copies: a Piece that is updated later shows its new content here too.
    /// Without a solid surface in it, Bodies is null.
    /// </summary>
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
        // Clear keeps the list's capacity, so drawing the same scene again allocates nothing,
        // which the memory tests rely on.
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
    public ITarget CreateTarget(int width, int height, int samples = 0) => new Paper(width, height, samples);
    public ILook CreateLook(string shader, params string[] values) => new PlainLook(shader);

    public sealed class Piece : IGeometry
    {
        /// <summary>
        /// Made once at a fixed size so that Update never allocates. More than 100,000 vertices
        /// make CopyTo throw.
        /// </summary>
        readonly Vertex[] vertices = new Vertex[100_000];
        int count;

        /// <summary>
        /// A view of the filled part only; behind count there may be leftovers of a larger update.
        /// </summary>
        public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, count);
        public int Triangles { get; private set; }

        public void Update(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
        {
            vertices.CopyTo(this.vertices);
            (count, Triangles) = (vertices.Length, indices.Length / 3);
        }

        public void Dispose() { }
    }

    public sealed class PlainLook(string shader) : ILook
    {
        public string Shader => shader;
        /// <summary>
        /// The value set last, whatever its name was.
        /// </summary>
        public System.Numerics.Vector4 Value { get; private set; }
        public void Set(string name, System.Numerics.Vector4 value) => Value = value;
        public void Dispose() { }
    }

    /// <summary>
    /// Serves as texture and as target. Being a record, two papers are equal if their sizes,
    /// samples and IsDisposed are.
    /// </summary>
    public sealed record Paper(int Width, int Height, int Samples = 0) : ITarget
    {
        public bool IsDisposed { get; private set; }
        public void Update(ReadOnlySpan<byte> rgba) { }
        public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba) { }
        /// <summary>
        /// Leaves the buffer as it was, so a picture read back has no content from here.
        /// </summary>
        public void Read(Span<byte> rgba) { }
        public void Dispose() => IsDisposed = true;
    }
}
