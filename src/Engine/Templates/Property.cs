using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Gives a property another name in templates, or one to a property that only they use.</summary>
[AttributeUsage(AttributeTargets.Property)]
sealed class WrittenAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Something that templates, states and copies can set on a node or component.</summary>
sealed class Property(PropertyInfo info)
{
    /// <summary>The members that a class itself gives its objects.</summary>
    public const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, Property[]> known = new();

    public string Name { get; } = info.GetCustomAttribute<WrittenAttribute>()?.Name ?? info.Name;
    public Type Type => info.PropertyType;
    public object? Get(object owner) => info.GetValue(owner);
    public void Set(object owner, object? value) => info.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
    public Action<T> Setter<T>(object owner) => info.SetMethod!.CreateDelegate<Action<T>>(owner);

    public bool CanCopy => info.GetMethod is { IsPublic: true };

    /// <summary>Everything that can be set on a class, those of its bases first.</summary>
    public static IReadOnlyList<Property> Of(Type type) => known.GetOrAdd(type, static type =>
    {
        var bases = new Stack<Type>();
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType) bases.Push(t);
        return
        [
            .. from t in bases
               from info in t.GetProperties(Declared)
               where info.GetIndexParameters().Length == 0
                   && (info.SetMethod is { IsPublic: true } || info.GetCustomAttribute<WrittenAttribute>() is not null)
               select new Property(info),
        ];
    });

    public static Property? Find(Type type, string name)
    {
        foreach (var property in Of(type))
            if (string.Equals(property.Name, name, StringComparison.OrdinalIgnoreCase)) return property;
        return null;
    }
}
