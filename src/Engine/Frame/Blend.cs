using System.Numerics;

namespace Engine;

/// <summary>Takes a property from one value to another.</summary>
static class Blend
{
    /// <summary>A setter that interpolates without allocating; null for types that can't be interpolated.</summary>
    public static Action<float>? Of(object owner, Property property, object? from, object? to) => (from, to) switch
    {
        (float a, float b) => Of(owner, property, a, b, float.Lerp),
        (Vector2 a, Vector2 b) => Of(owner, property, a, b, Vector2.Lerp),
        (Vector3 a, Vector3 b) => Of(owner, property, a, b, Vector3.Lerp),
        (Color a, Color b) => Of(owner, property, a, b, Color.Mix),
        _ => null,
    };

    static Action<float> Of<T>(object owner, Property property, T from, T to, Func<T, T, float, T> mix) where T : struct
    {
        if (property.Type == typeof(T?))
        {
            var setOptional = property.Setter<T?>(owner);
            return t => setOptional(mix(from, to, t));
        }
        var set = property.Setter<T>(owner);
        return t => set(mix(from, to, t));
    }
}
