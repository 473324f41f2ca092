using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Wheelhouse.Workbench;

/// <summary>A command of a ./drive script.</summary>
/// <param name="Usage">Its name in lower case, which may be several words, then its arguments: "robot push KEY JSON".</param>
/// <param name="Description">Its line in the help.</param>
/// <param name="Handler">
/// Takes the arguments typed: numbers, enums, bool (on, down, true; off, up, false) and strings. The last string may hold spaces;
/// parameters with a default may be left out.
/// </param>
public sealed partial record Word(string Usage, string Description, Delegate Handler)
{
    public string Name { get; } = string.Join(' ', Usage.Split(' ').TakeWhile(part => part.All(c => c is '-' || char.IsLower(c))));

    /// <summary>Whether a line begins with its name.</summary>
    public bool Begins(string line) => $"{line} ".StartsWith($"{Name} ", StringComparison.Ordinal);

    /// <summary>Runs it if the rest of the line fits its parameters.</summary>
    public bool TryRun(string line)
    {
        if (Arguments(line[Name.Length..]) is not { } arguments) return false;
        Handler.Method.Invoke(Handler.Target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        return true;
    }

    object?[]? Arguments(string text)
    {
        var parameters = Handler.Method.GetParameters();
        var tokens = Token().Matches(text);
        int spare = Math.Max(0, tokens.Count - parameters.Length), next = 0;
        int lastString = Array.FindLastIndex(parameters, parameter => parameter.ParameterType == typeof(string));
        if (spare > 0 && lastString < 0) return null;
        object?[] arguments = new object?[parameters.Length];
        for (int i = 0; i < parameters.Length; i++)
        {
            if (next == tokens.Count)
            {
                if (!parameters[i].HasDefaultValue) return null;
                arguments[i] = parameters[i].DefaultValue;
                continue;
            }
            var first = tokens[next];
            if (i == lastString) next += spare;
            var last = tokens[next];
            next++;
            arguments[i] = Parse(text[first.Index..(last.Index + last.Length)], parameters[i].ParameterType);
            if (arguments[i] is null) return null;
        }
        return arguments;
    }

    static object? Parse(string text, Type type)
    {
        if (type.IsEnum) return Enum.TryParse(type, text, ignoreCase: true, out object? value) ? value : null;
        if (type == typeof(bool)) return text switch { "on" or "down" or "true" => true, "off" or "up" or "false" => false, _ => null };
        try { return Convert.ChangeType(text, type, CultureInfo.InvariantCulture); }
        catch (Exception error) when (error is FormatException or OverflowException) { return null; }
    }

    [GeneratedRegex(@"\S+")]
    private static partial Regex Token();
}
