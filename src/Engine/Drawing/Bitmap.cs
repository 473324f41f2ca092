using StbImageSharp;
using StbImageWriteSharp;

namespace Engine;

/// <summary>A picture in memory: four bytes a pixel, red first, opacity not multiplied in, rows from the top.</summary>
public sealed record Bitmap(int Width, int Height, byte[] Rgba)
{
    /// <summary>A damaged header can claim any size. Beyond a screenful, a picture must have the bytes for its pixels.</summary>
    const long Screenful = 1 << 20, PixelsPerByte = 1024, MostPixels = 1 << 26;

    /// <summary>Reads a PNG, JPEG, BMP or GIF; fails with <see cref="InvalidDataException"/> when it is none.</summary>
    public static Bitmap Read(byte[] file)
    {
        try
        {
            var size = ImageInfo.FromStream(new BoundedStream(file))!.Value;
            ArgumentOutOfRangeException.ThrowIfGreaterThan(
                Math.Abs((long)size.Width * size.Height), Math.Clamp(file.Length * PixelsPerByte, Screenful, MostPixels));
            var image = ImageResult.FromStream(new BoundedStream(file), StbImageSharp.ColorComponents.RedGreenBlueAlpha);
            return new(image.Width, image.Height, image.Data);
        }
        catch (Exception error)
        {
            throw new InvalidDataException("The file holds no picture that can be read", error);
        }
    }

    /// <summary>Reads back what a camera or the canvas has drawn.</summary>
    public static Bitmap Of(ITarget target)
    {
        byte[] pixels = new byte[target.Width * target.Height * 4];
        target.Read(pixels);
        return new(target.Width, target.Height, pixels);
    }

    /// <summary>A copy that is no larger than so many pixels either way; each pixel is the mean of those it stands for.</summary>
    public Bitmap Shrink(int most)
    {
        float scale = Math.Max(1, Math.Max(Width, Height) / (float)most);
        int width = Math.Max(1, (int)(Width / scale)), height = Math.Max(1, (int)(Height / scale));
        byte[] small = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                for (int part = 0; part < 4; part++)
                {
                    int sum = 0, count = 0;
                    for (int v = (int)(y * scale); v < (int)((y + 1) * scale); v++)
                        for (int u = (int)(x * scale); u < (int)((x + 1) * scale); u++, count++) sum += Rgba[(v * Width + u) * 4 + part];
                    small[(y * width + x) * 4 + part] = (byte)(sum / count);
                }
            }
        }
        return new(width, height, small);
    }

    /// <summary>Cuts out as much of the middle as has a shape, given as width divided by height.</summary>
    public Bitmap Crop(float shape)
    {
        int width = Math.Clamp((int)(Height * shape), 1, Width), height = Math.Clamp((int)(Width / shape), 1, Height);
        byte[] part = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
            Array.Copy(Rgba, ((y + (Height - height) / 2) * Width + (Width - width) / 2) * 4, part, y * width * 4, width * 4);
        return new(width, height, part);
    }

    public byte[] ToPng()
    {
        using var file = new MemoryStream();
        new ImageWriter().WritePng(Rgba, Width, Height, StbImageWriteSharp.ColorComponents.RedGreenBlueAlpha, file);
        return file.ToArray();
    }

    /// <param name="quality">From 1 to 100.</param>
    public byte[] ToJpeg(int quality = 75)
    {
        using var file = new MemoryStream();
        new ImageWriter().WriteJpg(Rgba, Width, Height, StbImageWriteSharp.ColorComponents.RedGreenBlueAlpha, file, quality);
        return file.ToArray();
    }

    /// <summary>Makes a texture of the picture.</summary>
    /// <param name="texture">One of the same size to fill, in place of a new one.</param>
    public ITexture ToTexture(IGraphics graphics, ITexture? texture = null)
    {
        texture ??= graphics.CreateTexture(Width, Height);
        texture.Update(Premultiplied());
        return texture;
    }

    /// <summary>The pixels with their opacity multiplied in; <see cref="Rgba"/> itself when all are opaque.</summary>
    internal byte[] Premultiplied()
    {
        byte[] pixels = Rgba;
        for (int i = 0; i < pixels.Length; i += 4)
        {
            int opacity = pixels[i + 3];
            if (opacity == 255) continue;
            if (pixels == Rgba) pixels = (byte[])Rgba.Clone();
            for (int part = i; part < i + 3; part++) pixels[part] = (byte)(pixels[part] * opacity / 255);
        }
        return pixels;
    }

    /// <summary>The decoder waits for the exact end of a file that is cut off, and for ever once it has skipped past that.</summary>
    sealed class BoundedStream(byte[] file) : MemoryStream(file)
    {
        public override long Seek(long offset, SeekOrigin origin) => Position = Math.Min(base.Seek(offset, origin), Length);
    }
}
