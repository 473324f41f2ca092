using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Reads a game's rule table and hands each rule to the module that it concerns.</summary>
public sealed class RulesModule : RobotModule
{
    readonly Dictionary<int, Action<int>?> handlers = [];
    readonly Dictionary<int, int> buffs = [];
    readonly Dictionary<int, (int CoolDown, int Buff)> skills = [];

    /// <summary>Raised with the whole table, after the handlers of its rules.</summary>
    internal event Action<List<int>>? Received;

    internal override void OnCreate() => On<ZylListParamValue>(ZylVyrmekSystemGameConfigList, table => Read(table.list));

    /// <summary>Calls back with the rule's value whenever a table holds it.</summary>
    internal void OnRule(int rule, Action<int> handler) => handlers[rule] = handlers.GetValueOrDefault(rule) + handler;

    /// <summary>What the last table said of a skill; all 0 for one that it didn't name.</summary>
    internal (float CoolDownSeconds, int Buff, float BuffSeconds) Skill(int id)
    {
        var (coolDown, buff) = skills.GetValueOrDefault(id);
        return (coolDown / 1000f, buff, buffs.GetValueOrDefault(buff) / 1000f);
    }

    /// <summary>How long a buff lasts by the last table that named it; null if none has.</summary>
    internal float? BuffSeconds(int id) => buffs.TryGetValue(id, out int milliseconds) ? milliseconds / 1000f : null;

    /// <param name="table">
    /// Three sections, each a count and so many entries: rules (number, value), buffs (id, milliseconds),
    /// and skills (id, milliseconds of cool-down, 1, buff).
    /// </param>
    void Read(List<int> table)
    {
        int next = 0;
        foreach (int[] rule in Section(width: 2)) handlers.GetValueOrDefault(rule[0])?.Invoke(rule[1]);
        foreach (int[] buff in Section(width: 2)) buffs[buff[0]] = buff[1];
        foreach (int[] skill in Section(width: 4)) skills[skill[0]] = (skill[1], skill[3]);
        Received?.Invoke(table);

        IEnumerable<int[]> Section(int width)
        {
            for (int count = next < table.Count ? table[next++] : 0; count > 0 && next + width <= table.Count; count--, next += width)
                yield return [.. table.Slice(next, width)];
        }
    }
}
