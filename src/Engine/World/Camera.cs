using System.Numerics;

namespace Engine;

/// <summary>Looks along its node's forward axis and draws what it sees into an image on a canvas, or straight into the window.</summary>
public sealed class Camera : Component
{
    readonly Sight sight;
    ITarget? target;
    (int Width, int Height, int Samples) made;

    public Camera() => sight = new(this);

    /// <summary>Degrees across the picture's height.</summary>
    public float FieldOfView { get; set; } = 50;

    /// <summary>Width over height: narrower pictures show more above and below instead of less at the sides.</summary>
    public float KeepWidthBelow { get; set; }

    public float Near { get; set; } = 0.02f;
    public float Far { get; set; } = 40;

    /// <summary>Moves the picture up by a part of its height, without turning the camera.</summary>
    public float Shift { get; set; }

    public Color Background { get; set; } = Color.Black;
    public Fog? Fog { get; set; }

    /// <summary>Falls on bodies that move; the others carry theirs.</summary>
    public Light Light { get; set; } = Light.None;

    /// <summary>Shows only this node and what is below it; null is everything.</summary>
    public Node? Subject { get; set; }

    /// <summary>Where the picture goes, in the image's own size; null is the window.</summary>
    public Image? Screen { get; set; }

    /// <summary>Smooths edges in the image, where the card can.</summary>
    public int Samples { get; set; }

    /// <summary>From the world to the picture: x and y from −1 to 1, y up, once divided by the fourth part.</summary>
    public Matrix4x4 Projection(float aspect)
    {
        float height = MathF.Tan(float.DegreesToRadians(FieldOfView) / 2) * Math.Max(1, KeepWidthBelow / aspect);
        var projection = Matrix4x4.CreatePerspectiveLeftHanded(2 * Near * height * aspect, 2 * Near * height, Near, Far);
        projection.M32 = 2 * Shift;
        return projection;
    }

    protected override void OnDraw(IGraphics graphics)
    {
        if (Screen is not { Running: true } screen) return;
        var size = screen.Node.Size * screen.Node.Canvas!.Unit;
        var wanted = ((int)size.X, (int)size.Y, Samples);
        if (wanted is not ( > 0, > 0, _)) return;
        if (made != wanted)
        {
            target?.Dispose();
            screen.Texture = target = graphics.CreateTarget(wanted.Item1, wanted.Item2, Samples);
            made = wanted;
        }
        graphics.Begin(target, Background);
        Draw(graphics, size.X / size.Y);
    }

    protected override void OnPaint(IGraphics graphics)
    {
        if (Screen is not null) return;
        graphics.Begin(Scene.Output, Background);
        Draw(graphics, Scene.Screen.X / Scene.Screen.Y);
    }

    void Draw(IGraphics graphics, float aspect)
    {
        var eye = Matrix4x4.CreateFromQuaternion(Node.WorldRotation);
        eye.Translation = Node.WorldPosition;
        sight.Begin(graphics, eye, Projection(aspect));
        Show(Subject ?? Scene.Root);
        sight.End();
    }

    void Show(Node node)
    {
        if (!node.Shown || node.Canvas is not null) return;
        var components = node.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is IVisible visible && components[i].Running) visible.Show(sight);
        for (int i = 0; i < node.Children.Count; i++) Show(node.Children[i]);
    }

    protected override void OnDestroy()
    {
        if (Screen is not null) Screen.Texture = null;
        target?.Dispose();
        sight.Dispose();
    }
}
