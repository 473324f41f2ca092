using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The list of effects that act on the robot. It is reported whole at each change.</summary>
public sealed class BuffsModule : RobotModule
{
    readonly List<ZylBuffInfoParamValue> buffs = [];

    /// <summary>When each buff of the list ends, by its id.</summary>
    readonly Dictionary<int, double> ends = [];

    internal bool Has(int id) => ends.ContainsKey(id);

    /// <summary>A buff that acts already only starts its time anew.</summary>
    internal void Add(int id, int fromSkill, int fromPlayer = 0, float seconds = float.PositiveInfinity)
    {
        if (!Has(id)) buffs.Add(new() { buffID = (ushort)id, fromSkill = (ushort)fromSkill, fromPlayer = (ushort)fromPlayer });
        ends[id] = Scene.Time + seconds;
        Report();
    }

    internal void Remove(int id)
    {
        if (!ends.Remove(id)) return;
        buffs.RemoveAt(buffs.FindIndex(buff => buff.buffID == (ushort)id));
        Report();
    }

    internal void Clear()
    {
        if (buffs is []) return;
        buffs.Clear();
        ends.Clear();
        Report();
    }

    internal override void OnLateUpdate()
    {
        foreach (var (id, end) in ends)
            if (Scene.Time >= end) Remove(id);
    }

    void Report() => Keys.Set(ZylVyrmekSystemBuffs, new ZylGameBuffsParamValue { Buffs = buffs });
}
