/*
 * Finds by reflection which frame callbacks a component's type overrides, and caches the answer
 * per type as combined flags.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Which callbacks of each frame a component class has, so that the others cost nothing.</summary>
[Flags]
enum Hooks
{
    None = 0, Update = 1, LateUpdate = 2, Draw = 4, Paint = 8,
}

static class HooksOf
{
    static readonly ConcurrentDictionary<Type, Hooks> known = new();

    public static Hooks Component(Component component) => known.GetOrAdd(component.GetType(), static type =>
        (Has(type, "OnUpdate") ? Hooks.Update : 0) | (Has(type, "OnLateUpdate") ? Hooks.LateUpdate : 0)
        | (Has(type, "OnDraw") ? Hooks.Draw : 0) | (Has(type, "OnPaint") ? Hooks.Paint : 0));

    /// <summary>
    /// An override is declared by a subclass, so GetMethod then reports a DeclaringType other than
    /// Component; a name it can't find would throw here.
    /// </summary>
    static bool Has(Type type, string callback) =>
        type.GetMethod(callback, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
