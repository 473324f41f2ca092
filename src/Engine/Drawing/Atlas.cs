using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// One texture for all characters and corners, with white in its own upper left corner for what is plain, so that a whole page is one draw.
/// It grows when it is full; whoever shows parts of it then looks them up again.
/// </summary>
public sealed class Atlas(IFonts fonts)
{
    const int Smallest = 1024, Largest = 4096, White = 4, RowsAtOnce = 4;

    /// <summary>Where a character's picture lies in the texture, its size in pixels and where it stands from the pen.</summary>
    internal readonly record struct Entry(Vector2 PlaceLow, Vector2 PlaceHigh, int Left, int Top, int Width, int Height);

    /// <summary>Where the picture of a corner lies.</summary>
    internal readonly record struct Corner(Entry Entry, float Outside, float Pixel);

    readonly Dictionary<(Font, int, float, float, Vector2), Entry> entries = [];
    readonly Dictionary<(float Radius, float Width, int Kind), Corner> corners = [];
    int size = Smallest, x = White + 1, y, rowHeight = White;

    /// <summary>A byte a pixel; made for the first picture.</summary>
    byte[]? covered;

    ITexture? texture;
    (int From, int To) changedRows = (0, Smallest);

    /// <summary>Changes when entries have moved.</summary>
    public int Version { get; private set; } = 1;

    /// <summary>A character at a size in pixels. Shifts are quarters of a pixel.</summary>
    /// <param name="rim">By how many pixels it is grown all around, and over how many more it then fades.</param>
    internal Entry Find(Font font, int character, float pixelSize, float shift, Vector2 rim = default)
    {
        var key = (font, character, pixelSize, shift, rim);
        if (entries.TryGetValue(key, out var entry)) return entry;
        var picture = fonts.Draw(font, character, pixelSize, shift);
        if (rim != default) picture = picture?.Grown(rim.X, rim.Y);
        return entries[key] = picture is null ? default
            : Place(picture.Width, picture.Height, picture.Coverage) with { Left = picture.Left, Top = picture.Top };
    }

    /// <summary>A corner's surface; all lengths are pixels.</summary>
    internal Corner Face(float radius) => Find((Rounded(radius), 0, 0), static key => CornerPicture.Face(key.Radius));

    internal Corner Line(float radius, float width) =>
        Find((Rounded(radius), Rounded(width), 1), static key => CornerPicture.Line(key.Radius, key.Width));

    internal Corner Soft(float radius, float blur, bool outwards) =>
        Find((Rounded(radius), Rounded(blur), outwards ? 3 : 2), static key => CornerPicture.Soft(key.Radius, key.Width, key.Kind == 3));

    internal Corner Tick(Vector2 size) =>
        Find((Rounded(size.X), Rounded(size.Y), 4), static key => CornerPicture.Tick(new(key.Radius, key.Width)));

    Corner Find((float, float, int) key, Func<(float Radius, float Width, int Kind), CornerPicture> draw)
    {
        if (corners.TryGetValue(key, out var corner)) return corner;
        var picture = draw(key);
        return corners[key] = new(Place(picture.Size, picture.Size, picture.Coverage), picture.Outside, picture.Pixel);
    }

    /// <summary>A size in steps of a quarter of a pixel: nobody sees a smaller difference.</summary>
    static float Rounded(float length) => MathF.Round(length * 4) / 4;

    internal ITexture Texture(IGraphics graphics)
    {
        if (texture?.Width != size)
        {
            texture?.Dispose();
            texture = graphics.CreateTexture(size, size);
            changedRows = (0, size);
        }
        if (changedRows.To > changedRows.From) Upload(texture);
        changedRows = (size, 0);
        return texture;
    }

    byte[] Covered => covered ??= WithWhite(size);

    void Upload(ITexture texture)
    {
        Span<uint> white = stackalloc uint[RowsAtOnce * size];
        for (int row = changedRows.From; row < changedRows.To; row += RowsAtOnce)
        {
            int rows = Math.Min(RowsAtOnce, changedRows.To - row);
            var part = Covered.AsSpan(row * size, rows * size);
            for (int i = 0; i < part.Length; i++) white[i] = part[i] * 0x01010101u;
            texture.Update(0, row, size, rows, MemoryMarshal.AsBytes(white[..part.Length]));
        }
    }

    Entry Place(int width, int height, byte[] coverage)
    {
        if (x + width + 1 > size)
        {
            x = 0;
            y += rowHeight + 1;
            rowHeight = 0;
        }
        if (y + height + 1 > size) Grow();
        for (int row = 0; row < height; row++) coverage.AsSpan(row * width, width).CopyTo(Covered.AsSpan((y + row) * size + x));
        changedRows = (Math.Min(changedRows.From, y), Math.Max(changedRows.To, y + height));
        var entry = new Entry(new Vector2(x, y + height) / size, new Vector2(x + width, y) / size, 0, 0, width, height);
        x += width + 1;
        rowHeight = Math.Max(rowHeight, height);
        return entry;
    }

    /// <summary>Begins a larger texture. At the largest size, only what is shown from now on has room.</summary>
    void Grow() => Clear(Math.Min(size * 2, Largest));

    /// <summary>Starts again: characters look different now, or have another size.</summary>
    internal void Clear(int size = Smallest)
    {
        this.size = size;
        covered = null;
        entries.Clear();
        corners.Clear();
        x = White + 1;
        y = 0;
        rowHeight = White;
        changedRows = (0, size);
        Version++;
    }

    internal void Dispose() => texture?.Dispose();

    static byte[] WithWhite(int size)
    {
        var pixels = new byte[size * size];
        for (int row = 0; row < White; row++) pixels.AsSpan(row * size, White).Fill(255);
        return pixels;
    }
}
