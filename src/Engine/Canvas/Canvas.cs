using System.Numerics;

namespace Engine;

/// <summary>
/// Shows the nodes below it flat on the screen, in reference units: 1920 across on screens up to 16:9, 1080 down on wider ones.
/// Places in the world are pixels here, from the lower left corner.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>How often a picture is put together at most: enough for the atlas to grow to its largest size.</summary>
    const int MostPaintings = 4;

    readonly Picture picture = new();
    readonly Backdrop backdrop = new();
    IGeometry? geometry;
    int drawn;
    bool changed;

    /// <summary>How many of the picture's lowest batches lie in the backdrop already. Drawing them again would only cost time.</summary>
    int kept;

    public static Vector2 Reference => new(1920, 1080);

    /// <summary>The pixels of one unit of the canvas.</summary>
    public float Unit { get; private set; } = 1;

    /// <summary>The characters and shapes that its pictures share.</summary>
    internal Atlas Atlas => Scene.Atlas;

    /// <summary>Whether it shows something that moves by itself, such as a live picture.</summary>
    internal bool Moves { get; private set; }

    /// <summary>The first image that shows, where it hides all before it.</summary>
    internal Image? Ground
    {
        get
        {
            if (changed) field = Engine.Ground.Of(this);
            return field;
        }
    }

    /// <summary>Whether nothing of a node lies in the window, as of one that is scrolled away.</summary>
    internal bool IsOutside(Node node)
    {
        var (low, high) = node.ScreenBounds;
        return high.X <= 0 || high.Y <= 0 || low.X >= Scene.Screen.X || low.Y >= Scene.Screen.Y;
    }

    /// <summary>Whether a page above the image leaves nothing of it to be seen, and no other image has shown its texture lately.</summary>
    public bool Hides(Image image)
    {
        if (image.Texture is null || !LiesOver(image)) return false;
        foreach (var batch in picture.Batches)
            if (batch.Texture == image.Texture) return false;
        return true;
    }

    /// <summary>Whether a page above the image leaves nothing of it to be seen.</summary>
    internal bool LiesOver(Image image) => Ground is { } ground && image.Node.IsBefore(ground.Node);

    /// <summary>Has the picture put together anew, as after a change.</summary>
    public void Redraw()
    {
        changed = true;
        Scene.PictureChanged = true;
    }

    /// <summary>Makes the canvas as large as the screen.</summary>
    internal void Fit()
    {
        var screen = Scene.Screen;
        Unit = Math.Min(screen.X / Reference.X, screen.Y / Reference.Y);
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
    /// Once nothing has changed since the last picture, keeps what lies beneath the first thing that moves by itself, such as a robot.
    /// A single layer is as quick to draw again.
    /// </summary>
    protected override void OnDraw(IGraphics graphics)
    {
        if (changed || drawn != Atlas.Version || kept > 0) return;
        int still = picture.Batches.FindIndex(static batch => !batch.Still);
        if (still < 2) return;
        backdrop.Begin(graphics, Scene.Screen, Scene.IsLowest(this) ? Scene.Background : Color.Clear);
        Draw(graphics, 0, still);
        kept = still;
    }

    protected override void OnPaint(IGraphics graphics)
    {
        geometry ??= graphics.CreateGeometry();
        if (changed || drawn != Atlas.Version)
        {
            // Filling the atlas for this picture may move what an earlier part of it shows.
            for (int i = 0; i == 0 || drawn != Atlas.Version && i < MostPaintings; i++)
            {
                drawn = Atlas.Version;
                Painter.Paint(this, picture, graphics);
            }
            changed = false;
            kept = 0;
            Moves = picture.Batches.Exists(static batch => !batch.Still);
            geometry.Update(picture.Vertices, picture.Indices);
        }
        if (kept > 0) backdrop.Draw(graphics, Scene.IsLowest(this));
        Draw(graphics, kept, picture.Batches.Count);
    }

    void Draw(IGraphics graphics, int from, int to)
    {
        var texture = Atlas.Texture(graphics);
        var projection = Matrix4x4.CreateOrthographicOffCenter(0, Scene.Screen.X, 0, Scene.Screen.Y, -1, 1);
        for (int i = from; i < to; i++)
        {
            var batch = picture.Batches[i];
            graphics.Draw(new(geometry!, batch.First, batch.Count)
            {
                Texture = batch.Bare ? null : batch.Texture ?? texture,
                Look = batch.Look,
                Clip = batch.Clip,
                Surface = batch.Surface,
                Projection = projection,
            });
        }
    }

    protected override void OnDestroy()
    {
        geometry?.Dispose();
        backdrop.Dispose();
    }
}
