namespace Engine;

/// <summary>String operations that .NET lacks.</summary>
public static class Strings
{
    /// <summary>Cuts a text to at most so many characters. A surrogate pair, such as an emoji, is never cut in half.</summary>
    public static string Truncate(this string text, int length) =>
        text.Length <= length ? text : text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];
}
