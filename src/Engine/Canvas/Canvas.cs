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
    int drawn;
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

    protected override void OnPaint(IGraphics graphics)
    {
        geometry ??= graphics.CreateGeometry();
        if (changed || drawn != Atlas.Version)
        {
            changed = false;
            Painter.Paint(this, picture);
            // Filling the atlas for this picture may have moved what an earlier part of it shows.
            if (drawn != Atlas.Version) Painter.Paint(this, picture);
            drawn = Atlas.Version;
            geometry.Update(picture.Vertices, picture.Indices);
        }
        var texture = Atlas.Texture(graphics);
        var projection = Matrix4x4.CreateOrthographicOffCenter(0, Scene.Screen.X, 0, Scene.Screen.Y, -1, 1);
        foreach (var batch in picture.Batches)
            graphics.Draw(new(geometry, batch.First, batch.Count)
            {
                Texture = batch.Texture ?? texture,
                Look = batch.Look,
                Clip = batch.Clip,
                Projection = projection,
            });
    }

    protected override void OnDestroy() => geometry?.Dispose();
}
