using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Keeps the robot's health, and decides what a hit costs.</summary>
public sealed class RefereeModule : RobotModule
{
    const int HealthRule = 1004, DamageRule = 1005, ArmorRule = 1031, HealthLossRule = 1032;

    /// <summary>What running into something costs, as a fraction of a hit.</summary>
    const float BumpFraction = 0.1f;

    float health = 100, total = 100, damagePerHit = 10;
    bool bumpsCount = true, losesHealth = true;

    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylArmorUnderAttack, ZylVyrmekSystemUnderAbilitiesAttack);
        Keys.Set(ZylVyrmekSystemTotalHP, total);
        Keys.Set(ZylVyrmekSystemCurrentHP, health);
        On(ZylVyrmekSystemGameStart, () => SetHealth(total));
        On<ZylLongParamValue>(ZylVyrmekSystemRevive, state => SetHealth(state.value == (long)RobotState.Dead ? 0 : total));
        On(ZylVyrmekSystemKill, () => SetHealth(0));

        var rules = Get<RulesModule>();
        rules.OnRule(HealthRule, value => total = Math.Max(1, value));
        rules.OnRule(DamageRule, value => damagePerHit = value);
        rules.OnRule(ArmorRule, value => bumpsCount = value != 0);
        rules.OnRule(HealthLossRule, value => losesHealth = value != 0);
        rules.Received += _ => SetHealth(total);
    }

    internal override void OnBodyCreated() => Body.Struck += OnStruck;

    void SetHealth(float now)
    {
        (health, Body.Health) = (now, now / total);
        Keys.Set(ZylVyrmekSystemTotalHP, total);
        Keys.Push(ZylVyrmekSystemCurrentHP, new ZylFloatParamValue(health));
    }

    void OnStruck(ArmorHit hit)
    {
        float damage = !losesHealth ? 0 : damagePerHit * (hit.Kind == ZylArmorUnderAttackType.Bullet ? 1 : bumpsCount ? BumpFraction : 0);
        Keys.Push(ZylArmorUnderAttack,
            new ZylArmorUnderAttackParamValue { index = hit.Plate, attackType = hit.Kind, playerID = -1, damage = damage });
        if (Get<SwitchesModule>().IsOn(ZylQxEnableFunctionType.Blooded)) SetHealth(Math.Max(0, health - damage));
    }
}
