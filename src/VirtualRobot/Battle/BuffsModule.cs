using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The list of effects that act on the robot. It is reported whole at each change.</summary>
public sealed class BuffsModule : RobotModule
{
    readonly List<ZylBuffInfoParamValue> buffs = [];

    internal bool Has(int id)
    {
        foreach (var buff in buffs)
            if (buff.buffID == id) return true;
        return false;
    }

    /// <summary>Takes the place of a buff with the same id.</summary>
    internal void Add(int id, int fromSkill, int fromPlayer = 0)
    {
        buffs.RemoveAll(buff => buff.buffID == id);
        buffs.Add(new() { buffID = (ushort)id, fromSkill = (ushort)fromSkill, fromPlayer = (ushort)fromPlayer });
        Report();
    }

    internal void Remove(int id)
    {
        if (buffs.RemoveAll(buff => buff.buffID == id) > 0) Report();
    }

    void Report() => Keys.Set(ZylVyrmekSystemBuffs, new ZylGameBuffsParamValue { Buffs = buffs });
}
