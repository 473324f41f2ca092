using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>
/// The four skills of a match: two are beamed at another robot, two act on this one. The rule table gives each its buff, the buff's
/// time and a cool-down. Blindness does nothing here: the application blinds itself.
/// </summary>
public sealed class SkillsModule : RobotModule
{
    const int Blindness = 1101, Vertigo = 1102, Invincible = 1103, SpeedUp = 1104;
    const int VertigoBuff = 1501, SpeedUpBuff = 1504;

    internal const int InvincibleBuff = 1503;

    const float SpinDegreesPerSecond = 360, SpeedUpFactor = 1.5f;

    readonly Dictionary<int, double> readyAt = [];

    internal bool IsInvincible => Buffs.Has(InvincibleBuff);

    BuffsModule Buffs => field ??= Get<BuffsModule>();

    internal static bool IsBeam(int skill) => skill is Blindness or Vertigo;

    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylVyrmekSystemSkillStatus, ZylVyrmekSystemUnderAbilitiesAttack);
        RefuseIf<ZylLongParamValue>(ZylVyrmekSystemLaunchMultiPlayerSkill, skill => IsOneOfFour(skill) && !CanLaunch((int)skill.value));
        On<ZylLongParamValue>(ZylVyrmekSystemLaunchMultiPlayerSkill, skill =>
        {
            if (IsOneOfFour(skill)) Launch((int)skill.value);
        });
        On<ZylAbilitiesAttackParamValue>(ZylVyrmekSystemAbilitiesAttack, attack => Beam(attack.skillID));
        On(ZylVyrmekSystemGameStart, readyAt.Clear);
        Get<SteeringModule>().Interlock.BlockWhile(IsDizzy);
        Get<BlasterModule>().Interlock.BlockWhile(IsDizzy);
    }

    internal override void OnUpdate()
    {
        if (Buffs.Has(SpeedUpBuff)) Get<SteeringModule>().ScaleSpeed(SpeedUpFactor);
        if (!IsDizzy()) return;
        Get<SteeringModule>().DriveByHead(0, 0);
        Get<SteeringModule>().Aim(0, SpinDegreesPerSecond);
    }

    /// <summary>Called when another player's beam has reached this robot.</summary>
    internal void Suffer(int skill, int fromPlayer)
    {
        if (!Get<RefereeModule>().FeelsSkills) return;
        Keys.Push(ZylVyrmekSystemUnderAbilitiesAttack,
            new ZylAbilitiesAttackParamValue(ZylAbilitiesSendDevice.MidInfrared, fromPlayer, skill));
        AddBuff(skill, fromPlayer);
    }

    static bool IsOneOfFour(ZylLongParamValue skill) => skill.value is Blindness or Vertigo or Invincible or SpeedUp;

    bool IsDizzy() => Buffs.Has(VertigoBuff);

    bool CanLaunch(int skill) => Body.Health > 0 && Scene.Time >= readyAt.GetValueOrDefault(skill)
        && Get<MatchModule>() is { IsRunning: true } or { IsOnPage: false };

    void Launch(int skill)
    {
        float coolDown = Get<RulesModule>().Skill(skill).CoolDownSeconds;
        readyAt[skill] = Scene.Time + coolDown;
        Keys.Push(ZylVyrmekSystemSkillStatus,
            new ZylSkillStatusParamValue { skillStatus = [new() { skillID = skill, skillCD = (int)MathF.Round(coolDown * 1000) }] });
        if (IsBeam(skill)) Beam(skill);
        else AddBuff(skill, Get<MatchModule>().PlayerID);
    }

    /// <summary>Sends a skill along the beam. Only those that act on others are sent; for any other number the beam just shows.</summary>
    void Beam(int skill)
    {
        Body.InfraredRay.Show();
        if (IsBeam(skill)) Get<FloorModule>().TellBeam(skill, Body.InfraredRay.FirstRobot());
    }

    void AddBuff(int skill, int fromPlayer)
    {
        var (_, buff, seconds) = Get<RulesModule>().Skill(skill);
        if (seconds > 0) Buffs.Add(buff, skill, fromPlayer, seconds);
    }
}
