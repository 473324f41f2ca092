namespace Engine;

/// <summary>A text being edited: the caret, and the selection between it and the anchor.</summary>
public sealed class TextEdit
{
    public string Value { get; private set; } = "";
    public int Caret { get; private set; }
    public int Anchor { get; private set; }
    public int MaxLength { get; set; }

    /// <summary>Whether the text may have several lines.</summary>
    public bool Lines { get; set; }

    public (int From, int To) Selection => (Math.Min(Caret, Anchor), Math.Max(Caret, Anchor));
    public string Selected => Value[Selection.From..Selection.To];

    public void Set(string value)
    {
        Value = value;
        Caret = Anchor = value.Length;
    }

    /// <summary>Puts text in place of the selection; what a single line can't hold or what is too long is left out.</summary>
    public void Insert(string text)
    {
        text = string.Concat(text.Where(c => !char.IsControl(c) || Lines && c == '\n'));
        var (from, to) = Selection;
        int room = MaxLength > 0 ? Math.Max(0, MaxLength - Value.Length + to - from) : int.MaxValue;
        text = text.Truncate(room);
        Value = string.Concat(Value.AsSpan(0, from), text, Value.AsSpan(to));
        Caret = Anchor = from + text.Length;
    }

    /// <summary>Removes the selection, or from the caret to a place.</summary>
    public void Delete(int to)
    {
        if (Caret == Anchor) Anchor = Math.Clamp(to, 0, Value.Length);
        var selection = Selection;
        Value = Value.Remove(selection.From, selection.To - selection.From);
        Caret = Anchor = selection.From;
    }

    /// <summary>Moves the caret; the anchor stays when the selection grows.</summary>
    public void Move(int to, bool select)
    {
        Caret = Math.Clamp(to, 0, Value.Length);
        if (!select) Anchor = Caret;
    }

    public void SelectAll()
    {
        Anchor = 0;
        Caret = Value.Length;
    }

    /// <summary>Selects what stands between the spaces around the caret.</summary>
    public void SelectWord()
    {
        while (Anchor > 0 && !char.IsWhiteSpace(Value[Anchor - 1])) Anchor--;
        while (Caret < Value.Length && !char.IsWhiteSpace(Value[Caret])) Caret++;
    }

    /// <summary>The place one character, or one word, before or after the caret.</summary>
    public int Step(int direction, bool word)
    {
        int at = Caret;
        do at = Next(at, direction);
        while (word && at > 0 && at < Value.Length && !(char.IsWhiteSpace(Value[at - 1]) && !char.IsWhiteSpace(Value[at])));
        return at;
    }

    int Next(int at, int direction)
    {
        at = Math.Clamp(at + direction, 0, Value.Length);
        // A surrogate pair counts as one character.
        return at > 0 && at < Value.Length && char.IsLowSurrogate(Value[at]) ? at + direction : at;
    }
}
