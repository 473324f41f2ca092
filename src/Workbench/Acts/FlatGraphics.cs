using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Wheelhouse.Workbench;

/// <summary>
/// Stands in for the GPU, of which a process has only one. Each picture has a single colour, and that of a camera's picture
/// tells where the camera looks: enough to follow a picture from the robot through a file to the screen.
/// </summary>
sealed class FlatGraphics : IGraphics
{
    /// <summary>What JPEG and video compression may change.</summary>
    const int Tolerance = 8;

    readonly List<Color> shown = [];
    Picture? target;

    /// <summary>The colour of what a camera drew last.</summary>
    public Color Camera { get; private set; }

    public static bool AreAlike(Color a, Color b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B) <= 3 * Tolerance;

    /// <summary>Whether the window has a picture of that colour, as large as a photo or a video.</summary>
    public bool Shows(Color color) => shown.Exists(other => AreAlike(color, other));

    public void Begin(ITarget? target, Color? clear = null)
    {
        this.target = (Picture?)target;
        if (target is null && clear is not null) shown.Clear();
    }

    public void Draw(in DrawCall call)
    {
        if (target is not null && call.Surface == Surface.Solid)
            Camera = target.Color = new((byte)(128 + 100 * call.View.M11), (byte)(128 + 100 * call.View.M31), 128);
        else if (target is null && call.Texture is Picture { Width: Virtual.VideoModule.Width } picture) shown.Add(picture.Color);
    }

    public ITexture CreateTexture(int width, int height) => new Picture(width, height);
    public ITarget CreateTarget(int width, int height, int samples = 0, bool flat = false) => new Picture(width, height);
    public IGeometry CreateGeometry() => new Unused();
    public ILook CreateLook(string shader, params string[] values) => new Unused();

    sealed class Picture(int width, int height) : ITarget
    {
        public int Width => width;
        public int Height => height;
        public Color Color { get; set; }

        public void Update(ReadOnlySpan<byte> rgba) => Color = new(rgba[0], rgba[1], rgba[2]);
        public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba) { }
        public void Read(Span<byte> rgba) => MemoryMarshal.Cast<byte, Color>(rgba).Fill(Color);
        public void Dispose() { }
    }

    sealed class Unused : IGeometry, ILook
    {
        public void Update(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices) { }
        public void Set(string name, Vector4 value) { }
        public void Dispose() { }
    }
}
