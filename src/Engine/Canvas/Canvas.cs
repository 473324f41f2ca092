using System.Numerics;

namespace Engine;

/// <summary>
/// Shows the nodes below it flat on the screen, in reference units: 1920 across on screens up to 16:9, 1080 down on wider ones.
/// Places in the world are pixels here, from the lower left corner.
/// </summary>
public sealed class Canvas : Component
{
    readonly Picture picture = new();
    IGeometry? geometry;
    ITarget? beneath;
    int drawn, kept;
    bool changed;

    public static Vector2 Reference => new(1920, 1080);

    /// <summary>Pixels of one unit.</summary>
    public float Unit { get; private set; } = 1;

    /// <summary>The characters and shapes that its pictures share.</summary>
    internal Atlas Atlas => Scene.Atlas;

    internal void Redraw()
    {
        changed = true;
        Scene.PictureChanged = true;
    }

    /// <summary>Makes the canvas as large as the screen.</summary>
    internal void Fit()
    {
        var screen = Scene.Screen;
        Unit = screen.X * Reference.Y > screen.Y * Reference.X ? screen.Y / Reference.Y : screen.X / Reference.X;
        Node.Scale = new(Unit, Unit, 1);
        Node.SizeDelta = screen / Unit;
        Node.WorldPosition = new(screen / 2, 0);
        Redraw();
    }

    protected override void OnCreate()
    {
        Node.JoinCanvas(this);
        Fit();
    }

    protected override void OnEnable() => Scene.Canvases.Add(this);
    protected override void OnDisable() => Scene.Canvases.Remove(this);

    /// <summary>
    /// Once nothing has changed since the last picture, what lies beneath the first thing that moves by itself, such as a camera's picture,
    /// is drawn into one of its own. A single layer is as quick to draw again.
    /// </summary>
    protected override void OnDraw(IGraphics graphics)
    {
        if (changed || drawn != Atlas.Version || kept > 0) return;
        var batches = picture.Batches;
        int still = 0;
        while (still < batches.Count - 1 && batches[still].Still) still++;
        if (still < 2) return;
        var (width, height) = ((int)Scene.Screen.X, (int)Scene.Screen.Y);
        if (beneath?.Width != width || beneath.Height != height)
        {
            beneath?.Dispose();
            beneath = graphics.CreateTarget(width, height);
        }
        graphics.Begin(beneath, Color.Clear);
        for (int i = 0; i < still; i++) Draw(graphics, batches[i]);
        kept = still;
    }

    protected override void OnPaint(IGraphics graphics)
    {
        geometry ??= graphics.CreateGeometry();
        if (changed || drawn != Atlas.Version)
        {
            (changed, kept) = (false, 0);
            Painter.Paint(this, picture);
            // Filling the atlas for this picture may have moved what an earlier part of it shows.
            if (drawn != Atlas.Version) Painter.Paint(this, picture);
            drawn = Atlas.Version;
            geometry.Update(picture.Vertices, picture.Indices);
        }
        var batches = picture.Batches;
        if (kept > 0) Draw(graphics, batches[^1] with { Texture = beneath });
        for (int i = kept; i < batches.Count - 1; i++) Draw(graphics, batches[i]);
    }

    void Draw(IGraphics graphics, in Batch batch) => graphics.Draw(new(geometry!, batch.First, batch.Count)
    {
        Texture = batch.Texture ?? Atlas.Texture(graphics),
        Look = batch.Look,
        Clip = batch.Clip,
        Projection = Matrix4x4.CreateOrthographicOffCenter(0, Scene.Screen.X, 0, Scene.Screen.Y, -1, 1),
    });

    protected override void OnDestroy()
    {
        geometry?.Dispose();
        beneath?.Dispose();
    }
}
