namespace Engine;

public sealed partial class Node
{
    /// <summary>What templates bound to events of this node's components.</summary>
    readonly List<(Component Part, string Event, string Call)> bindings = [];

    internal IEnumerable<Binding> Bindings => bindings.Select(binding => new Binding(this, binding.Call));

    /// <summary>
    /// Copies the node with everything below it, as it is now. What the template bound to events is bound to the copy, too;
    /// listeners that code added are not. The copy becomes the last child of a parent, or of this node's own.
    /// </summary>
    public Node Clone(Node? parent = null)
    {
        var copy = Copy();
        copy.SetParent(parent ?? Parent, keepPlace: false);
        return copy;
    }

    /// <summary>Binds a call to an event of a component; false when it has no event of that name.</summary>
    internal bool Bind(Component part, string name, string call)
    {
        var info = part.GetType().GetEvents().FirstOrDefault(e => string.Equals(e.Name, name, StringComparison.OrdinalIgnoreCase));
        if (info is null) return false;
        info.AddEventHandler(part, new Binding(this, call).Handler(info.EventHandlerType!));
        bindings.Add((part, info.Name, call));
        return true;
    }

    Node Copy()
    {
        var copy = new Node(Scene, Name) { Tag = Tag, Layer = Layer, active = active };
        foreach (var property in Property.Of(typeof(Node)))
        {
            if (property.Name is nameof(AnchorMin) or nameof(AnchorMax) or nameof(Pivot) or nameof(Pos) or nameof(SizeDelta)
                or nameof(Scale) or nameof(Rotation) or nameof(Flex) or nameof(IgnoreLayout))
            {
                property.Set(copy, property.Get(this));
            }
        }
        copy.depth = depth;
        foreach (var part in components)
        {
            var added = copy.Add((Component)Activator.CreateInstance(part.GetType())!);
            added.CopyFrom(part);
            foreach (var (of, name, call) in bindings)
                if (of == part) copy.Bind(added, name, call);
        }
        foreach (var child in children) child.Copy().SetParent(copy, keepPlace: false);
        for (int i = 0; i < components.Count; i++) copy.components[i].AfterCopy(components[i]);
        return copy;
    }
}
