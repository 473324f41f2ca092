using System.Numerics;

namespace Engine;

/// <summary>Looks along its node's forward axis and draws what it sees into an image on a canvas.</summary>
public sealed class Camera : Component
{
    /// <summary>Milliseconds for a first picture, after which the next one waits a frame: driving doesn't stop for all of them.</summary>
    const int LongTime = 8;

    readonly Sight sight;
    (Matrix4x4 Eye, Matrix4x4 Projection) drawn;
    int smoothed;

    public Camera() => sight = new(this);

    /// <summary>Degrees across the picture's height.</summary>
    public float FieldOfView { get; set; } = 50;

    /// <summary>Width over height: narrower pictures show more above and below instead of less at the sides.</summary>
    public float KeepWidthBelow { get; set; }

    /// <summary>Half the height of what is seen, in metres, for a picture without perspective; 0 for one with.</summary>
    public float OrthographicSize { get; set; }

    public float Near { get; set; } = 0.02f;
    public float Far { get; set; } = 40;

    /// <summary>Moves the picture up by a part of its height, without turning the camera.</summary>
    public float Shift { get; set; }

    public Color Background { get; set; } = Color.Black;
    public Fog? Fog { get; set; }

    /// <summary>Falls on bodies that move; the others carry theirs.</summary>
    public Light Light { get; set; } = Light.None;

    /// <summary>Shows only this node and what is below it; null is everything but the subjects of other cameras.</summary>
    public Node? Subject
    {
        get;
        set
        {
            field = value;
            value?.IsSubject = true;
        }
    }

    /// <summary>Shows the picture, which has its size; nothing before the first one.</summary>
    public Image? Screen
    {
        get;
        set
        {
            field?.Texture = null;
            field?.IsScreen = false;
            field = value;
            value?.IsScreen = true;
            if (value is null || Target is null) return;
            value.Texture = Target;
            value.Still = Still;
        }
    }

    /// <summary>
    /// The image around the screen that the whole picture would fill; the screen shows the part that belongs to its place.
    /// </summary>
    public Image? Whole { get; set; }

    /// <summary>Whether nothing moves that it sees. Then it draws again only when it was moved itself, or its screen.</summary>
    public bool Still { get; set; }

    /// <summary>Whether nothing that it sees hides anything else. Its picture then takes half the memory.</summary>
    public bool Flat { get; set; }

    /// <summary>Smooths edges, where the GPU can.</summary>
    public int Samples { get; set; }

    /// <summary>The picture; null before the first one.</summary>
    public ITarget? Target { get; private set; }

    /// <summary>Frees the picture; the next one that is drawn is made anew.</summary>
    public void ReleaseTarget()
    {
        Screen?.Texture = null;
        Target?.Dispose();
        Target = null;
    }

    /// <summary>Turns to a point and stays upright.</summary>
    public void LookAt(Vector3 point)
    {
        var way = point - Node.WorldPosition;
        float across = new Vector2(way.X, way.Z).Length();
        Node.WorldRotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, across), 0);
    }

    /// <summary>Where a point appears in the whole picture: 0 is its lower left corner, 1 the upper right one.</summary>
    public Vector2 Locate(Vector3 point)
    {
        Matrix4x4.Invert(Eye, out var view);
        var seen = Vector4.Transform(point, view * Projection(Aspect));
        return (new Vector2(seen.X, seen.Y) / seen.W + Vector2.One) / 2;
    }

    /// <summary>Leads from what the camera sees to the picture: x and y from −1 to 1, y up, once divided by the fourth part.</summary>
    public Matrix4x4 Projection(float aspect)
    {
        if (OrthographicSize > 0)
            return Matrix4x4.CreateOrthographicLeftHanded(2 * OrthographicSize * aspect, 2 * OrthographicSize, Near, Far);
        float height = MathF.Tan(float.DegreesToRadians(FieldOfView) / 2) * Math.Max(1, KeepWidthBelow / aspect);
        var projection = Matrix4x4.CreatePerspectiveLeftHanded(2 * Near * height * aspect, 2 * Near * height, Near, Far);
        projection.M32 = 2 * Shift;
        return projection;
    }

    protected override void OnDraw(IGraphics graphics)
    {
        if (Screen is not { Running: true, Node.Canvas: { } canvas } || canvas.Hides(Screen)) return;
        bool isFirst = Target is null;
        if (isFirst && Still && canvas.IsOutside(Screen.Node)) return;
        if (isFirst && Scene.NextPicture.TakesLong && Scene.NextPicture.Postpone(isSeen: !canvas.LiesOver(Screen))) return;
        long began = Scene.Platform.Clock.GetTimestamp();
        var size = Screen.Node.Size * canvas.Unit;
        var (width, height) = ((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
        if (width <= 0 || height <= 0) return;
        var view = (Eye, Projection: Projection(Aspect) * Part());
        int samples = Math.Max(Math.Max(Samples, Scene.LeastSamples), graphics.UsualSamples);
        if (Target?.Width != width || Target.Height != height || smoothed != samples)
        {
            Target?.Dispose();
            smoothed = samples;
            Target = graphics.CreateTarget(width, height, samples, Flat);
            Screen.Texture = Target;
            Screen.Still = Still;
        }
        else if (Still && view == drawn)
        {
            return;
        }
        drawn = view;
        Screen.Opaque = Background.A == 255;
        Draw(graphics, Target, view.Projection);
        if (isFirst && Scene.Platform.Clock.GetElapsedTime(began).TotalMilliseconds > LongTime) Scene.NextPicture.TakesLong = true;
        if (Still) Screen.Node.Redraw();
    }

    /// <summary>Draws what the camera sees now into any picture.</summary>
    public void Draw(IGraphics graphics, ITarget picture) => Draw(graphics, picture, Projection((float)picture.Width / picture.Height));

    void Draw(IGraphics graphics, ITarget picture, in Matrix4x4 projection)
    {
        graphics.Begin(picture, Background);
        sight.Begin(graphics, Eye, projection);
        Show(Subject ?? Scene.Root);
        sight.End();
    }

    Matrix4x4 Eye => Matrix4x4.CreateFromQuaternion(Node.WorldRotation) with { Translation = Node.WorldPosition };

    float Aspect => (Whole ?? Screen)?.Node.Size is { Y: > 0 } size ? size.X / size.Y : 1;

    /// <summary>Leads from the whole picture to the part on the screen.</summary>
    Matrix4x4 Part()
    {
        if (Whole is null) return Matrix4x4.Identity;
        var (low, high) = Screen!.Node.ScreenBounds;
        var (wholeLow, wholeHigh) = Whole.Node.ScreenBounds;
        var times = (wholeHigh - wholeLow) / (high - low);
        var middle = (low + high - wholeLow - wholeHigh) / (high - low);
        return Matrix4x4.CreateScale(times.X, times.Y, 1) * Matrix4x4.CreateTranslation(-middle.X, -middle.Y, 0);
    }

    void Show(Node node)
    {
        if (!node.Shown || node.Canvas is not null || node.IsSubject && Subject is null) return;
        var components = node.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is IVisible visible && components[i].Running) visible.Show(sight);
        for (int i = 0; i < node.Children.Count; i++) Show(node.Children[i]);
    }

    protected override void OnDestroy()
    {
        ReleaseTarget();
        Screen = null;
        sight.Dispose();
    }
}
