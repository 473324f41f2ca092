using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>The names that templates use for colours and looks, and how their texts become values.</summary>
public sealed class Theme
{
    readonly Dictionary<string, Color> colors = [];
    readonly Dictionary<string, IReadOnlyList<Setting>> styles = [];

    public IReadOnlyDictionary<string, Color> Colors => colors;

    internal void Add(string name, Color color) => colors[name] = color;
    internal void Add(string name, IReadOnlyList<Setting> style) => styles[name] = style;

    internal IReadOnlyList<Setting> Style(string name) =>
        styles.TryGetValue(name, out var style) ? style : throw new FormatException($"there is no style \"{name}\"");

    /// <summary>A colour of the theme, or one written out; either may be followed by an opacity: "accent 60%".</summary>
    public Color Color(string text)
    {
        int space = text.IndexOf(' ');
        if (!colors.TryGetValue(space < 0 ? text : text[..space], out var color)) return Engine.Color.Parse(text);
        return space < 0 ? color : color.Fade(Number(text[(space + 1)..].TrimEnd('%')) / 100);
    }

    /// <summary>Reads a value as a template writes it.</summary>
    internal object? Value(string text, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return text;
        if (type == typeof(float)) return Number(text);
        if (type == typeof(int)) return int.Parse(text, CultureInfo.InvariantCulture);
        if (type == typeof(bool)) return bool.Parse(text);
        if (type == typeof(Color)) return Color(text);
        if (type.IsEnum) return Enum.Parse(type, text, ignoreCase: true);
        if (type == typeof(Shadow)) return Shadow(text);
        if (type == typeof(string[])) return text.Split('|');
        var parts = text.Split((char[])[' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(Number).ToArray();
        if (type == typeof(Vector2)) return new Vector2(parts[0], parts[^1]);
        if (type == typeof(Vector3)) return parts.Length == 1 ? new Vector3(parts[0]) : new Vector3(parts[0], parts[1], parts[2]);
        // One number for all sides, two for left and right, top and bottom.
        if (type == typeof(Vector4)) return new Vector4(parts[0], parts[1 % parts.Length], parts[2 % parts.Length], parts[^1]);
        if (type == typeof(Vector2[])) return parts.Chunk(2).Select(p => new Vector2(p[0], p[1])).ToArray();
        throw new FormatException($"{type.Name} can't be written in a template");
    }

    /// <summary>A shadow, written as "18 44 black 28%": down, blur, colour; empty for none.</summary>
    Shadow Shadow(string text)
    {
        var parts = text.Split(' ', 3, StringSplitOptions.RemoveEmptyEntries);
        return parts.Length == 0 ? default : new(Number(parts[0]), Number(parts[1]), Color(parts[2]));
    }

    static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
}
