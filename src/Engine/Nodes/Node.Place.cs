using System.Numerics;

namespace Engine;

/// <summary>
/// Where a node is. On a canvas it is a rectangle:
/// anchors are parts of the parent's rectangle, the pivot is the point that is placed, turned
/// and scaled, y goes up. In space the same values are a plain transform; there sizes are zero.
/// </summary>
public sealed partial class Node
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), pos, sizeDelta, size;
    Vector3 scale = Vector3.One, localPosition;
    Quaternion rotation = Quaternion.Identity;
    Matrix4x4 world = Matrix4x4.Identity;
    float depth;

    // A node with a stale transform has only stale nodes below it, so marking can stop at the first one.
    bool stale = true;

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>The share of a stack's free room that the node takes.</summary>
    public float Flex { get; set => SetForStack(ref field, value); }

    /// <summary>Whether a stack leaves the node where it is.</summary>
    public bool IgnoreLayout { get; set => SetForStack(ref field, value); }

    /// <summary>The way from the anchors to the pivot, in units of the canvas.</summary>
    public Vector2 Pos { get => pos; set => Set(ref pos, value); }

    /// <summary>How much larger the rectangle is than the one between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set
        {
            if (sizeDelta == value) return;
            Set(ref sizeDelta, value);
            Layout.Changed(this);
        }
    }

    public Vector3 Scale { get => scale; set => Set(ref scale, value); }
    public Quaternion Rotation { get => rotation; set => Set(ref rotation, value); }

    /// <summary>The rectangle's size; setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get { Settle(); return size; }
        set => SizeDelta = value - ParentSize * (anchorMax - anchorMin);
    }

    public float Width { get => Size.X; set => Size = new(value, Size.Y); }
    public float Height { get => Size.Y; set => Size = new(Size.X, value); }

    /// <summary>The way from the parent's pivot to this one.</summary>
    public Vector3 LocalPosition
    {
        get { Settle(); return localPosition; }
        set
        {
            Set(ref depth, value.Z);
            Pos = new Vector2(value.X, value.Y) - FromAnchors;
        }
    }

    /// <summary>Leads from the node's own space to the world: metres in space, pixels on a canvas.</summary>
    public Matrix4x4 World
    {
        get { Settle(); return world; }
        private set
        {
            if (Parent is null || !Matrix4x4.Invert(Parent.World, out var inverse)) inverse = Matrix4x4.Identity;
            if (!Matrix4x4.Decompose(value * inverse, out var newScale, out var newRotation, out var place)) return;
            Scale = newScale;
            Rotation = newRotation;
            LocalPosition = place;
        }
    }

    public Vector3 WorldPosition
    {
        get => World.Translation;
        set => LocalPosition = Parent is not null && Matrix4x4.Invert(Parent.World, out var inverse)
            ? Vector3.Transform(value, inverse) : value;
    }

    public Quaternion WorldRotation
    {
        get => Parent is null ? rotation : Parent.WorldRotation * rotation;
        set => Rotation = Parent is null ? value : Quaternion.Inverse(Parent.WorldRotation) * value;
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, WorldRotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, WorldRotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, WorldRotation);

    /// <summary>
    /// Degrees: a positive x tilts the front down, a positive y turns it right, a positive z lifts the right side.
    /// Turned about y first, then about x, then about z.
    /// </summary>
    public static Quaternion Turned(float x, float y, float z = 0) =>
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(y), float.DegreesToRadians(x), float.DegreesToRadians(z));

    /// <summary>The turn on the canvas in degrees, counter-clockwise.</summary>
    public float Turn
    {
        get => float.RadiansToDegrees(2 * MathF.Atan2(rotation.Z, rotation.W));
        set => Rotation = Turned(0, 0, value);
    }

    /// <summary>The lower left corner, from the pivot.</summary>
    public Vector2 Corner => -pivot * Size;

    /// <summary>The lower left and the upper right corner on the screen, in pixels.</summary>
    public (Vector2 Low, Vector2 High) ScreenBounds => (Vector2.Transform(Corner, World), Vector2.Transform(Corner + Size, World));

    /// <summary>Puts the rectangle at a place inside its parent, counted from the parent's upper left corner, y down.</summary>
    public void Place(float x, float y, float width, float height)
    {
        AnchorMin = Vector2.UnitY;
        AnchorMax = Vector2.UnitY;
        SizeDelta = new(width, height);
        Pos = new(x + pivot.X * width, -y - (1 - pivot.Y) * height);
    }

    /// <summary>Stretches the rectangle over its parent, less a margin on each side.</summary>
    public void Fill(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new(-2 * margin);
        Pos = (pivot - new Vector2(0.5f)) * -2 * margin;
    }

    /// <summary>A point of the screen in this node's own space.</summary>
    public Vector2 ToLocal(Vector2 screen) =>
        Matrix4x4.Invert(World, out var inverse) ? Vector2.Transform(screen, inverse) : new(float.NaN);

    /// <summary>Whether a point of the screen lies in the rectangle.</summary>
    public bool Contains(Vector2 screen)
    {
        var inside = ToLocal(screen) - Corner;
        return inside.X >= 0 && inside.Y >= 0 && inside.X <= size.X && inside.Y <= size.Y;
    }

    Vector2 ParentSize => Parent?.Size ?? default;

    /// <summary>The way from the parent's pivot to the point that <see cref="Pos"/> counts from.</summary>
    Vector2 FromAnchors => Parent is null ? default : ParentSize * (anchorMin + (anchorMax - anchorMin) * pivot - Parent.pivot);

    void Set<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        Moved();
    }

    void SetForStack<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        Layout.Changed(this);
    }

    void Moved()
    {
        Redraw();
        MarkStale();
    }

    void MarkStale()
    {
        if (stale) return;
        stale = true;
        foreach (var child in children) child.MarkStale();
    }

    void Settle()
    {
        if (!stale) return;
        Parent?.Settle();
        size = sizeDelta + ParentSize * (anchorMax - anchorMin);
        localPosition = new(pos + FromAnchors, depth);
        world = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(localPosition);
        if (Parent is not null) world *= Parent.world;
        stale = false;
    }
}
