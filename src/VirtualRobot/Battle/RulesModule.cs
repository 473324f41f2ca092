using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Reads a game's rule table and hands each rule to the module that it concerns.</summary>
public sealed class RulesModule : RobotModule
{
    readonly Dictionary<int, Action<int>?> handlers = [];

    /// <summary>Raised with the whole table, after the handlers of its rules.</summary>
    internal event Action<List<int>>? Received;

    internal override void OnCreate() => On<ZylListParamValue>(ZylVyrmekSystemGameConfigList, table => Read(table.list));

    /// <summary>Calls back with the rule's value whenever a table holds it.</summary>
    internal void OnRule(int rule, Action<int> handler) => handlers[rule] = handlers.GetValueOrDefault(rule) + handler;

    /// <param name="table">How many rules there are, then the number and the value of each.</param>
    void Read(List<int> table)
    {
        for (int i = 1; i + 1 < table.Count && i < 2 * table[0]; i += 2) handlers.GetValueOrDefault(table[i])?.Invoke(table[i + 1]);
        Received?.Invoke(table);
    }
}
