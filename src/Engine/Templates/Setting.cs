namespace Engine;

/// <summary>
/// One attribute: a name and a text, with its place for messages. "color" is a property of the element itself,
/// "Face.color" one of a node below or of another component, "Content.Label.color" one of a node further down.
/// </summary>
sealed record Setting(string Name, string Text, string Place)
{
    Property? property;
    object? value;

    /// <summary>The path to the node below; empty for the element itself. XML allows no slashes in names, so dots stand for them.</summary>
    public string Path { get; } = Name.LastIndexOf('.') is > 0 and var dot ? Name[..dot].Replace('.', '/') : "";

    public string Member { get; } = Name[(Name.LastIndexOf('.') + 1)..];

    /// <summary>What a name stands for: a property of one of the node's components, or of the node itself.</summary>
    public static (object Owner, Property Property)? Target(Node node, string member)
    {
        foreach (var part in node.Components)
            if (Property.Find(part.GetType(), member) is { } found) return (part, found);
        return Property.Find(typeof(Node), member) is { } own ? (node, own) : null;
    }

    /// <summary>What it sets, seen from the node whose state or clip it belongs to.</summary>
    public (object Owner, Property Property) TargetFrom(Node node) =>
        ((Path.Length == 0 ? node : node.Find(Path)) is { } below ? Target(below, Member) : null)
        ?? throw new TemplateException(Place, $"{node.Path} has nothing called {Name}");

    /// <summary>The text as a value of the property's type, read once.</summary>
    public object? Value(Property of, Theme theme)
    {
        if (property == of) return value;
        try { value = theme.Value(Text, of.Type); }
        catch (Exception error) when (error is IndexOutOfRangeException or DivideByZeroException)
        {
            throw new TemplateException(Place, $"\"{Text}\" has too few parts for {Name}", error);
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
        {
            throw new TemplateException(Place, $"\"{Text}\" is no value for {Name}: {error.Message}", error);
        }
        property = of;
        return value;
    }
}
