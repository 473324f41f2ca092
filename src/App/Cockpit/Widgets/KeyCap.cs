using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Writes on a cap what the user's keyboard has at a place. The layout may change while it shows.</summary>
public sealed class KeyCap : Component
{
    [At("Label")] readonly Text label = null!;
    Key? shown;

    /// <summary>The place on the keyboard, named by the key that an American one has there.</summary>
    public Key Place { get; set; }

    public static string Name(Key key) => key switch
    {
        Key.None => "",
        Key.Escape => "ESC",
        Key.Return => "Enter",
        Key.RightShift => "R_SHIFT",
        Key.LeftShift => "L_SHIFT",
        Key.RightAlt => "R_ALT",
        Key.LeftAlt => "L_ALT",
        > Key.Space and < Key.Delete => $"{char.ToUpperInvariant((char)key)}",   // their numbers are what they write
        _ => $"{key}",
    };

    protected override void OnLateUpdate(float seconds)
    {
        var key = Scene.Input.KeyAt(Place);
        if (key == shown) return;
        shown = key;
        label.Value = Name(key);
    }
}
