using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Keeps the robot's health, and decides what a hit costs.</summary>
public sealed class RefereeModule : RobotModule
{
    const int HealthRule = 1004, DamageRule = 1005, InfraredRule = 1030, ArmorRule = 1031, HealthLossRule = 1032;

    /// <summary>What running into something costs outside a match, as a fraction of a hit.</summary>
    const float BumpFraction = 0.1f;

    /// <summary>How long a revival protects where no table says how long invincibility lasts.</summary>
    const float UsualSafeSeconds = 3;

    const float LimpingSpeedFactor = 0.5f;

    float health = 100, total = 100, damagePerHit = 10;
    bool infraredCounts = true, armorCounts = true, losesHealth = true;
    double safeUntil;

    /// <summary>Whether another player's skill would act on the robot now.</summary>
    internal bool FeelsSkills => infraredCounts && IsTarget;

    MatchModule Match => Get<MatchModule>();

    bool IsTarget => health > 0 && Match.IsRunning && !Get<SkillsModule>().IsInvincible;

    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylArmorUnderAttack);
        Keys.Set(ZylVyrmekSystemTotalHP, total);
        Keys.Set(ZylVyrmekSystemCurrentHP, health);
        On(ZylVyrmekSystemGameStart, () => SetState(RobotState.Revive));
        On(ZylVyrmekSystemRevive, state =>
            SetState(string.IsNullOrEmpty(state.Text) ? RobotState.Revive : (RobotState)state.Read<ZylLongParamValue>().value));
        On(ZylVyrmekSystemKill, () => SetState(RobotState.Dead));

        Match.Left += () => SetState(RobotState.Revive);   // the application can't say so when the link is down
        var rules = Get<RulesModule>();
        rules.OnRule(HealthRule, value => total = Math.Max(1, value));
        rules.OnRule(DamageRule, value => damagePerHit = value);
        rules.OnRule(InfraredRule, value => infraredCounts = value != 0);
        rules.OnRule(ArmorRule, value => armorCounts = value != 0);
        rules.OnRule(HealthLossRule, value => losesHealth = value != 0);
        rules.Received += _ => SetHealth(total);
    }

    internal override void OnBodyCreated() => Body.Struck += hit =>
    {
        if (Match.IsOnPage) JudgeInMatch(hit);
        else JudgeAlone(hit);
    };

    internal override void OnUpdate()
    {
        if (World.IsBuilt && Body.Limps) Get<SteeringModule>().ScaleSpeed(LimpingSpeedFactor);
    }

    void SetState(RobotState state)
    {
        bool limps = state == RobotState.BadInjured && Match.IsOnPage;
        SetHealth(limps || state == RobotState.Dead ? 0 : total);
        Body.Limps = limps;
        safeUntil = state == RobotState.ReviveWithWudi
            ? Scene.Time + (Get<RulesModule>().BuffSeconds(SkillsModule.InvincibleBuff) ?? UsualSafeSeconds) : 0;
    }

    void SetHealth(float now)
    {
        health = now;
        Body.Health = now / total;
        Body.Limps = false;
        Keys.Set(ZylVyrmekSystemTotalHP, total);
        Keys.Push(ZylVyrmekSystemCurrentHP, new ZylFloatParamValue(health));
        if (health == 0) Get<BuffsModule>().Clear();
    }

    void JudgeAlone(ArmorHit hit)
    {
        float part = hit.Kind == ZylArmorUnderAttackType.Bullet ? 1
            : armorCounts ? BumpFraction
            : 0;
        float damage = losesHealth ? part * damagePerHit : 0;
        Report(hit, damage, shooterID: -1);
        if (Get<SwitchesModule>().IsOn(ZylQxEnableFunctionType.Blooded)) SetHealth(Math.Max(0, health - damage));
    }

    /// <summary>
    /// The application pairs each reported hit with the next change of health, so a hit that costs nothing isn't reported.
    /// The switch for losing health is ignored: it is off under every prompt, which would be a shield.
    /// </summary>
    void JudgeInMatch(ArmorHit hit)
    {
        if (hit.Kind != ZylArmorUnderAttackType.Bullet || hit.By?.Node.Get<StandIn>() is not { } shooter) return;
        bool counts = hit.By.Gun == ZylGunType.Infrared ? infraredCounts : armorCounts;
        if (!counts || !losesHealth || damagePerHit <= 0 || !IsTarget || Scene.Time < safeUntil) return;
        Report(hit, damagePerHit, shooter.PlayerID);
        SetHealth(Math.Max(0, health - damagePerHit));
    }

    void Report(ArmorHit hit, float damage, int shooterID) => Keys.Push(ZylArmorUnderAttack,
        new ZylArmorUnderAttackParamValue { index = hit.Plate, attackType = hit.Kind, playerID = shooterID, damage = damage });
}
