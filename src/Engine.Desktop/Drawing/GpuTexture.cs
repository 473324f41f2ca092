using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework.Graphics;
using static Engine.Desktop.Sdl;

namespace Engine.Desktop;

/// <summary>
/// A picture on the GPU. Its memory is laid out here and not by MonoGame: with blue first, Mesa draws it without a GPU in a third of
/// the time, and new pixels are neither copied before nor wait for the GPU.
/// </summary>
unsafe class GpuTexture : ITexture
{
    const int Texture2D = 0x0DE1, Rgba = 0x1908, Bgra = 0x80E1, Byte = 0x1401;

    static readonly delegate* unmanaged<int, int, void> glBindTexture =
        (delegate* unmanaged<int, int, void>)SDL_GL_GetProcAddress("glBindTexture");
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> glTexImage2D =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)SDL_GL_GetProcAddress("glTexImage2D");
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> glTexSubImage2D =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)SDL_GL_GetProcAddress("glTexSubImage2D");

    public GpuTexture(Texture2D texture)
    {
        Texture = texture;
        Bind();
        glTexImage2D(Texture2D, 0, Rgba, Width, Height, 0, Bgra, Byte, null);
    }

    public Texture2D Texture { get; }
    public int Width => Texture.Width;
    public int Height => Texture.Height;

    public void Update(ReadOnlySpan<byte> rgba) => Update(0, 0, Width, Height, rgba);

    public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(rgba.Length, 4 * width * height);
        Bind();
        fixed (byte* pixels = rgba) glTexSubImage2D(Texture2D, 0, x, y, width, height, Rgba, Byte, pixels);
    }

    public virtual void Dispose() => Texture.Dispose();

    void Bind()
    {
        glBindTexture(Texture2D, Name(Texture));
        Texture.GraphicsDevice.Textures[0] = null; // else MonoGame believes that the last one is still bound
    }

    /// <summary>What OpenGL calls a texture of MonoGame.</summary>
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "glTexture")]
    static extern ref int Name(Texture texture);
}
