/*
 * Ties a set of sliders and the gun switch to the rules in GameRules.Match. OnEnable calls
 * ResetView, which copies the rules into the controls silently, so that filling them changes no
 * rule; the OnSet methods carry the user's values the other way. Time, health and gun type go out
 * as events in coarser units or codes, while the other values are written straight to their rules.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>
/// The panel on which the host of a Team room changes the rules themselves. A change counts at once, and is not saved.
/// Gun, time and health are also settings of the room: the room writes these rules, on every machine.
/// </summary>
public sealed class ViewBattleAdvanced : Component
{
    /// <summary>The heat at which a blaster locks. Rules give heat per shot or second; sliders, shots or seconds per full heat.</summary>
    const float FullHeat = 2000;

    [At("Background/AdvancedView/Content/GunNode/SwitchButton")] readonly Toggle beads = null!;
    [At("Background/Done")] readonly Button done = null!;

    /// <summary>Sets the rule "Mode", which no control offers.</summary>
    public static void OnSetMode(float mode) => GameRules.Match.Mode.Value = (int)mode;

    protected override void OnEnable()
    {
        ResetView();
        Scene.Focus.Set(done);
    }

    static void SetSeconds(GameRule<int> rule, float seconds) => rule.Value = (int)(seconds * 1000);

    void ResetView()
    {
        Debuger.LogWarning("-------------> ResetView !");
        // Sliders are looked up by node name. Two of the same name make ToDictionary throw, and a
        // missing one fails at its lookup below, so a node can't be renamed without changing its
        // key here.
        var sliders = Node.GetAll<RuleSlider>().ToDictionary(static slider => slider.Node.Name);
        int speed = GameRules.Match.MaxSpeed.Value;
        beads.SetSilently(GameRules.Match.Gun.Value == ZylGunType.WaterGun);
        sliders["TimeNode"].Show(GameRules.Match.Time.Value / 1000);
        sliders["MaxHPNode"].Show(GameRules.Match.MaxHP.Value);
        sliders["BulletATKNode"].Show(GameRules.Match.Hit.Value);
        // The rule holds one of two things: a value up to Slow is a level, which TopSpeed turns
        // into a speed, and a greater one is in thousandths, so that 1500, if above Slow, shows as
        // 1.5.
        sliders["MaxSpeedNode"].Show(speed > SpeedLevels.Slow ? speed / 1000f : SpeedLevels.TopSpeed(speed));
        sliders["BulletFrequencyNode"].Show(GameRules.Match.ShootingFrequency.Value);
        // Heat per shot is turned into shots per full heat: a rule of 100 shows as 2000 / 100 =
        // 20.
        sliders["OverheatNode"].Show(FullHeat / GameRules.Match.OverheatIncrease.Value);
        sliders["OverheatRestoreNode"].Show(FullHeat / GameRules.Match.OverheatCool1.Value);
        sliders["OverheatCoolNode"].Show(FullHeat / GameRules.Match.OverheatCool2.Value);
        foreach (var (name, skill) in ((string, SkillRules)[])[
            ("Vertigo", GameRules.Match.Vertigo), ("Blindness", GameRules.Match.Blindness),
            ("Invincible", GameRules.Match.Invincible), ("SpeedUp", GameRules.Match.SpeedUp)])
        {
            // Dividing by a float keeps the fraction: 1500 shows as 1.5, which SetSeconds turns
            // back into 1500.
            sliders[$"{name}CD"].Show(skill.Pause.Value / 1000f);
            sliders[$"{name}Buff"].Show(skill.Duration.Value / 1000f);
        }
    }

    /// <summary>
    /// The event carries whole minutes. The cast comes before the division, so 300 and 330 seconds
    /// both send 5.
    /// </summary>
    void OnSetTime(float seconds) => EventMachine.SendEvent(BattleTeamEventID.EventID_UI2ChangeGameTime, (int)seconds / 60);
    /// <summary>
    /// Health is sent in whole hundreds: 500 sends 5.
    /// </summary>
    void OnSetMaxHP(float health) => EventMachine.SendEvent(BattleTeamEventID.EventID_UI2ChangeMaxHp, (int)health / 100);
    void OnSetHit(float damage) => GameRules.Match.Hit.Value = (int)damage;
    void OnSetMaxSpeed(float speed) => GameRules.Match.MaxSpeed.Value = (int)(speed * 1000);
    void OnSetShootingFrequency(float shots) => GameRules.Match.ShootingFrequency.Value = (int)shots;
    /// <summary>
    /// Reverses the division in ResetView but cuts to a whole number: 30 shots store 66, which is
    /// read back as about 30.3.
    /// </summary>
    void OnSetOverheatIncrease(float shots) => GameRules.Match.OverheatIncrease.Value = (int)(FullHeat / shots);
    void OnSetOverheatCool1(float seconds) => GameRules.Match.OverheatCool1.Value = (int)(FullHeat / seconds);
    void OnSetOverheatCool2(float seconds) => GameRules.Match.OverheatCool2.Value = (int)(FullHeat / seconds);

    void OnSetSkillVertigo(float seconds) => SetSeconds(GameRules.Match.Vertigo.Pause, seconds);
    void OnSetBuffVertigo(float seconds) => SetSeconds(GameRules.Match.Vertigo.Duration, seconds);
    void OnSetSkillBlindness(float seconds) => SetSeconds(GameRules.Match.Blindness.Pause, seconds);
    void OnSetBuffBlindness(float seconds) => SetSeconds(GameRules.Match.Blindness.Duration, seconds);
    void OnSetSkillInvincible(float seconds) => SetSeconds(GameRules.Match.Invincible.Pause, seconds);
    void OnSetBuffInvincible(float seconds) => SetSeconds(GameRules.Match.Invincible.Duration, seconds);
    void OnSetSkillSpeedUp(float seconds) => SetSeconds(GameRules.Match.SpeedUp.Pause, seconds);
    void OnSetBuffSpeedUp(float seconds) => SetSeconds(GameRules.Match.SpeedUp.Duration, seconds);

    /// <summary>
    /// On means the water gun, as in ResetView. The armour rule is set here directly, while the gun
    /// type is only sent, as 0 for on and 1 for off.
    /// </summary>
    void OnSetGun(bool on)
    {
        Debuger.Log($"OnSetGun:{on}");
        GameRules.Match.ArmorEnable.Value = on;
        EventMachine.SendEvent(BattleTeamEventID.EventID_UI2ChangeGunTyp, on ? 0 : 1);
    }

    void OnDone()
    {
        EventMachine.SendEvent(BattleEventID.EventID_UIConfigurationDone);
        Node.Destroy();
    }

    void OnRestoreDefault()
    {
        EventMachine.SendEvent(BattleEventID.EventID_UIConfigurationRestore);
        // This reads whatever the rules hold now, so the controls show the defaults only if the
        // event's handlers have already written them.
        ResetView();
    }
}
