namespace Engine;

/// <summary>
/// Finds what is wrong with a page that is open: what its classes look for and miss, what people can't read or can't reach.
/// </summary>
public static class PageCheck
{
    /// <summary>
    /// Everything that doesn't depend on language and size: paths, calls, icons, states and clips, hidden parts included.
    /// </summary>
    public static IEnumerable<string> Parts(Node page)
    {
        foreach (var part in page.GetAll<Component>())
        {
            foreach (var (field, path) in AtAttribute.Of(part.GetType()))
            {
                if (AtAttribute.Resolve(part.Node, path, field.FieldType) is null)
                    yield return $"{part.Node.Path} has no {field.FieldType.Name} at \"{path}\" for {part.GetType().Name}";
            }
            foreach (var setting in SettingsForLater(part))
                if (Fault(setting, part.Node) is { } fault) yield return fault;
            if (part is Icon { Symbol.Length: > 0 } icon && page.Scene.Platform.Fonts.Icon(icon.Symbol) == 0)
                yield return $"{icon.Node.Path}: there is no icon \"{icon.Symbol}\"";
        }
        foreach (string call in Calls(page)) yield return call;
    }

    /// <summary>Texts that are cut off, shortened or hang over their edge in this language and size.</summary>
    public static IEnumerable<string> Texts(Node page)
    {
        foreach (var text in page.GetAll<Text>(hidden: false))
            if (text.Value.Length > 0 && !text.Fits) yield return $"{text.Node.Path} has no room for \"{text.Value}\"";
    }

    /// <summary>Widgets that keyboard or gamepad can't get to.</summary>
    public static IEnumerable<string> Reach(Node page)
    {
        var focus = page.Scene.Focus;
        IFocus[] reachable = [.. focus.Reachable()];
        foreach (var widget in page.GetAll<IFocus>(hidden: false))
            if (widget.Usable && !reachable.Contains(widget)) yield return $"{widget.Node.Path} is covered";
        if (reachable.Length == 0) yield break;
        var found = new List<IFocus> { reachable[0] };
        for (int i = 0; i < found.Count; i++)
        {
            foreach (var direction in (Command[])[Command.Up, Command.Down, Command.Left, Command.Right])
            {
                focus.Set(found[i]);
                found[i].Node.GetInParents<ScrollRect>()?.Show(found[i].Node);   // as it was when the arrows came here
                // A long text takes the arrows until it has scrolled to its end.
                int presses = found[i].Node.GetAll<ScrollRect>().Any() ? 100 : 1;
                while (presses-- > 0 && focus.Current == found[i])
                    focus.Do(found[i] is ITyping { IsPage: true } ? Command.Next : direction);
                if (focus.Current is { } next && !found.Contains(next)) found.Add(next);
            }
        }
        foreach (var widget in reachable.Except(found)) yield return $"{widget.Node.Path} can't be reached by arrows";
    }

    /// <summary>What states and clips set is read only when they come, and some come seldom.</summary>
    static IEnumerable<Setting> SettingsForLater(Component part) => part switch
    {
        States states => states.All.SelectMany(state => state.Settings),
        Animator animator => animator.Clips.SelectMany(clip => clip.Tracks).SelectMany(track => (Setting[])[track.From, track.To]),
        _ => [],
    };

    static string? Fault(Setting setting, Node node)
    {
        try { setting.Value(setting.TargetFrom(node).Property, node.Scene.Templates.Theme); }
        catch (TemplateException error) { return error.Message; }
        return null;
    }

    static IEnumerable<string> Calls(Node node)
    {
        foreach (var call in node.Bindings)
            if (!call.IsFound) yield return $"{node.Path}: nothing above has a method {call.Method}";
        foreach (var child in node.Children)
            foreach (string missing in Calls(child)) yield return missing;
    }
}
