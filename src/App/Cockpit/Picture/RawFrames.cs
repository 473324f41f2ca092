using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>One texture for frames of video that come as red, green and blue in memory.</summary>
sealed class RawFrames(IGraphics graphics) : IDisposable
{
    const int Width = 1280, Height = 720;
    public const int Length = Width * Height * 3;

    readonly ITexture texture = graphics.CreateTexture(Width, Height);
    readonly byte[] rgba = new byte[Width * Height * 4];

    public ITexture Load(ReadOnlySpan<byte> rgb)
    {
        for (int from = 0, to = 0; from < Length; from += 3, to += 4)
            (rgba[to], rgba[to + 1], rgba[to + 2], rgba[to + 3]) = (rgb[from], rgb[from + 1], rgb[from + 2], 255);
        texture.Update(rgba);
        return texture;
    }

    public void Dispose() => texture.Dispose();
}
