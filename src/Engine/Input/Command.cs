namespace Engine;

/// <summary>What keyboard and gamepad say to the widget in focus.</summary>
public enum Command { Up, Down, Left, Right, Next, Previous, Submit, Cancel }

/// <summary>A widget that keyboard and gamepad can reach.</summary>
public interface IFocus
{
    Node Node { get; }

    /// <summary>Whether it can be used now.</summary>
    bool Usable { get; }

    /// <summary>Whether a ring shows that it has the focus. One around a whole page would say nothing.</summary>
    bool HasRing => true;

    void FocusBegin();
    void FocusEnd();

    /// <summary>Uses a command itself, as a slider does with left and right; false lets the focus move or the page act.</summary>
    bool Take(Command command);
}

/// <summary>A widget in focus that wants the keys as they are, to edit text.</summary>
public interface ITyping
{
    /// <summary>Whether it is a page of its own: its keys are shortcuts, too, and the arrows never leave it.</summary>
    bool IsPage => false;

    void Type(string text);

    /// <summary>Uses a key, also when it repeats; false leaves it to the page.</summary>
    bool Press(Key key, Modifiers with);
}
