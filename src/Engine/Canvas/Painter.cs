using System.Numerics;

namespace Engine;

/// <summary>Gathers the shapes of a canvas into one picture.</summary>
struct Painter(Canvas canvas, Picture picture, IGraphics graphics)
{
    /// <param name="Unit">The pixels of one unit, which shapes are made for.</param>
    readonly record struct State(float Alpha, float Light, PixelArea? Clip, float Unit);

    /// <summary>The image that hides all before it: nothing is drawn until it has been reached.</summary>
    Graphic? ground = canvas.Ground;

    public static void Paint(Canvas canvas, Picture picture, IGraphics graphics)
    {
        picture.Clear();
        new Painter(canvas, picture, graphics).Paint(canvas.Node, new(1, 1, null, canvas.Unit));
    }

    void Paint(Node node, State state)
    {
        foreach (var part in node.Components)
        {
            if (part is CanvasGroup group) state = state with { Alpha = state.Alpha * group.Alpha, Light = state.Light * group.Light };
            else if (part is SharpScale) state = state with { Unit = state.Unit * node.Scale.X };
        }
        if (state.Alpha <= 0) return;
        foreach (var part in node.Components)
        {
            if (part == ground) ground = null;
            if (part is Mask { Running: true })
            {
                state = state with { Clip = Clip(node, state.Clip) };
            }
            else if (part is Graphic { Running: true } graphic && ground is null)
            {
                try { Add(graphic, state); }
                catch (Exception error) { canvas.Scene.Report(error); }
            }
        }
        if (state.Clip is { Width: 0 } or { Height: 0 }) return;
        var window = state.Clip is not null && node.Get<Stack>() is { Vertical: true } ? state.Clip : null;
        foreach (var child in node.Children)
            if (child.Active && !(window is { } area && IsScrolledAway(child, area))) Paint(child, state);
    }

    /// <summary>Whether a row of a list lies so far above or below what shows that not even its shadow reaches in.</summary>
    readonly bool IsScrolledAway(Node row, PixelArea window)
    {
        float shadow = 64 * canvas.Unit;
        var place = Clip(row, null);
        return !row.IgnoreLayout && (place.Y - shadow > window.Y + window.Height || place.Y + place.Height + shadow < window.Y);
    }

    readonly void Add(Graphic graphic, State state)
    {
        graphic.Prepare(graphics);
        var batch = new Batch(graphic.OwnTexture, graphic.OwnLook, state.Clip, graphic.IsStill)
        {
            Surface = graphic.Covers && state is { Alpha: 1, Light: 1 } ? Surface.Cover : Surface.Flat,
            Bare = graphic.IsBare,
        };
        if (state.Alpha >= 1 && graphic is Image image && Ground.Band(image) is { } band)
        {
            AddBand(image, band, state, batch);
            return;
        }
        var shape = graphic.Shape(canvas.Atlas, state.Unit);
        if (shape.Indices.Length == 0) return;
        var world = graphic.Node.World;
        var from = shape.Vertices;
        var to = picture.Add(from.Length, shape.Indices, batch);
        var nudge = shape.OnPixels ? ToPixels(world, state.Unit) : default;
        for (int i = 0; i < from.Length; i++)
            to[i] = new(Vector3.Transform(from[i].Position, world) + nudge, Shade(from[i].Color, state), from[i].Place);
    }

    /// <summary>
    /// Paints a band of an image on whole pixels, so that no seam shows between two, and in place of what lies beneath, which is much
    /// quicker.
    /// </summary>
    readonly void AddBand(Image image, PixelArea band, State state, Batch batch)
    {
        if (image.Texture is null) batch = batch with { Surface = Surface.Cover, Bare = true };
        var brush = image.Brush(new(band.X, band.Y), new(band.Width, band.Height));
        var corners = picture.Add(4, [0, 1, 2, 0, 2, 3], batch);
        for (int i = 0; i < corners.Length; i++)
        {
            var corner = brush.At(brush.Corner + brush.Size * new Vector2(i is 1 or 2 ? 1 : 0, i / 2));
            corners[i] = corner with { Color = Shade(corner.Color, state) };
        }
    }

    /// <summary>Characters were drawn for whole pixels, so upright text of the usual size is moved onto them.</summary>
    static Vector3 ToPixels(in Matrix4x4 world, float unit)
    {
        if (MathF.Abs(world.M11 - unit) > 0.001f || world.M12 != 0) return default;
        return new(MathF.Round(world.M41) - world.M41, MathF.Round(world.M42) - world.M42, 0);
    }

    static uint Shade(uint color, State state)
    {
        if (state is { Alpha: 1, Light: 1 }) return color;
        float opacity = state.Alpha, light = state.Alpha * state.Light;
        float a = (color >> 24) * opacity;
        uint Part(int shift) => (uint)Math.Min((color >> shift & 255) * light, a > 0 ? a : 255);
        return Part(0) | Part(8) << 8 | Part(16) << 16 | (uint)a << 24;
    }

    /// <summary>The rectangle of a node in pixels, within an outer clip.</summary>
    public static PixelArea Clip(Node node, PixelArea? outer)
    {
        var (low, high) = node.ScreenBounds;
        low = Vector2.Round(low);
        high = Vector2.Round(high);
        int left = (int)low.X, bottom = (int)low.Y, right = (int)high.X, top = (int)high.Y;
        if (outer is { } area)
        {
            left = Math.Max(left, area.X);
            right = Math.Min(right, area.X + area.Width);
            bottom = Math.Max(bottom, area.Y);
            top = Math.Min(top, area.Y + area.Height);
        }
        return new(left, bottom, Math.Max(0, right - left), Math.Max(0, top - bottom));
    }
}
