using Engine;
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

    const string Pause = "SkillConfiguration", Duration = "buffConfiguration";

    [At("Background/AdvancedView/Content/GunNode/SwitchButton")] readonly Toggle beads = null!;
    [At("Background/Done")] readonly Button done = null!;

    /// <summary>Sets the rule "Mode", which no control offers.</summary>
    public static void OnSetMode(float mode) => MatchRules.Set("Mode", (int)mode);

    protected override void OnEnable()
    {
        ResetView();
        Scene.Focus.Set(done);
    }

    static string[] PathOf(string group, string skill) => [MatchRules.Root, group, skill, "cd"];

    static void SetSeconds(string group, string skill, float seconds) =>
        ConfigurationManager.SetValue((int)seconds * 1000, PathOf(group, skill));

    void ResetView()
    {
        Debuger.LogWarning("-------------> ResetView !");
        var sliders = Node.GetAll<RuleSlider>().ToDictionary(static slider => slider.Node.Name);
        beads.SetSilently(MatchRules.Get("Gun") == 0);
        sliders["TimeNode"].Show(MatchRules.Get("Time") / 1000);
        sliders["MaxHPNode"].Show(MatchRules.Get("MaxHP"));
        sliders["BulletATKNode"].Show(MatchRules.Get("Hit"));
        sliders["MaxSpeedNode"].Show(MatchRules.Get("MaxSpeed") / 1000f);
        sliders["BulletFrequencyNode"].Show(MatchRules.Get("ShootingFrequency"));
        sliders["OverheatNode"].Show(FullHeat / MatchRules.Get("OverheatIncrease"));
        sliders["OverheatRestoreNode"].Show(FullHeat / MatchRules.Get("OverheatCool1"));
        sliders["OverheatCoolNode"].Show(FullHeat / MatchRules.Get("OverheatCool2"));
        foreach (string skill in (string[])["Vertigo", "Blindness", "Invincible", "SpeedUp"])
        {
            sliders[$"{skill}CD"].Show(ConfigurationManager.GetValue<int>(PathOf(Pause, skill)) / 1000);
            sliders[$"{skill}Buff"].Show(ConfigurationManager.GetValue<int>(PathOf(Duration, skill)) / 1000);
        }
    }

    void OnSetTime(float seconds) => EventMachine.SendEvent(BattleTeamEventID.EventID_UI2ChangeGameTime, (int)seconds / 60);
    void OnSetMaxHP(float health) => EventMachine.SendEvent(BattleTeamEventID.EventID_UI2ChangeMaxHp, (int)health / 100);
    void OnSetHit(float damage) => MatchRules.Set("Hit", (int)damage);
    void OnSetMaxSpeed(float speed) => MatchRules.Set("MaxSpeed", (int)(speed * 1000));
    void OnSetShootingFrequency(float shots) => MatchRules.Set("ShootingFrequency", (int)shots);
    void OnSetOverheatIncrease(float shots) => MatchRules.Set("OverheatIncrease", (int)(FullHeat / shots));
    void OnSetOverheatCool1(float seconds) => MatchRules.Set("OverheatCool1", (int)(FullHeat / seconds));
    void OnSetOverheatCool2(float seconds) => MatchRules.Set("OverheatCool2", (int)(FullHeat / seconds));

    void OnSetSkillVertigo(float seconds) => SetSeconds(Pause, "Vertigo", seconds);
    void OnSetBuffVertigo(float seconds) => SetSeconds(Duration, "Vertigo", seconds);
    void OnSetSkillBlindness(float seconds) => SetSeconds(Pause, "Blindness", seconds);
    void OnSetBuffBlindness(float seconds) => SetSeconds(Duration, "Blindness", seconds);
    void OnSetSkillInvincible(float seconds) => SetSeconds(Pause, "Invincible", seconds);
    void OnSetBuffInvincible(float seconds) => SetSeconds(Duration, "Invincible", seconds);
    void OnSetSkillSpeedUp(float seconds) => SetSeconds(Pause, "SpeedUp", seconds);
    void OnSetBuffSpeedUp(float seconds) => SetSeconds(Duration, "SpeedUp", seconds);

    void OnSetGun(bool on)
    {
        Debuger.Log($"OnSetGun:{on}");
        MatchRules.Set("ArmorEnable", on ? 1 : 0);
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
        ResetView();
    }
}
