using System.Buffers;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

namespace Engine.Desktop;

/// <summary>A picture on the GPU that can be drawn into.</summary>
sealed class GpuTarget(RenderTarget2D target) : GpuTexture(target), ITarget
{
    public RenderTarget2D Target => target;

    public void Read(Span<byte> rgba)
    {
        // Smoothed edges reach the texture only when drawing turns elsewhere.
        var device = target.GraphicsDevice;
        var current = device.GetRenderTargets();
        device.SetRenderTarget(null);
        int[] pixels = ArrayPool<int>.Shared.Rent(Width * Height);
        target.GetData(pixels, 0, Width * Height);
        MemoryMarshal.AsBytes(pixels.AsSpan(0, Width * Height)).CopyTo(rgba);
        ArrayPool<int>.Shared.Return(pixels);
        device.Textures[0] = null; // else MonoGame believes that the last one is still bound
        device.SetRenderTargets(current);
    }

    public override void Dispose()
    {
        // Where a picture was postponed, what was drawn to last is still bound
        var device = target.GraphicsDevice;
        if (device?.GetRenderTargets() is [var last] && last.RenderTarget == target) device.SetRenderTarget(null);
        base.Dispose();
    }
}
