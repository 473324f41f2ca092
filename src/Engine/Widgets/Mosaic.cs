using System.Numerics;

namespace Engine;

/// <summary>
/// Draws the dark pixels of a small bitmap as sharp squares in the middle of its node. Each takes the same whole number of screen
/// pixels, as a bar code needs it.
/// </summary>
public sealed class Mosaic : Graphic
{
    public Mosaic() => Hit = false;

    public Bitmap? Bitmap { get; set => Set(ref field, value); }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        if (Bitmap is not { } bitmap) return;
        var cells = new Vector2(bitmap.Width, bitmap.Height);
        var room = size * shape.Unit / cells;
        float cell = Math.Max(1, MathF.Floor(Math.Min(room.X, room.Y)));
        var origin = Vector2.Round((corner + size / 2) * shape.Unit - cells * cell / 2);
        shape.OnPixels = true;
        for (int y = 0; y < bitmap.Height; y++)
        {
            for (int x = 0; x < bitmap.Width; x++)
            {
                int from = x;
                while (x < bitmap.Width && bitmap.Rgba[(y * bitmap.Width + x) * 4] < 128) x++;
                if (x > from) shape.Block(At(from, y + 1), At(x, y), Color);
            }
        }

        Vector2 At(int column, int row) => (origin + new Vector2(column, bitmap.Height - row) * cell) / shape.Unit;
    }
}
