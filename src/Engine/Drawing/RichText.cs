/*
 * Walks a text one code point at a time: Next first applies the tags at its position, then sets
 * the character, its index in the raw text and the look that holds there. Opening tags push the
 * look they replace on a stack, and closing tags pop it.
 */
using System.Globalization;

namespace Engine;

/// <summary>Reads a text character by character, with the tags color, size, b and i, which may be nested.</summary>
ref struct RichText(ReadOnlySpan<char> text, TextStyle style)
{
    /// <summary>Texts come from other players, too; no tag makes a character larger than this.</summary>
    const float Largest = 400;

    readonly ReadOnlySpan<char> text = text;
    readonly bool rich = style.Rich;
    Stack<(string Tag, Font Font, float Size, Color? Color)>? outer;
    int next;

    public int Index { get; private set; }
    public int Character { get; private set; }
    public Font Font { get; private set; } = style.Font;
    public float Size { get; private set; } = style.Size;
    public Color? Color { get; private set; }

    public bool Next()
    {
        // Tags can follow one another, hence the loop. When Tag refuses one, its '<' is read as a
        // plain character.
        while (rich && next < text.Length && text[next] == '<' && Tag()) { }
        if (next >= text.Length) return false;
        Index = next;
        // A surrogate pair gives one character and a length of 2; a lone half gives U+FFFD and 1,
        // so reading always moves on.
        System.Text.Rune.DecodeFromUtf16(text[next..], out var rune, out int length);
        Character = rune.Value;
        next += length;
        return true;
    }

    bool Tag()
    {
        int end = text[next..].IndexOf('>');
        if (end < 0) return false;
        var tag = text.Slice(next + 1, end - 1);
        if (tag.StartsWith("/"))
        {
            // Only the innermost tag can be closed: in "<b><i>x</b>" the "</b>" meets "i" and is
            // shown as text.
            if (outer is not { Count: > 0 } || !tag[1..].SequenceEqual(outer.Peek().Tag)) return false;
            (_, Font, Size, Color) = outer.Pop();
        }
        else
        {
            int equals = tag.IndexOf('=');
            string name = (equals < 0 ? tag : tag[..equals]).ToString();
            var value = equals < 0 ? default : tag[(equals + 1)..].Trim('"');
            // Pushed only if the tag is accepted. A size below 1 changes nothing but is pushed
            // too, so that its closing tag finds a match.
            var before = (name, Font, Size, Color);
            if (name == "b") Font = Font.Bold;
            else if (name == "color" && Engine.Color.TryParse(Named(value), out var color)) Color = color;
            else if (name == "size" && float.TryParse(value, CultureInfo.InvariantCulture, out float size))
                Size = size >= 1 ? Math.Min(size, Largest) : Size;
            else if (name != "i") return false;
            (outer ??= new()).Push(before);
        }
        next += end + 1;
        return true;
    }

    static ReadOnlySpan<char> Named(ReadOnlySpan<char> value) => value switch
    {
        "red" => "#FF0000",
        "green" => "#008000",
        "blue" => "#0000FF",
        "yellow" => "#FFEB04",
        "white" => "#FFFFFF",
        "black" => "#000000",
        "grey" or "gray" => "#808080",
        "orange" => "#FFA500",
        "cyan" => "#00FFFF",
        "magenta" => "#FF00FF",
        _ => value,
    };
}
