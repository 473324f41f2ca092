using System.Numerics;

namespace Engine;

/// <summary>
/// What the engine needs of a graphics card. Vertices are premultiplied; clip space has y up and depth 0 to 1;
/// the implementation minds what its library wants instead. Everything here is called on the main thread.
/// </summary>
public interface IGraphics
{
    /// <summary>How many samples a camera's picture gets in any case: they cost a GPU nothing that anybody notices.</summary>
    int UsualSamples => 0;

    ITexture CreateTexture(int width, int height);

    /// <summary>A texture to draw into; more samples smooth the edges where the GPU can.</summary>
    /// <param name="flat">Whether no surface in it is <see cref="Surface.Solid"/>.</param>
    ITarget CreateTarget(int width, int height, int samples = 0, bool flat = false);

    IGeometry CreateGeometry();

    /// <summary>
    /// A look of its own for a picture: the body of a GLSL pixel shader and the names of the four-part values it reads.
    /// It finds the texture as "picture", the place in it as "place" and the vertex colour as "color", and sets "gl_FragColor".
    /// </summary>
    ILook CreateLook(string shader, params string[] values);

    /// <summary>
    /// What follows is drawn into this target, or into the window. A colour clears it first.
    /// The window has no depth: bodies are drawn into a target.
    /// </summary>
    void Begin(ITarget? target, Color? clear = null);

    void Draw(in DrawCall call);
}

/// <summary>A picture on the GPU. Rows run from the top; colours are premultiplied.</summary>
public interface ITexture : IDisposable
{
    int Width { get; }
    int Height { get; }
    void Update(ReadOnlySpan<byte> rgba);
    void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba);
}

/// <summary>A texture that a camera draws into.</summary>
public interface ITarget : ITexture
{
    void Read(Span<byte> rgba);
}

/// <summary>Triangles kept on the GPU between frames. The buffers only grow.</summary>
public interface IGeometry : IDisposable
{
    void Update(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices);
}

/// <summary>A shader with its values.</summary>
public interface ILook : IDisposable
{
    void Set(string name, Vector4 value);
}

/// <summary>How triangles meet what is already drawn.</summary>
public enum Surface
{
    /// <summary>The canvas: laid over, without depth.</summary>
    Flat,
    /// <summary>Bodies: they hide and are hidden; only faces wound clockwise to the eye are drawn.</summary>
    Solid,
    /// <summary>Shadows and lights: hidden by bodies, but hiding nothing.</summary>
    Glow,
    /// <summary>
    /// What takes the place of all beneath it: a texture as it is, or without one the vertex colours.
    /// Without a GPU a picture as large as the screen is laid down in a fifth of the time that <see cref="Flat"/> takes.
    /// </summary>
    Cover,
}

/// <summary>Colour that grows with the distance, from start to end in metres.</summary>
public readonly record struct Fog(Color Color, float Start, float End);

/// <summary>A rectangle in pixels, from the lower left corner.</summary>
public readonly record struct PixelArea(int X, int Y, int Width, int Height);

/// <summary>One piece of geometry drawn once.</summary>
public readonly record struct DrawCall(IGeometry Geometry, int FirstIndex, int IndexCount)
{
    public ITexture? Texture { get; init; }
    public Matrix4x4 View { get; init; } = Matrix4x4.Identity;
    public Matrix4x4 Projection { get; init; } = Matrix4x4.Identity;
    public Surface Surface { get; init; }
    public PixelArea? Clip { get; init; }
    public Fog? Fog { get; init; }
    public ILook? Look { get; init; }
}
