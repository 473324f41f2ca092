using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The user's own skill. It shows as a buff from its launch until it is stopped or the link is lost.</summary>
public sealed class CustomSkillModule : RobotModule
{
    const int Skill = 1200, Buff = 1600;

    internal override void OnCreate()
    {
        On<ZylLongParamValue>(ZylVyrmekSystemLaunchMultiPlayerSkill, skill =>
        {
            if (skill.value == Skill) Get<BuffsModule>().Add(Buff, Skill);
        });
        On<ZylLongParamValue>(ZylVyrmekSystemStopMultiPlayerSkill, skill =>
        {
            if (skill.value == Skill) Stop();
        });
    }

    internal override void OnLink(bool up)
    {
        if (!up) Stop();
    }

    void Stop() => Get<BuffsModule>().Remove(Buff);
}
