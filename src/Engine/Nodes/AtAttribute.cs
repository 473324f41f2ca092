using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>A field that holds the node, or the component of the node, at a path below; filled when its component is created.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AtAttribute(string path) : Attribute
{
    static readonly ConcurrentDictionary<Type, (FieldInfo Field, string Path)[]> known = new();

    public string Path => path;

    /// <summary>The marked fields of a class and its bases.</summary>
    public static IReadOnlyList<(FieldInfo Field, string Path)> Of(Type type) => known.GetOrAdd(type, static type =>
    {
        var fields = new List<(FieldInfo, string)>();
        for (var t = type; t is not null && t != typeof(Component); t = t.BaseType)
        {
            foreach (var field in t.GetFields(Property.Declared))
                if (field.GetCustomAttribute<AtAttribute>() is { } at) fields.Add((field, at.Path));
        }
        return [.. fields];
    });

    /// <summary>What stands at the path: null when the node, or its component of that class, is missing.</summary>
    public static object? Resolve(Node node, string path, Type type)
    {
        var found = path == "." ? node : node.Find(path);
        return type == typeof(Node) ? found : found?.Components.FirstOrDefault(type.IsInstanceOfType);
    }

    internal static void Fill(Component component)
    {
        foreach (var (field, path) in Of(component.GetType()))
        {
            field.SetValue(component, Resolve(component.Node, path, field.FieldType)
                ?? throw new InvalidOperationException(
                    $"{component.Node.Path} needs a {field.FieldType.Name} at \"{path}\" for {component.GetType().Name}"));
        }
    }
}
