using System.Numerics;
using System.Text.Json;

namespace Engine;

/// <summary>Mouse, fingers and keys, in the browser's terms.</summary>
sealed partial class ChromiumPage
{
    const float PixelsPerNotch = 100;

    /// <summary>A function of the text. Editors take the event; plain fields leave it, and get the text as if it were typed.</summary>
    const string PasteScript = """
        (text => {
          const field = document.activeElement;
          if (!field?.isContentEditable && field?.selectionStart == null) return false;
          const clipboardData = new DataTransfer();
          clipboardData.setData("text/plain", text);
          if (field.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true })))
            document.execCommand("insertText", false, text);
          return true;
        })
        """;

    /// <summary>A headless page counts as focused all the time, so what has the focus in it gives it up and gets it back.</summary>
    const string KeysGone = "globalThis.hadKeys = document.activeElement; hadKeys?.blur()",
        KeysBack = "globalThis.hadKeys?.focus({ preventScroll: true })";

    readonly Dictionary<int, Vector2> fingers = [];

    public bool HasKeys { set => Evaluate(value ? KeysBack : KeysGone); }

    public void Mouse(PointerPhase phase, Vector2 place, Key button, int clicks, Modifiers with)
    {
        var (name, bit) = button switch { Engine.Key.MouseLeft => ("left", 1), Engine.Key.MouseRight => ("right", 2), _ => ("none", 0) };
        Send("Input.dispatchMouseEvent", new
        {
            type = phase switch { PointerPhase.Down => "mousePressed", PointerPhase.Move => "mouseMoved", _ => "mouseReleased" },
            x = place.X,
            y = place.Y,
            button = name,
            buttons = phase is PointerPhase.Down or PointerPhase.Move ? bit : 0,
            clickCount = clicks,
            modifiers = Bits(with),
        });
    }

    public void Wheel(Vector2 place, Vector2 notches, Modifiers with) => Send("Input.dispatchMouseEvent", new
    {
        type = "mouseWheel",
        x = place.X,
        y = place.Y,
        deltaX = notches.X * PixelsPerNotch,
        deltaY = -notches.Y * PixelsPerNotch,
        modifiers = Bits(with),
    });

    public void Touch(PointerPhase phase, int id, Vector2 place)
    {
        bool ends = phase is PointerPhase.Up or PointerPhase.Cancel;
        if (ends) fingers.Remove(id);
        else fingers[id] = place;
        // An end names the finger that was lifted, the others name all that are down
        KeyValuePair<int, Vector2>[] named = ends ? [new(id, place)] : [.. fingers];
        Send("Input.dispatchTouchEvent", new
        {
            type = ends ? "touchEnd"
                : phase == PointerPhase.Down ? "touchStart"
                : "touchMove",
            touchPoints = named.Select(finger => new { id = finger.Key, x = finger.Value.X, y = finger.Value.Y }),
        });
    }

    public void Key(Key key, bool down, Modifiers with)
    {
        if (WebKey.Of(key) is not { } known) return;
        // Enter is the one key whose character doesn't arrive as typed text
        string text = down && known.Name == "Enter" ? "\r" : "";
        Send("Input.dispatchKeyEvent", new
        {
            type = !down ? "keyUp"
                : text == "" ? "rawKeyDown"
                : "keyDown",
            key = with.Shift && known.Name.Length == 1 ? known.Name.ToUpperInvariant() : known.Name,
            code = known.Code,
            windowsVirtualKeyCode = known.Number,
            text,
            modifiers = Bits(with),
        });
    }

    public void Type(string text) => Send("Input.insertText", new { text });

    public void Compose(string text) =>
        Send("Input.imeSetComposition", new { text, selectionStart = text.Length, selectionEnd = text.Length });

    public void Paste(string text) => Evaluate($"{PasteScript}({JsonSerializer.Serialize(text)})", pasted =>
    {
        if (pasted == "true") return;
        Key(Engine.Key.V, down: true, new(Shift: false, Control: true));
        Key(Engine.Key.V, down: false, new(Shift: false, Control: true));
    });

    static int Bits(Modifiers with) => (with.Control ? 2 : 0) | (with.Shift ? 8 : 0);
}
