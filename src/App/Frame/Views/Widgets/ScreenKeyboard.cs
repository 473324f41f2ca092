using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Keys on the screen, so that a gamepad or a finger can write into a field. Typing on real ones puts them away.</summary>
public sealed class ScreenKeyboard : Component, ITyping
{
    /// <summary>Five rows of ten. Together they hold every character of an address or a plain password.</summary>
    const string Lower = "1234567890" + "qwertyuiop" + "asdfghjkl@" + "zxcvbnm._-" + "!?#$%&*+=/";
    const string Upper = "()[]{}<>^~" + "QWERTYUIOP" + "ASDFGHJKL:" + "ZXCVBNM,;'" + "\"\\|`äöüéñç";

    /// <summary>The g, in the middle.</summary>
    const int FirstKey = 24;

    [At("Card/Keys")] readonly Node keys = null!;
    [At("Card/Panel/Done")] readonly Button finish = null!;
    InputField input = null!;
    Action done = null!;
    string layer = Upper;

    /// <param name="done">Called when the user says that the text is whole, as Enter does.</param>
    public static void Open(InputField input, Node page, Action done)
    {
        var keyboard = page.Scene.Open(nameof(ScreenKeyboard), page).Get<ScreenKeyboard>()!;
        keyboard.input = input;
        keyboard.done = done;
        input.Node.Get<States>()?.Set("focused", true);
        keyboard.Uncover(input.Node);
        var (low, high) = input.Node.ScreenBounds;
        page.Scene.Platform.Window?.EditText(new((int)low.X, (int)low.Y, (int)(high.X - low.X), (int)(high.Y - low.Y)));
    }

    public void Type(string text)
    {
        Close();
        input.Type(text);
    }

    /// <summary>Real keys that delete, copy, paste or end the text. Arrows, and Enter after them, are for those on the screen.</summary>
    public bool Press(Key key, Modifiers with)
    {
        Close();
        return input.Press(key, with);
    }

    protected override void OnCreate()
    {
        foreach (int index in Enumerable.Range(0, Lower.Length))
            Scene.Open("ScreenKey", keys).Get<Button>()!.Click += () => input.Value += layer[index];
        Shift();
        // A finger needs no place to start from
        Scene.Focus.Set(Scene.Focus.Visible ? keys.Children[FirstKey].Get<Button>() : finish);
    }

    /// <summary>What an input method composes is seen in the field.</summary>
    protected override void OnUpdate(float seconds)
    {
        if (Scene.Input.Composition.Length > 0) Close();
    }

    protected override void OnDestroy()
    {
        if (Scene.Focus.Current is not ITyping) Scene.Platform.Window?.EditText(null);
    }

    /// <summary>Where the keys would hide the field, they shrink into the room on its left.</summary>
    void Uncover(Node field)
    {
        const float margin = 32;
        var card = Node["Card"];
        float left = FromLeft(field);
        if (left + field.Width <= FromLeft(card)) return;
        card.Scale = new(new Vector2(Math.Min(1, (left - 2 * margin) / card.Width)), 1);
        card.Pos += new Vector2(margin - FromLeft(card), 0);
    }

    static float FromLeft(Node node) => Vector2.Transform(node.Corner, node.World).X / node.Canvas!.Unit;

    void Shift()
    {
        layer = layer == Lower ? Upper : Lower;
        for (int i = 0; i < layer.Length; i++) keys.Children[i].Get<Text>("Text").Value = $"{layer[i]}";
    }

    void Space() => input.Value += ' ';

    void Backspace()
    {
        var edit = new TextEdit();
        edit.Set(input.Value);
        edit.Delete(edit.Step(-1, word: false));
        input.Value = edit.Value;
    }

    void Finish()
    {
        Close();
        done();
    }

    void Close()
    {
        Node.Destroy();
        Scene.Focus.Set(input);
        input.Press(Key.End, default);   // else all of it is selected, and the next key replaces it
    }
}
