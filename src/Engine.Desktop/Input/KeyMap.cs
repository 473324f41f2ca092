using static Engine.Key;

namespace Engine.Desktop;

/// <summary>
/// Which <see cref="Key"/> a key of the keyboard is. Letters and signs go by what the key writes in the person's layout, so that
/// Ctrl+Z is where it is printed; all others, and letters of other scripts, go by their place.
/// </summary>
static class KeyMap
{
    /// <summary>The first and last places of keys that write letters and signs; digits and others lie between.</summary>
    const int FirstLetter = 4, FirstDigit = 30, FirstSign = 45, LastSign = 56;

    const int FirstModifier = 224;

    static ReadOnlySpan<Key> Places =>
    [
        A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
        Alpha1, Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9, Alpha0,
        Return, Escape, Backspace, Tab, Space,
        Minus, Key.Equals, LeftBracket, RightBracket, Backslash, Backslash, Semicolon, Quote, BackQuote, Comma, Period, Slash,
        CapsLock, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
        PrintScreen, ScrollLock, Pause, Insert, Home, PageUp, Delete, End, PageDown, Right, Left, Down, Up,
        NumLock, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
        Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, Keypad0, KeypadPeriod,
        Backslash, Menu, None, KeypadEquals,
    ];

    static ReadOnlySpan<Key> Modifiers =>
        [LeftControl, LeftShift, LeftAlt, LeftCommand, RightControl, RightShift, RightAlt, RightCommand];

    /// <summary>The key that the person's layout has at the place of this one.</summary>
    public static Key At(Key american) =>
        Places.IndexOf(american) + FirstLetter is >= FirstLetter and <= LastSign and var place
            ? Find(place, Sdl.SDL_GetKeyFromScancode(place))
            : american;

    public static Key Find(int place, int character)
    {
        bool writes = place is >= FirstLetter and <= LastSign and not (>= FirstDigit and < FirstSign);
        if (writes && character is >= 'a' and <= 'z' or '\'' or ',' or '-' or '.' or '/' or ';' or '=' or '[' or '\\' or ']' or '`')
            return (Key)character;
        if (place >= FirstModifier && place - FirstModifier < Modifiers.Length) return Modifiers[place - FirstModifier];
        return place >= FirstLetter && place - FirstLetter < Places.Length ? Places[place - FirstLetter] : None;
    }
}
