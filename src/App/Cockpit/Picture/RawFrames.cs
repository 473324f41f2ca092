/*
 * Widens three-byte pixels to four in a reused buffer and uploads them to a single texture, so
 * each Load overwrites the frame returned before.
 */
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>One texture for frames of video that come as red, green and blue in memory.</summary>
sealed class RawFrames(IGraphics graphics) : IDisposable
{
    const int Width = 1280, Height = 720;
    public const int Length = Width * Height * 3;

    readonly ITexture mRawVideoTexture = graphics.CreateTexture(Width, Height);
    readonly byte[] mBytes = new byte[Width * Height * 4];

    public ITexture Load(ReadOnlySpan<byte> rgb)
    {
        // Pixel 1 is read from bytes 3 to 5 and written to 4 to 7, the last being full opacity.
        // Input shorter than Length throws.
        for (int from = 0, to = 0; from < Length; from += 3, to += 4)
        {
            mBytes[to] = rgb[from];
            mBytes[to + 1] = rgb[from + 1];
            mBytes[to + 2] = rgb[from + 2];
            mBytes[to + 3] = 255;
        }
        mRawVideoTexture.Update(mBytes);
        return mRawVideoTexture;
    }

    public void Dispose() => mRawVideoTexture.Dispose();
}
