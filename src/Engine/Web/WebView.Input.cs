using System.Numerics;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Hands pointers, keys and the gamepad's commands to the page. It takes the focus whenever nothing else can use it.
/// Tab and the arrows are the page's, so F6 and the right shoulder button lead to the widgets beside it.
/// </summary>
public sealed partial class WebView : IFocus, ITyping, IPress, IScroll, IHover
{
    /// <summary>Seconds that a page may take to answer on a busy computer, and to begin, from a cold disk.</summary>
    const float LongestSilence = 10, LongestStart = 60;

    /// <summary>
    /// Gives the left, the top and the height of the line where the caret is. Plain fields don't tell, but which character is at a place.
    /// </summary>
    const string CaretScript = """
        (() => {
          const field = document.activeElement, at = field.selectionStart, style = getComputedStyle(field);
          const height = 1.5 * parseFloat(style.fontSize);
          if (at == null) {
            const range = getSelection().getRangeAt(0), caret = range.getBoundingClientRect();
            const { left, top } = caret.height ? caret : range.startContainer.getBoundingClientRect();
            return [left, top, height];
          }
          let { left, top, right } = field.getBoundingClientRect();
          top += parseFloat(style.paddingTop);
          const isBefore = (x, y) => document.caretPositionFromPoint(x, y).offset < at;
          while (isBefore(right - 1, top)) top += 4;
          while (isBefore(left, top)) left += 4;
          return [left, top, height];
        })()
        """;

    readonly List<Key> heldKeys = [];
    readonly List<int> fingers = [];
    Key heldButton;
    Vector2 mouse;
    string composed = "";
    bool hovered;

    /// <summary>Off for a page that can't lead back by itself: Escape and the gamepad's B then cancel as they do elsewhere.</summary>
    public bool TakesEscape { get; set; } = true;

    public bool Usable => IsOnScreen;

    /// <summary>The page marks its own focus.</summary>
    public bool HasRing => false;

    public bool IsPage => true;

    Modifiers Held => new(Scene.Input.IsHeld(Key.LeftShift) || Scene.Input.IsHeld(Key.RightShift),
        Scene.Input.IsHeld(Key.LeftControl) || Scene.Input.IsHeld(Key.RightControl));

    public void FocusBegin()
    {
        page?.HasKeys = true;
        EditAt(ToScreen(new Vector2(area.Width, area.Height) / 2));
    }

    public void FocusEnd()
    {
        Scene.Platform.Window?.EditText(null);
        foreach (var key in heldKeys) page?.Key(key, down: false, default);
        heldKeys.Clear();
        page?.HasKeys = false;
    }

    public bool Take(Command command)
    {
        var key = command switch
        {
            Command.Up => Key.Up,
            Command.Down => Key.Down,
            Command.Left => Key.Left,
            Command.Right => Key.Right,
            Command.Submit => Key.Return,
            Command.Cancel => Key.Escape,
            _ => Key.None,
        };
        return key != Key.None && Press(key, default);
    }

    public bool Press(Key key, Modifiers with)
    {
        if (key is >= Key.MouseLeft or >= Key.F1 and <= Key.F12 || key == Key.Escape && !TakesEscape) return false;
        if (key == Key.Escape && heldKeys.Contains(key)) return true;   // held, it would leave one page after another
        if (key == Key.V && with.Control)
        {
            page?.Paste(Scene.Clipboard);
        }
        else
        {
            page?.Key(key, down: true, with);
            if (key == Key.Escape) Run(GiveUpIfSilent());
            if (!heldKeys.Contains(key)) heldKeys.Add(key);
        }
        return true;
    }

    public void Type(string text)
    {
        composed = "";
        page?.Type(text);
    }

    public void PointerDown(PointerEvent e)
    {
        Run(GiveUpIfSilent());
        EditAt(e.Position);
        if (e.Id == InputState.Mouse)
        {
            PressButton(Key.MouseLeft, e.Position, e.Clicks);
        }
        else
        {
            fingers.Add(e.Id);
            page?.Touch(PointerPhase.Down, e.Id, ToPage(e.Position));
        }
    }

    public void PointerUp(PointerEvent e)
    {
        if (fingers.Remove(e.Id)) page?.Touch(PointerPhase.Up, e.Id, ToPage(e.Position));
        else if (heldButton == Key.MouseLeft) ReleaseButton(e.Position, e.Clicks);
    }

    public void Scroll(Vector2 notches) => page?.Wheel(ToPage(Scene.Input.MousePosition), notches, Held);

    public void HoverBegin() => hovered = true;

    public void HoverEnd()
    {
        hovered = false;
        if (heldButton == Key.None) page?.Mouse(PointerPhase.Move, -Vector2.One, Key.None, 0, default);
    }

    /// <summary>Moves are read here and not taken as a drag, whose threshold would swallow the short ones.</summary>
    protected override void OnUpdate(float seconds)
    {
        var input = Scene.Input;
        if (hovered || heldButton != Key.None) MoveMouse(input.MousePosition);
        if (hovered && heldButton == Key.None && input.WentDown(Key.MouseRight)) PressButton(Key.MouseRight, input.MousePosition, 1);
        if (heldButton == Key.MouseRight && !input.IsHeld(Key.MouseRight)) ReleaseButton(input.MousePosition, 1);
        foreach (var touch in input.Touches)
            if (touch.Movement != default && fingers.Contains(touch.Id)) page?.Touch(PointerPhase.Move, touch.Id, ToPage(touch.Position));

        for (int i = heldKeys.Count - 1; i >= 0; i--)
        {
            if (input.IsHeld(heldKeys[i])) continue;
            page?.Key(heldKeys[i], down: false, Held);
            heldKeys.RemoveAt(i);
        }

        var focus = Scene.Focus;
        if (focus.Current != this)
        {
            if (Usable && !focus.Answers && focus.IsReachable(Node)) focus.Set(this);
        }
        else if (!Usable)
        {
            focus.Set(null);
        }
        else if (input.WentDown(Key.F6) || input.WentDown(PadButton.RightShoulder))
        {
            focus.Say(Command.Next);
        }
        else if (composed != input.Composition)
        {
            if (composed == "") page?.Evaluate(CaretScript, EditAtCaret);
            composed = input.Composition;
            page?.Compose(composed);
        }
    }

    /// <summary>A page that hangs has no way out, so it counts as lost.</summary>
    IEnumerator<Wait> GiveUpIfSilent()
    {
        if (page is not { } asked) yield break;
        bool answered = false;
        asked.Evaluate("0", _ => answered = true);
        yield return Wait.Seconds(asked.Address is "" or "about:blank" ? LongestStart : LongestSilence);
        if (answered || page != asked) yield break;
        asked.Dispose();
        ((IWebPageHost)this).OnLost("The page doesn't answer");
    }

    void MoveMouse(Vector2 to)
    {
        if (mouse == to) return;
        mouse = to;
        page?.Mouse(PointerPhase.Move, ToPage(to), heldButton, 0, Held);
    }

    void PressButton(Key button, Vector2 at, int clicks)
    {
        MoveMouse(at);
        heldButton = button;
        page?.Mouse(PointerPhase.Down, ToPage(at), button, clicks, Held);
    }

    void ReleaseButton(Vector2 at, int clicks)
    {
        MoveMouse(at);
        page?.Mouse(PointerPhase.Up, ToPage(at), heldButton, clicks, Held);
        heldButton = Key.None;
    }

    /// <summary>An input method opens beside the last press until the page has said where its caret is.</summary>
    void EditAt(Vector2 screen) => Scene.Platform.Window?.EditText(new((int)screen.X, (int)screen.Y - 16, 1, 32));

    /// <param name="line">Null where the page has no caret.</param>
    void EditAtCaret(string? line)
    {
        if (line is null || Scene.Focus.Current != this) return;
        var numbers = JsonElement.Parse(line);
        float height = numbers[2].GetSingle();
        var corner = ToScreen(new(numbers[0].GetSingle(), numbers[1].GetSingle() + height));
        Scene.Platform.Window?.EditText(new((int)corner.X, (int)corner.Y, 1, (int)height));
    }

    Vector2 ToPage(Vector2 screen) => new(screen.X - area.X, area.Y + area.Height - 1 - screen.Y);
}
