using System.Numerics;

namespace Engine;

/// <summary>A shadow or glow around a rectangle: how far down, how soft, and its colour.</summary>
public readonly record struct Shadow(float Down, float Blur, Color Color);

/// <summary>A rectangle: filled with a colour or a gradient, rounded, outlined, with a shadow, or showing a picture.</summary>
public sealed class Image : Graphic, IContent
{
    ITexture? own;
    string? asked;
    bool isStale;

    /// <summary>The colour at the lower edge, where it is not the same as at the upper one.</summary>
    public Color? Bottom { get; set => Set(ref field, value); }

    public float Radius { get; set => Set(ref field, value); }

    /// <summary>The width of the line along the inside of the edge.</summary>
    public float Outline { get; set => Set(ref field, value); }

    public Color OutlineColor { get; set => Set(ref field, value); }
    public Shadow Shadow { get; set => Set(ref field, value); }

    /// <summary>A picture in place of the colour, which then tints it; it has neither outline nor shadow.</summary>
    public ITexture? Texture { get; set => Set(ref field, value); }

    /// <summary>A picture from memory as the texture, which the image creates and disposes of.</summary>
    public Bitmap? Bitmap
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            // A texture of the same size is filled anew: making one for each picture of a long list wastes the driver's memory
            if (own?.Width != value?.Width || own?.Height != value?.Height) Forget();
            isStale = true;
            Changed();
        }
    }

    /// <summary>A picture file as the texture, by its path below the templates' folder. It is read once the image shows.</summary>
    public string? Source
    {
        get;
        set
        {
            field = value;
            if (Running) Fetch();
        }
    }

    /// <summary>The pixels along each edge of the picture that keep their size, one to a unit; only what lies between stretches.</summary>
    public float Slice { get; set => Set(ref field, value); }

    /// <summary>Whether that picture stays as it is, so that it needn't be drawn again each time.</summary>
    public bool Still { get; set => Set(ref field, value); }

    /// <summary>Whether a camera fills it: then it shows nothing until there is a picture, not its plain colour.</summary>
    internal bool IsScreen { get; set => Set(ref field, value); }

    /// <summary>Covers the rectangle without stretching the picture; what sticks out is cut off.</summary>
    public bool KeepAspect { get; set => Set(ref field, value); }

    /// <summary>A promise that nothing shows through the picture: without a GPU it is laid down much more quickly.</summary>
    public bool Opaque { get; set => Set(ref field, value); }

    /// <summary>Moves the picture right and up by parts of the rectangle. It grows just enough that no edge comes into view.</summary>
    public Vector2 Shift { get; set => Set(ref field, value); }

    /// <summary>How much of the width is shown, from the left.</summary>
    public float Fill { get; set => Set(ref field, Math.Clamp(value, 0, 1)); } = 1;

    /// <summary>A shader of its own for the picture.</summary>
    public ILook? Look { get; set => Set(ref field, value); }

    public float WantedWidth => Texture?.Width ?? 0;
    public float WantedHeight(float width) => Texture?.Height ?? 0;

    internal override void Prepare(IGraphics graphics)
    {
        if (Bitmap is null || !isStale) return;
        Texture = own = Bitmap.ToTexture(graphics, own);
        Still = true;
        isStale = false;
    }

    protected override void OnEnable() => Fetch();

    protected override void OnDestroy() => Bitmap = null;

    void Fetch()
    {
        if (asked == Source) return;
        string? path = asked = Source;
        if (path is null) Bitmap = null;
        else Scene.ReadPicture(path, picture => { if (asked == path && !Destroyed) Bitmap = picture; });
    }

    void Forget()
    {
        if (own is null) return;
        own.Dispose();
        Texture = own = null;
    }

    internal override ITexture? OwnTexture => Texture;
    internal override ILook? OwnLook => Look;
    internal override bool IsStill => Still || Texture is null && Look is null;
    internal override bool Covers => Opaque && Texture is not null && Radius == 0 && Color == Color.White;

    /// <summary>Whether it is nothing but a rectangle that hides all beneath it.</summary>
    internal bool IsSolid => this is { Radius: 0, Fill: 1, Color.A: 255 } && (Texture is not null ? Opaque
        : this is { IsScreen: false, Bottom: null or { A: 255 }, Outline: 0, Shadow.Blur: 0, Look: null, Bitmap: null });

    internal Brush Brush(Vector2 corner, Vector2 size)
    {
        if (Texture is null) return new(Color, Bottom ?? Color, corner, size);
        var (low, high) = Part(Texture, size);
        return new(Color, Color, corner, size) { PlaceLow = low, PlaceHigh = high };
    }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        size.X *= Fill;
        if (Texture is not null)
        {
            var brush = Brush(corner, size);
            if (Slice > 0) shape.Frame(corner, size, Slice, new(Texture.Width, Texture.Height), Color);
            else if (Covers) shape.Quad(corner, corner + size, brush.PlaceLow, brush.PlaceHigh, Color.Premultiplied);
            else shape.Picture(corner, size, Radius, brush);
            return;
        }
        if (IsScreen) return;
        if (Shadow.Blur > 0) shape.Shadow(corner, size, Radius, Shadow, covered: Color.A == 255);
        if (Color.A > 0 || Bottom is { A: > 0 }) shape.Box(corner, size, Radius, Brush(corner, size));
        if (Outline > 0) shape.Outline(corner, size, Radius, Outline, OutlineColor);
    }

    /// <summary>The part of the texture that shows.</summary>
    (Vector2 Low, Vector2 High) Part(ITexture texture, Vector2 size)
    {
        var part = Vector2.One;
        if (KeepAspect)
        {
            float wider = texture.Width * size.Y / (texture.Height * size.X);
            part = wider > 1 ? new(1 / wider, 1) : new(1, wider);
        }
        part /= 1 + 2 * Math.Max(Math.Abs(Shift.X), Math.Abs(Shift.Y));
        var low = (Vector2.One - part) / 2 - Shift * part;
        return (new(low.X, 1 - low.Y), new(low.X + part.X, 1 - low.Y - part.Y));
    }
}
