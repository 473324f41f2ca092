using System.Numerics;

namespace Engine;

/// <summary>A picture as large as the screen of layers that stand still, so that they needn't be drawn one by one each time.</summary>
sealed class Backdrop : IDisposable
{
    ITarget? target;
    IGeometry? screen;

    /// <summary>What is drawn from here on goes into the picture.</summary>
    public void Begin(IGraphics graphics, Vector2 size, Color beneath)
    {
        var (width, height) = ((int)size.X, (int)size.Y);
        if (target?.Width != width || target.Height != height)
        {
            target?.Dispose();
            target = graphics.CreateTarget(width, height, flat: true);
        }
        graphics.Begin(target, beneath);
    }

    /// <param name="lowest">Nothing lies beneath: then the picture can simply take its place, which is much quicker.</param>
    public void Draw(IGraphics graphics, bool lowest)
    {
        if (screen is null)
        {
            screen = graphics.CreateGeometry();
            screen.Update([Corner(-1, -1), Corner(1, -1), Corner(1, 1), Corner(-1, 1)], [0, 1, 2, 0, 2, 3]);
        }
        graphics.Draw(new(screen, 0, 6) { Texture = target, Surface = lowest ? Surface.Cover : Surface.Flat });
    }

    public void Dispose()
    {
        target?.Dispose();
        screen?.Dispose();
    }

    static Vertex Corner(int x, int y) => new(new(x, y, 0), Color.White.Premultiplied, new((1 + x) / 2, (1 - y) / 2));
}
