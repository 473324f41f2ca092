using System.Numerics;

namespace Engine;

public enum Align { Left, Center, Right }

/// <summary>A text on a canvas.</summary>
public sealed partial class Text : Graphic, IContent
{
    readonly TextFlow flow = new();
    string value = "";
    string? key;
    TextStyle style = new(Font.Regular, 26);

    public Text() => Hit = false;

    /// <summary>A text that is set stays as it is: it has no <see cref="Key"/> any more.</summary>
    public string Value
    {
        get => value;
        set
        {
            key = null;
            Show(value);
        }
    }

    /// <summary>The text as templates write it: itself, or "@" and a key.</summary>
    [Written("text")]
    internal string Source
    {
        set
        {
            if (value.StartsWith('@')) Key = value[1..];
            else Value = value;
        }
    }

    /// <summary>The text's name in the tables of all languages; its value follows the language.</summary>
    public string? Key
    {
        get => key;
        set
        {
            key = value;
            Translate();
        }
    }

    public Font Font { get => style.Font; set => Set(style with { Font = value }); }
    public float FontSize { get => style.Size; set => Set(style with { Size = value }); }

    /// <summary>Line height as a part of the font size.</summary>
    public float Line { get => style.Line; set => Set(style with { Line = value }); }

    public bool Wrap { get => style.Wrap; set => Set(style with { Wrap = value }); }
    public bool Indents { get => style.Indents; set => Set(style with { Indents = value }); }
    public bool Ellipsis { get => style.Ellipsis; set => Set(style with { Ellipsis = value }); }
    public bool Rich { get => style.Rich; set => Set(style with { Rich = value }); }
    public bool Digits { get => style.Digits; set => Set(style with { Digits = value }); }
    public Align Align { get; set => Set(ref field, value); }
    public Side Vertical { get; set => Set(ref field, value); } = Side.Middle;

    /// <summary>The size down to which a text shrinks that is too wide; 0 lets it stay as it is.</summary>
    public float Smallest { get; set => Set(ref field, value); }

    /// <summary>A soft copy beneath the characters.</summary>
    public Shadow Shadow { get; set => Set(ref field, value); }

    /// <summary>A text that shows as it is written where tags count, since an empty tag breaks up each that it holds.</summary>
    public static string Escape(string text) => text.Replace("<", "<<i></i>");

    public float WantedWidth => Measure(value);

    public float WantedHeight(float width)
    {
        flow.Arrange(Scene.Platform.Fonts, value, style with { Ellipsis = false }, width, 0);
        return flow.Lines.Length * style.Size * style.Line;
    }

    /// <summary>The width in which the text has lines about as long, and no more of them than in the widest one.</summary>
    internal float EvenWidth(float widest)
    {
        float height = WantedHeight(widest);
        bool keepsPhrases = flow.KeepsPhrases;
        float length = WantedWidth;
        if (length <= widest) return length;
        float width = length / MathF.Ceiling(length / widest);
        while (width < widest && (WantedHeight(width) > height || flow.KeepsPhrases != keepsPhrases)) width += 10;
        return width;
    }

    /// <summary>How wide a text would be here, unbroken.</summary>
    public float Measure(string text)
    {
        flow.Arrange(Scene.Platform.Fonts, text, style with { Wrap = false, Ellipsis = false }, 0, 0);
        return flow.Width;
    }

    /// <summary>Whether all of the text shows: nothing is cut off, shortened or hanging over the edge.</summary>
    public bool Fits
    {
        get
        {
            var fitting = Fitting(Node.Size);
            flow.Arrange(Scene.Platform.Fonts, value, fitting with { Ellipsis = false }, Node.Width, 0);
            return flow.Width <= Node.Width + 1
                && flow.Lines.Length * fitting.Size * fitting.Line <= Math.Max(Node.Height, fitting.Size * fitting.Line) + 1;
        }
    }

    internal void Translate()
    {
        if (key is not null && Node is not null) Show(Scene.Translate(key));
    }

    void Show(string text)
    {
        if (value == text) return;
        value = text;
        ChangedSize();
    }

    protected override void OnCreate() => Translate();

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        var style = Arrange(size);
        var metrics = Scene.Platform.Fonts.Metrics(style.Font);
        float line = style.Size * style.Line;
        float first = corner.Y + Top(style, size.Y) - (line + (metrics.Ascent - metrics.Descent) * style.Size) / 2;
        shape.OnPixels = true;
        if (Shadow.Blur > 0) Write(first - Shadow.Down, Shadow.Color, blur: Shadow.Blur);
        if (Edge > 0) Write(first, EdgeColor, Edge);
        Write(first, null);

        void Write(float baseline, Color? color, float edge = 0, float blur = 0)
        {
            foreach (var part in flow.Lines)
            {
                float x = corner.X + Start(part, size.X);
                foreach (var mark in flow.Marks(part))
                    shape.Character(InCell(mark), x, baseline, color ?? mark.Color ?? Color, edge, blur);
                baseline -= line;
            }
        }
    }

    /// <summary>A narrow digit stands in the middle of its cell.</summary>
    TextFlow.Mark InCell(TextFlow.Mark mark) => !Digits ? mark
        : mark with { X = mark.X + (mark.Advance - Scene.Platform.Fonts.Advance(mark.Font, mark.Character) * mark.Size) / 2 };

    TextStyle Arrange(Vector2 size)
    {
        var fitting = Fitting(size);
        flow.Arrange(Scene.Platform.Fonts, value, fitting, size.X, size.Y);
        return fitting;
    }

    /// <summary>Where a line begins, from the left edge.</summary>
    float Start(TextFlow.Line line, float width) => (width - line.Width) * (Align switch { Align.Left => 0, Align.Center => 0.5f, _ => 1 });

    /// <summary>Where the first line begins, from the lower edge.</summary>
    float Top(TextStyle style, float height)
    {
        float left = height - style.Size * style.Line * flow.Lines.Length;
        return height - (Vertical switch { Side.Start => 0, Side.Middle => left / 2, _ => left });
    }

    TextStyle Fitting(Vector2 size)
    {
        if (Smallest <= 0 || Smallest >= style.Size || style.Wrap) return style;
        float width = Measure(value);
        return width <= size.X + 0.5f ? style : style with { Size = Math.Max(Smallest, MathF.Floor(style.Size * size.X / width)) };
    }

    void Set(TextStyle changed)
    {
        if (style == changed) return;
        style = changed;
        ChangedSize();
    }
}
