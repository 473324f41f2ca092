using System.Numerics;

namespace Engine;

/// <summary>
/// A text that people type: with caret, selection, clipboard, composition and hidden passwords.
/// The template holds the nodes "Area/Text" and "Area/Marks", and "Area/Hint" for what shows while it is empty.
/// </summary>
public class InputField : Widget, IPress, IClick, IDrag, ITyping
{
    const char Dot = '•';
    const float BlinkSeconds = 0.53f;

    readonly TextEdit edit = new();
    [At("Area")] readonly Node area = null!;
    [At("Area/Text")] readonly Text text = null!;
    [At("Area/Marks")] readonly TextMarks marks = null!;
    string composed = "";
    bool password;
    float blink;

    /// <summary>Told after each change that a person makes, and when another value is set.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised when Enter was pressed.</summary>
    public event Action<string>? Submitted;

    /// <summary>Editing ended: by Enter, or because the focus went elsewhere.</summary>
    public event Action<string>? Ended;

    /// <summary>A gamepad's A was pressed on it, or a finger: somebody who may have no keys wants to write.</summary>
    public event Action? KeysWanted;

    /// <summary>Whether the field is in a form. There Enter leaves it the focus, and Escape belongs to the page.</summary>
    public bool InForm { get; set; }

    public bool Editing { get; private set; }

    public string Value
    {
        get => edit.Value;
        set
        {
            if (edit.Value == value) return;
            SetSilently(value);
            Changed?.Invoke(value);
        }
    }

    public int MaxLength { get => edit.MaxLength; set => edit.MaxLength = value; }

    /// <summary>Whether Enter begins a new line.</summary>
    public bool Lines { get => edit.Lines; set => edit.Lines = value; }

    /// <summary>Whether dots stand in place of the characters.</summary>
    public bool Password
    {
        get => password;
        set
        {
            password = value;
            Show();
        }
    }

    public void SetSilently(string value)
    {
        edit.Set(value);
        Show();
    }

    public override void FocusBegin()
    {
        base.FocusBegin();
        Editing = true;
        edit.SelectAll();
        Show();
    }

    public override void FocusEnd()
    {
        base.FocusEnd();
        End();
    }

    public override bool Take(Command command)
    {
        if (command == Command.Submit) KeysWanted?.Invoke();
        return false;
    }

    public void PointerDown(PointerEvent e) => MoveTo(e, select: false);
    public void PointerUp(PointerEvent e) { }

    public void Click(PointerEvent e)
    {
        if (e.Id != InputState.Mouse && Usable) KeysWanted?.Invoke();
    }

    public void DragBegin(PointerEvent e) { }
    public void Drag(PointerEvent e) => MoveTo(e, select: true);
    public void DragEnd(PointerEvent e) { }

    public void Type(string typed)
    {
        // Dots don't tell that an input method has made words of the letters. An accent that waits for its letter is no word
        if (password && composed.Any(char.IsLetter)) Show();
        else if (Usable) Edit(edit => edit.Insert(typed));
    }

    public bool Press(Key key, Modifiers with)
    {
        if (!Usable) return false;
        var (shift, control) = with;
        switch (key)
        {
            case Key.Left: edit.Move(Leaves(shift, edit.Selection.From) ?? edit.Step(-1, control), shift); break;
            case Key.Right when !shift && edit.Selection.From == edit.Value.Length && Node.GetAll<Button>(hidden: false).Any():
                return false;   // past the end of the text the focus goes on to the button inside the field
            case Key.Right: edit.Move(Leaves(shift, edit.Selection.To) ?? edit.Step(1, control), shift); break;
            case Key.Up or Key.Down when Lines: MoveBy(0, key == Key.Up ? 1 : -1, shift); break;
            case Key.Home or Key.End when Lines && !control: MoveBy(key == Key.Home ? -area.Width : area.Width, 0, shift); break;
            case Key.Home: edit.Move(0, shift); break;
            case Key.End: edit.Move(edit.Value.Length, shift); break;
            case Key.Backspace: Edit(edit => edit.Delete(edit.Step(-1, control))); break;
            case Key.Delete: Edit(edit => edit.Delete(edit.Step(1, control))); break;
            case Key.A when control: edit.SelectAll(); break;
            case Key.C when control: Copy(); break;
            case Key.X when control: Copy(); Edit(edit => edit.Delete(edit.Caret)); break;
            case Key.V when control: Edit(edit => edit.Insert(Scene.Clipboard)); break;
            case Key.Return or Key.KeypadEnter when Lines: Edit(static edit => edit.Insert("\n")); break;
            case Key.Return or Key.KeypadEnter: Submit(); break;
            case Key.Escape when InForm: return false;
            case Key.Escape: Scene.Focus.Set(null); break;
            // Letters arrive as typed text; they are no commands for the page.
            default: return key is not (Key.Tab or Key.Up or Key.Down or >= Key.F1 and <= Key.F12);
        }
        Show();
        return true;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        End();
    }

    protected override void OnUpdate(float seconds)
    {
        if (!Editing) return;
        bool shown = blink < BlinkSeconds;
        blink = (blink + seconds) % (2 * BlinkSeconds);
        if (composed != Scene.Input.Composition) Show();
        else if (shown != blink < BlinkSeconds) ShowMarks();
    }

    /// <summary>An arrow without Shift leaves a selection at its end.</summary>
    int? Leaves(bool shift, int end) => !shift && edit.Caret != edit.Anchor ? end : null;

    void Submit()
    {
        Submitted?.Invoke(Value);
        if (!InForm && Scene.Focus.Current == this) Scene.Focus.Set(null);
    }

    void End()
    {
        if (!Editing) return;
        // Whoever goes on by Tab takes for written what an input method is still composing
        if (Scene.Input.Composition.Length > 0) Type(Scene.Input.TakeComposition());
        Editing = false;
        Scene.Platform.Window?.EditText(null);
        Show();
        Ended?.Invoke(Value);
    }

    void Copy()
    {
        if (!password && edit.Selected.Length > 0) Scene.Clipboard = edit.Selected;
    }

    void Edit(Action<TextEdit> change)
    {
        string before = edit.Value;
        change(edit);
        Show();
        if (edit.Value != before) Changed?.Invoke(edit.Value);
    }

    void MoveTo(PointerEvent e, bool select)
    {
        if (!Editing) return;
        edit.Move(text.IndexAt(text.Node.ToLocal(e.Position)), select);
        // Where the words of a password end is a secret, too.
        if (e.Clicks > (password ? 1 : 2)) edit.SelectAll();
        else if (e.Clicks == 2) edit.SelectWord();
        Show();
    }

    void MoveBy(float right, int linesUp, bool select)
    {
        var (place, height) = text.CaretAt(edit.Caret);
        edit.Move(text.IndexAt(place + new Vector2(right, height * (linesUp + 0.5f))), select);
    }

    /// <summary>Draws the text anew.</summary>
    protected void Show()
    {
        if (!Running) return;
        composed = Editing ? Scene.Input.Composition : "";
        string value = edit.Value.Insert(edit.Caret, composed);
        text.Value = password ? new string(Dot, value.Length) : value;
        if (area.Find("Hint") is { } hint) hint.Active = value.Length == 0;
        blink = 0;
        ShowMarks();
    }

    /// <summary>Keeps the caret inside the area by moving the text, and tells the window where composition happens.</summary>
    void ShowMarks()
    {
        var (caret, height) = text.CaretAt(edit.Caret + composed.Length);
        var from = text.CaretAt(edit.Anchor).Place;
        if (!Lines)
        {
            float x = caret.X - text.Node.Corner.X + text.Node.Pos.X, wide = area.Width - 6;
            if (x < 0) text.Node.Pos -= new Vector2(x, 0);
            else if (x > wide) text.Node.Pos += new Vector2(wide - x, 0);
            if (text.WantedWidth < wide) text.Node.Pos = new(0, text.Node.Pos.Y);
        }
        else
        {
            float y = caret.Y - text.Node.Corner.Y + text.Node.Pos.Y;
            float up = y < 0 ? -y : Math.Min(0, area.Height - height - y);
            float most = Math.Max(0, text.WantedHeight(area.Width) - area.Height);
            text.Node.Pos = text.Node.Pos with { Y = Math.Clamp(text.Node.Pos.Y + up, 0, most) };
        }
        marks.Node.Pos = text.Node.Pos;
        marks.Show(caret, height, Editing && blink < BlinkSeconds, Editing ? from : caret);
        if (Editing) Scene.Platform.Window?.EditText(Painter.Clip(area, null));
    }
}
