using System.Globalization;

namespace Wheelhouse.Frame;

/// <summary>One of the rules that robots judge by, with its type. It is stored, and told to robots, as a whole number.</summary>
/// <param name="path">Where <see cref="ConfigurationManager"/> keeps it; the node above holds its number for robots.</param>
public sealed class GameRule<T>(params string[] path) : IStoredValue<T> where T : struct
{
    /// <summary>Assigning it calls its listeners, also with the value it had; saving is another step.</summary>
    public T Value
    {
        get => From(Node.GetValue<object>());
        set => DataStore<ConfigurationManager>.SetValue(Number(value), path);
    }

    /// <summary>The number by which robots know the rule.</summary>
    public int ID => DataStore<ConfigurationManager>.GetValue<int>(path.AsSpan(..^1));

    public IDataNode Node => DataStore<ConfigurationManager>.GetSettingData(path)!;

    public T From(object? stored) => typeof(T) == typeof(bool) ? (T)(object)((int)stored! == 1) : (T)stored!;

    /// <summary>The rule with a value that only one robot gets.</summary>
    public (int Rule, int Value) With(T value) => (ID, Number(value));

    static int Number(T value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
}
