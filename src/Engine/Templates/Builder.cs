/*
 * Turns template elements into a tree of nodes, parents before children. Build by name starts the
 * recursive Build, which either follows a Use into another template or makes one node, places it
 * and goes on with its children through AddChildren. Settings handed down by a Use come after the
 * element's own, and Apply writes them in that order, so the outermost value holds. A node is
 * placed before its children because they are laid out against its size. The sets of open names
 * are shared by the whole recursion.
 */
using System.Numerics;

namespace Engine;

/// <summary>Makes nodes from the elements of a template.</summary>
sealed class Builder(Templates templates, Scene scene)
{
    /// <summary>The templates and styles that are being read: one that comes up again would never end.</summary>
    readonly HashSet<string> open = [], openStyles = [];

    /// <summary>The whole template, not yet in the tree. Its root covers the canvas unless it says otherwise.</summary>
    public Node Build(string name)
    {
        var element = templates.Find(name);
        var node = Build(element, null, Canvas.Reference, []);
        if (element["name"] is null) node.Name = name;
        templates.Built?.Invoke(name, node);
        return node;
    }

    /// <param name="outer">Settings of the Use that asked for this element: they hold over its own.</param>
    Node Build(Element element, Node? parent, Vector2 parentSize, IReadOnlyList<Setting> outer)
    {
        if (element.Kind == "Use")
        {
            string name = element["template"] ?? throw new TemplateException(element.Place, "a Use needs a template");
            if (!templates.Has(name)) throw new TemplateException(element.Place, $"there is no template \"{name}\"");
            if (!open.Add(name)) throw new TemplateException(element.Place, $"the template \"{name}\" uses itself");
            // What is said about the children that this Use adds must wait until they are there.
            var later = outer.Where(setting => element.Children.Any(child => child["name"] == setting.Path.Split('/')[0])).ToList();
            // The outer settings stand last, so they win over this Use's own, and both win over
            // those of the template's root. If that root is a Use as well, they are passed on once
            // more.
            IReadOnlyList<Setting> settings =
                [.. Expand([.. element.Settings.Where(setting => setting.Name != "template")]), .. outer.Except(later)];
            var root = templates.Find(name);
            var used = Build(root, parent, parentSize, settings);
            // Closed before the children are added: a template may appear again beside or inside
            // this Use, just not within its own definition.
            open.Remove(name);
            if (root["name"] is null && settings.All(setting => setting.Name != "name")) used.Name = name;
            // Children added by the Use see the node's real size, not the drawn one. With anchors
            // 0 and 1, a SizeDelta of -20 and a parent 800 wide, that is 780.
            AddChildren(element, used, used.SizeDelta + (used.AnchorMax - used.AnchorMin) * parentSize);
            foreach (var setting in later) Apply(setting, used);
            templates.Built?.Invoke(name, used);
            return used;
        }
        var node = new Node(scene, element.Kind);
        node.SetParent(parent, keepPlace: false);
        if (element.Kind != "Node") node.Add(Make(element.Kind, element.Place));
        var own = Expand(element.Settings);
        List<Setting> all = [.. own, .. outer];
        // Settings of components go first because Place asks for a Fit, which one of them may add
        // or change.
        foreach (var setting in all)
            if (setting.Name == "pivot" || IsOfComponent(setting)) Apply(setting, node);
        // What lies inside was drawn for the template's own size, whatever size a Use gives it.
        var drawn = Read(own, new());
        var size = Place(drawn, node, parentSize, element.Place);
        if (outer.Any(setting => Placement.Reads(setting.Name)))
        {
            // The node takes the given placement, but its children keep the drawn size on each
            // axis that has one. Drawn 200 wide without a height and used at 300 by 50, the
            // children are laid out in 200 by 50.
            var given = Place(Read(outer, drawn), node, parentSize, element.Place);
            size = new(drawn.Width is null ? given.X : size.X, drawn.Height is null ? given.Y : size.Y);
        }
        foreach (var setting in all)
            if (setting.Path.Length == 0 && setting.Name != "pivot" && !Placement.Reads(setting.Name)) Apply(setting, node);
        AddChildren(element, node, size);
        // Paths to nodes inside can only be resolved now that the children exist.
        foreach (var setting in all)
            if (setting.Path.Length > 0 && !IsOfComponent(setting)) Apply(setting, node);
        return node;

        // What a Use says may mean a node inside that is called like a component.
        bool IsOfComponent(Setting setting) =>
            setting.Path.Length > 0 && templates.Component(setting.Path) is not null && !outer.Contains(setting);
    }

    static Placement Read(IEnumerable<Setting> settings, Placement placement)
    {
        // Each setting is laid over the placement so far, so of two for the same value the later
        // one holds.
        foreach (var setting in settings)
            if (Placement.Reads(setting.Name)) placement = At(setting.Place, () => placement.With(setting.Name, setting.Text));
        return placement;
    }

    void AddChildren(Element element, Node node, Vector2 size)
    {
        foreach (var child in element.Children)
        {
            // A When or a Clip makes no node: it adds to a component of the parent.
            if (child.Kind == "When") AddState(child, node);
            else if (child.Kind == "Clip") AddClip(child, node);
            else Build(child, node, size, []);
        }
    }

    Component Make(string name, string place) =>
        templates.Component(name) is { } type ? (Component)Activator.CreateInstance(type)!
        : throw new TemplateException(place, $"there is no component \"{name}\"");

    /// <summary>Puts the settings of styles where the styles are named, so that what is written beside them holds.</summary>
    List<Setting> Expand(IReadOnlyList<Setting> settings)
    {
        var all = new List<Setting>();
        foreach (var setting in settings)
        {
            if (setting.Name == "style")
            {
                foreach (string style in setting.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                {
                    if (!openStyles.Add(style)) throw new TemplateException(setting.Place, $"the style \"{style}\" uses itself");
                    all.AddRange(Expand(At(setting.Place, () => templates.Theme.Style(style))));
                    openStyles.Remove(style);
                }
            }
        }
        // Plain settings follow those of all styles, wherever the style was named, and so win over
        // them. Among styles the later one wins: in "big red", red holds over big.
        all.AddRange(settings.Where(setting => setting.Name != "style"));
        return all;
    }

    void Apply(Setting setting, Node node)
    {
        if (setting.Name == "add")
        {
            foreach (string name in setting.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries)) node.Add(Make(name, setting.Place));
            return;
        }
        // A node below goes before a component of the same name. If there is neither node nor
        // component on this node, the component is added, so naming it in a setting is enough.
        if (setting.Path.Length > 0 && node.Find(setting.Path) is { } below)
        {
            node = below;
        }
        else if (setting.Path.Length > 0)
        {
            if (templates.Component(setting.Path) is not { } type)
                throw new TemplateException(setting.Place, $"there is no node \"{setting.Path}\" below {node.Name}");
            if (!node.Components.Any(type.IsInstanceOfType)) node.Add(Make(setting.Path, setting.Place));
        }
        // A node inside has already been placed, and its children laid out against its size, when
        // a setting from outside reaches it.
        if (Placement.Reads(setting.Member))
            throw new TemplateException(setting.Place, $"{setting.Name}: set pos and size of nodes inside");
        // The pattern doesn't match null, so a member that is no property is offered to the
        // components as an event, in turn, until one binds it.
        if (Setting.Target(node, setting.Member) is var (owner, property)) property.Set(owner, setting.Value(property, templates.Theme));
        else if (!node.Components.Any(part => node.Bind(part, setting.Member, setting.Text)))
            throw new TemplateException(setting.Place, $"{node.Name} has nothing called \"{setting.Member}\"");
    }

    static Vector2 Place(Placement placement, Node node, Vector2 parentSize, string place)
    {
        // What follows its content hangs on the near edge and grows from there.
        if (node.Get<Fit>() is { } fit)
        {
            // A written size holds even where the content is followed. Only an axis without one
            // starts at 0, and an axis that Fit leaves alone stays unset.
            placement = placement with
            {
                Width = placement.Width ?? (fit.Width ? 0 : null),
                Height = placement.Height ?? (fit.Height ? 0 : null),
            };
        }
        return At(place, () => placement.Apply(node, parentSize));
    }

    /// <summary>Tells where a text stands that can't be read.</summary>
    static T At<T>(string place, Func<T> read)
    {
        // Only a FormatException is given the place; others pass through unchanged.
        try { return read(); }
        catch (FormatException error) { throw new TemplateException(place, error.Message, error); }
    }

    static void AddState(Element element, Node node)
    {
        string name = element["state"] ?? throw new TemplateException(element.Place, "a When needs a state");
        float seconds = element.Number("seconds", 0);
        var states = node.Get<States>() ?? node.Add<States>();
        // All states of a node gather in one States component. Their settings are handed over here
        // and not applied to the node.
        states.Add(name, seconds, [.. element.Settings.Where(setting => setting.Name is not ("state" or "seconds"))]);
    }

    /// <summary>
    /// Clips share one Animator, which the first of them adds if the node has none.
    /// </summary>
    static void AddClip(Element element, Node node) =>
        (node.Get<Animator>() ?? node.Add<Animator>()).Clips.Add(ClipReader.Read(element));
}
