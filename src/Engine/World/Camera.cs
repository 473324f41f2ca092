using System.Numerics;

namespace Engine;

/// <summary>Looks along its node's forward axis and draws what it sees into an image on a canvas.</summary>
public sealed class Camera : Component
{
    readonly Sight sight;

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

    /// <summary>Shows the picture, which has its size.</summary>
    public Image? Screen { get; set; }

    /// <summary>Smooths edges, where the card can.</summary>
    public int Samples { get; set; }

    /// <summary>The picture; null before the first one.</summary>
    public ITarget? Target { get; private set; }

    /// <summary>Turns to a point and stays upright.</summary>
    public void LookAt(Vector3 point)
    {
        var way = point - Node.WorldPosition;
        float across = new Vector2(way.X, way.Z).Length();
        Node.WorldRotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, across), 0);
    }

    /// <summary>From what the camera sees to the picture: x and y from −1 to 1, y up, once divided by the fourth part.</summary>
    public Matrix4x4 Projection(float aspect)
    {
        float height = MathF.Tan(float.DegreesToRadians(FieldOfView) / 2) * Math.Max(1, KeepWidthBelow / aspect);
        var projection = Matrix4x4.CreatePerspectiveLeftHanded(2 * Near * height * aspect, 2 * Near * height, Near, Far);
        projection.M32 = 2 * Shift;
        return projection;
    }

    protected override void OnDraw(IGraphics graphics)
    {
        if (Screen is not { Running: true, Node.Canvas: { } canvas }) return;
        var size = Screen.Node.Size * canvas.Unit;
        var (width, height) = ((int)size.X, (int)size.Y);
        if (width <= 0 || height <= 0) return;
        if (Target?.Width != width || Target.Height != height)
        {
            Target?.Dispose();
            Screen.Texture = Target = graphics.CreateTarget(width, height, Samples);
        }
        Draw(graphics, Target);
    }

    /// <summary>Draws what the camera sees now into any picture.</summary>
    public void Draw(IGraphics graphics, ITarget picture)
    {
        var eye = Matrix4x4.CreateFromQuaternion(Node.WorldRotation);
        eye.Translation = Node.WorldPosition;
        graphics.Begin(picture, Background);
        sight.Begin(graphics, eye, Projection((float)picture.Width / picture.Height));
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
        Target?.Dispose();
        sight.Dispose();
    }
}
