/*
 * Turns the application's launch and stop orders for one skill ID into a run of the program in the
 * skill's slot. ProgramsModule owns that run, and its Ended event takes the buff away, however the
 * run came to its end.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The user's own skill: runs the program in the first slot, and shows as a buff for as long.</summary>
public sealed class CustomSkillModule : RobotModule
{
    const int Slot = (int)ZylScratchProjectSkillType.FpvSkill;

    double readyAt;

    ProgramsModule Programs => Get<ProgramsModule>();
    static int Skill => GameRules.Match.CustomSkill.ID;
    static int Buff => GameRules.Match.CustomSkill.BuffID;
    bool IsRunning => Programs.State == ZylScratchState.CustomSkillRunning;

    internal override void OnCreate()
    {
        // Launch relies on this check, since starting an empty slot would throw.
        RefuseIf<ZylLongParamValue>(ZylVyrmekSystemLaunchMultiPlayerSkill,
            skill => skill.value == Skill && (!Programs.CanStart(Slot) || Scene.Time < readyAt || Body.Health <= 0));
        On<ZylLongParamValue>(ZylVyrmekSystemLaunchMultiPlayerSkill, skill =>
        {
            if (skill.value == Skill) Launch();
        });
        On<ZylLongParamValue>(ZylVyrmekSystemStopMultiPlayerSkill, skill =>
        {
            if (skill.value == Skill) Stop();
        });
        On(ZylVyrmekSystemGameEnd, Stop);
        Programs.Ended += () => Get<BuffsModule>().Remove(Buff);
    }

    internal override void OnLateUpdate()
    {
        if (IsRunning && Body.Health <= 0) Stop();
    }

    void Launch()
    {
        // The cooldown counts from the launch, not from the program's end: launched at 100 with 30
        // seconds, it is ready at 130.
        readyAt = Scene.Time + Get<RulesModule>().Skill(Skill).CoolDownSeconds;
        Get<BuffsModule>().Add(Buff, Skill, Keys.Get<ZylGameRoleConfigParamValue>(ZylVyrmekSystemGameRoleConfig).playerID);
        Programs.Start(Slot, ZylScratchState.CustomSkillRunning);
    }

    void Stop()
    {
        // Programs.Stop ends whichever program runs, so one started in another way must be left
        // alone here.
        if (IsRunning) Programs.Stop();
    }
}
