/*
 * Calls a component's method by name when an event fires. The constructor only splits and parses
 * the text; Handler wraps Call in a delegate of the event's type, and Call looks the method up
 * with Find at the first event and keeps it. So a binding can be made before its node has a
 * parent, and IsFound tells whether a lookup would succeed at that moment.
 */
using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>
/// What a template lets an event call: a method of the nearest component above that has it, "DestroySelf", perhaps with a fixed
/// number, truth value or text, "SetCameraType(1)". Without one the method gets the event's own value, if it takes any.
/// </summary>
sealed class Binding
{
    readonly Node node;
    readonly object? argument;
    readonly bool hasArgument;
    (Component Owner, MethodInfo Method)? target;

    public Binding(Node node, string text)
    {
        this.node = node;
        int open = text.IndexOf('(');
        Method = open < 0 ? text : text[..open];
        string written = open < 0 ? "" : text[(open + 1)..].TrimEnd(')');
        hasArgument = written.Length > 0;
        // The first reading that fits wins: (1) gives an int, (1.5) a float, (true) a bool, and
        // the rest is text without its quotes. Empty brackets count as no argument.
        argument = int.TryParse(written, CultureInfo.InvariantCulture, out int whole) ? whole
            : float.TryParse(written, CultureInfo.InvariantCulture, out float number) ? number
            : bool.TryParse(written, out bool truth) ? truth
            : written.Trim('"', '\'');
    }

    public string Method { get; }

    /// <summary>Whether something above has the method.</summary>
    public bool IsFound => Find() is not null;

    /// <summary>A handler for an event of one of the usual kinds.</summary>
    public Delegate Handler(Type type) =>
        type == typeof(Action) ? (Action)(() => Call(null))
        : type == typeof(Action<bool>) ? (Action<bool>)(value => Call(value))
        : type == typeof(Action<int>) ? (Action<int>)(value => Call(value))
        : type == typeof(Action<float>) ? (Action<float>)(value => Call(value))
        : type == typeof(Action<string>) ? (Action<string>)(value => Call(value))
        : throw new NotSupportedException($"templates can't bind events of type {type}");

    void Call(object? value)
    {
        // Where the node hangs at the first call decides; moving it later doesn't change the
        // owner.
        target ??= Find() ?? throw new InvalidOperationException($"nothing above {node.Path} has a method {Method}");
        var (owner, method) = target.Value;
        if (owner.Destroyed) return;
        object?[] arguments = method.GetParameters() is [var parameter]
            ? [Convert(hasArgument ? argument : value, parameter.ParameterType)] : [];
        // Exceptions of the method come out as they are, not wrapped in a
        // TargetInvocationException.
        method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    /// <summary>
    /// ChangeType makes a fixed 1 into 1f for a float parameter. An enum is made from its number,
    /// which must be a whole one.
    /// </summary>
    static object? Convert(object? value, Type type) =>
        value is null || type.IsInstanceOfType(value) ? value
        : type.IsEnum ? Enum.ToObject(type, value)
        : System.Convert.ChangeType(value, type, CultureInfo.InvariantCulture);

    (Component, MethodInfo)? Find()
    {
        for (var above = node; above is not null; above = above.Parent)
        {
            foreach (var part in above.Components)
            {
                for (var type = part.GetType(); type is not null && type != typeof(Component); type = type.BaseType)
                {
                    foreach (var method in type.GetMethods(Property.Declared))
                    {
                        // A fixed argument needs a parameter to take it. Without one, a method
                        // that has no parameter fits too, and Call drops the event's value.
                        if (method.Name == Method
                            && method.GetParameters().Length <= 1 && !(hasArgument && method.GetParameters().Length == 0))
                        {
                            return (part, method);
                        }
                    }
                }
            }
        }
        return null;
    }
}
