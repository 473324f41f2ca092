using System.Numerics;

namespace Engine;

/// <summary>Gathers the shapes of a canvas into one picture.</summary>
static class Painter
{
    readonly record struct State(float Alpha, float Light, PixelArea? Clip);

    public static void Paint(Canvas canvas, Picture picture, IGraphics graphics)
    {
        picture.Clear();
        Paint(canvas, picture, graphics, canvas.Node, new(1, 1, null));
    }

    static void Paint(Canvas canvas, Picture picture, IGraphics graphics, Node node, State state)
    {
        foreach (var part in node.Components)
            if (part is CanvasGroup group) state = state with { Alpha = state.Alpha * group.Alpha, Light = state.Light * group.Light };
        if (state.Alpha <= 0) return;
        foreach (var part in node.Components)
        {
            if (part is Graphic { Running: true } graphic)
            {
                graphic.Prepare(graphics);
                Add(picture, graphic, graphic.Shape(canvas), state);
            }
            else if (part is Mask { Running: true }) state = state with { Clip = Clip(node, state.Clip) };
        }
        if (state.Clip is { Width: 0 } or { Height: 0 }) return;
        foreach (var child in node.Children)
            if (child.Active) Paint(canvas, picture, graphics, child, state);
    }

    static void Add(Picture picture, Graphic graphic, Shape shape, State state)
    {
        if (shape.Indices.Length == 0) return;
        var world = graphic.Node.World;
        var from = shape.Vertices;
        bool plain = state is { Alpha: 1, Light: 1 };
        var to = picture.Add(from.Length, shape.Indices, graphic, state.Clip, plain && graphic.Covers ? Surface.Cover : Surface.Flat);
        var nudge = shape.OnPixels ? ToPixels(world, graphic.Node.Canvas!.Unit) : default;
        for (int i = 0; i < from.Length; i++)
            to[i] = new(Vector3.Transform(from[i].Position, world) + nudge, plain ? from[i].Color : Shade(from[i].Color, state), from[i].Place);
    }

    /// <summary>Characters were drawn for whole pixels, so upright text of the usual size is moved onto them.</summary>
    static Vector3 ToPixels(in Matrix4x4 world, float unit)
    {
        if (MathF.Abs(world.M11 - unit) > 0.001f || world.M12 != 0) return default;
        return new(MathF.Round(world.M41) - world.M41, MathF.Round(world.M42) - world.M42, 0);
    }

    static uint Shade(uint color, State state)
    {
        float opacity = state.Alpha, light = state.Alpha * state.Light;
        float a = (color >> 24) * opacity;
        uint Part(int shift) => (uint)Math.Min((color >> shift & 255) * light, a > 0 ? a : 255);
        return Part(0) | Part(8) << 8 | Part(16) << 16 | (uint)a << 24;
    }

    /// <summary>The rectangle of a node in pixels, within an outer clip.</summary>
    public static PixelArea Clip(Node node, PixelArea? outer)
    {
        var low = Vector2.Transform(node.Corner, node.World);
        var high = Vector2.Transform(node.Corner + node.Size, node.World);
        int left = (int)MathF.Round(low.X), bottom = (int)MathF.Round(low.Y), right = (int)MathF.Round(high.X), top = (int)MathF.Round(high.Y);
        if (outer is { } area)
        {
            (left, right) = (Math.Max(left, area.X), Math.Min(right, area.X + area.Width));
            (bottom, top) = (Math.Max(bottom, area.Y), Math.Min(top, area.Y + area.Height));
        }
        return new(left, bottom, Math.Max(0, right - left), Math.Max(0, top - bottom));
    }
}
