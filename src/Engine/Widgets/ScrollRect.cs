using System.Numerics;

namespace Engine;

/// <summary>Moves content that is larger than its rectangle: by dragging, by the wheel, and to what keyboard or gamepad reach.</summary>
public sealed class ScrollRect : Component, IDrag, IScroll
{
    const float Friction = 0.05f, Slowest = 8, ShortestThumb = 48;

    Vector2 velocity, offset;
    bool dragged;

    /// <summary>The path of the node that moves.</summary>
    public string Content { get; set; } = "Content";

    /// <summary>The path of the bar's thumb; it shows where one is.</summary>
    public string Thumb { get; set; } = "Bar/Thumb";

    /// <summary>How far a notch of the wheel moves.</summary>
    public float WheelStep { get; set; } = 112;

    /// <summary>How far from the edge <see cref="Show"/> brings a node.</summary>
    public float Margin { get; set; } = 16;

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    public event Action? Scrolled;

    /// <summary>How far the content has moved, right and down from its upper left corner.</summary>
    public Vector2 Offset
    {
        get => offset;
        set
        {
            var kept = Vector2.Clamp(value, Vector2.Zero, Furthest);
            if (offset == kept) return;
            offset = kept;
            Place();
            Scrolled?.Invoke();
        }
    }

    /// <summary>Units a second.</summary>
    public Vector2 Velocity { get => velocity; set => velocity = value; }

    internal Vector2 Furthest
    {
        get
        {
            if (Node.Find(Content) is not { } content) return default;
            var over = Vector2.Max(content.Size - Node.Size, Vector2.Zero);
            return new(Horizontal ? over.X : 0, Vertical ? over.Y : 0);
        }
    }

    /// <summary>Moves just so far that a node in the content is seen whole.</summary>
    public void Show(Node node)
    {
        var low = Node.ToLocal(node.ScreenBounds.Low) - Node.Corner;
        var high = Node.ToLocal(node.ScreenBounds.High) - Node.Corner;
        float margin = Margin;
        float down = low.Y < margin ? margin - low.Y
            : high.Y > Node.Height - margin ? Node.Height - margin - high.Y
            : 0;
        float right = low.X < margin ? low.X - margin
            : high.X > Node.Width - margin ? high.X - Node.Width + margin
            : 0;
        velocity = default;
        Offset += new Vector2(right, down);
    }

    public void DragBegin(PointerEvent e)
    {
        dragged = true;
        velocity = default;
    }

    public void Drag(PointerEvent e)
    {
        var moved = Moved(e.Delta / (Node.Canvas?.Unit ?? 1));
        Offset += moved;
        velocity = Vector2.Lerp(velocity, moved / Engine.Scene.FrameSeconds, 0.5f);
    }

    public void DragEnd(PointerEvent e) => dragged = false;

    public void Scroll(Vector2 notches)
    {
        velocity = default;
        Offset += new Vector2(Vertical ? notches.X : notches.X - notches.Y, -notches.Y) * WheelStep;
    }

    protected override void OnEnable() => Place();

    protected override void OnDisable()
    {
        dragged = false;
        velocity = default;
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (dragged)
        {
            velocity *= 0.8f;
        }
        else if (velocity != default)
        {
            Offset += velocity * seconds;
            velocity *= MathF.Pow(Friction, seconds);
            if (velocity.Length() < Slowest) velocity = default;
        }
        var kept = Vector2.Clamp(offset, Vector2.Zero, Furthest);
        if (kept != offset) Offset = kept;
        PlaceThumb();
    }

    static Vector2 Moved(Vector2 pointer) => new(-pointer.X, pointer.Y);

    void Place()
    {
        if (Node.Find(Content) is not { } content) return;
        var corner = new Vector2(-offset.X, offset.Y);
        var size = content.Size;
        if (Vertical)
        {
            content.AnchorMin = content.AnchorMin with { Y = 1 };
            content.AnchorMax = content.AnchorMax with { Y = 1 };
            // The upper left corner is what stays in place while the content grows.
            content.Pivot = new(content.Pivot.X, 1);
            content.Size = size;
        }
        content.Pos = new(Horizontal ? corner.X + content.Pivot.X * size.X : content.Pos.X, Vertical ? corner.Y : content.Pos.Y);
    }

    void PlaceThumb()
    {
        if (Node.Find(Thumb) is not { Parent: { } bar } thumb || Node.Find(Content) is not { } content) return;
        float all = content.Height, seen = Node.Height;
        bar.Active = all > seen + 1;
        if (!bar.Active) return;
        float part = Math.Clamp(ShortestThumb / seen, seen / all, 1), top = 1 - (1 - part) * offset.Y / (all - seen);
        thumb.AnchorMin = new(0, top - part);
        thumb.AnchorMax = new(1, top);
        thumb.SizeDelta = default;
        thumb.Pos = default;
    }
}
