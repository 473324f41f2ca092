namespace Engine;

/// <summary>A key as a web page sees it: the key, code and keyCode of its event.</summary>
readonly record struct WebKey(string Name, string Code, int Number)
{
    WebKey(string name, int number) : this(name, name, number) { }

    /// <summary>The key as a page knows it; null for keys that a page has no use for, or that only type text.</summary>
    public static WebKey? Of(Key key) => key switch
    {
        >= Key.A and <= Key.Z => new($"{(char)key}", $"Key{key}", 'A' + (key - Key.A)),
        >= Key.Alpha0 and <= Key.Alpha9 => new($"{(char)key}", $"Digit{(char)key}", (int)key),
        Key.Backspace or Key.Tab or Key.Escape => new($"{key}", (int)key),
        Key.Return or Key.KeypadEnter => new("Enter", 13),
        Key.Space => new(" ", "Space", 32),
        Key.PageUp => new("PageUp", 33),
        Key.PageDown => new("PageDown", 34),
        Key.End => new("End", 35),
        Key.Home => new("Home", 36),
        Key.Left => new("ArrowLeft", 37),
        Key.Up => new("ArrowUp", 38),
        Key.Right => new("ArrowRight", 39),
        Key.Down => new("ArrowDown", 40),
        Key.Delete => new("Delete", 46),
        Key.Menu => new("ContextMenu", 93),
        Key.Slash => new("/", "Slash", 191),
        Key.LeftBracket => new("[", "BracketLeft", 219),
        Key.RightBracket => new("]", "BracketRight", 221),
        _ => null,
    };
}
