namespace Engine;

/// <summary>How a text is set.</summary>
public readonly record struct TextStyle(Font Font, float Size)
{
    /// <summary>Line height as a part of the size.</summary>
    public float Line { get; init; } = 1.5f;

    public bool Wrap { get; init; }

    /// <summary>Whether what is wrapped begins below the line's first word, as in a program.</summary>
    public bool Indents { get; init; }

    /// <summary>Whether a text that is too long ends in "…".</summary>
    public bool Ellipsis { get; init; }

    /// <summary>Whether tags such as &lt;color=#FF5A4D&gt; are read.</summary>
    public bool Rich { get; init; }

    /// <summary>Digits stand in cells of equal width, so that a number that changes doesn't jitter.</summary>
    public bool Digits { get; init; }
}
