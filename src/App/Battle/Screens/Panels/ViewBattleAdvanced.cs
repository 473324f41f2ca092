using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The panel on which the host of a Team room changes the rules themselves. A change counts at once, and is not saved.</summary>
public sealed class ViewBattleAdvanced : Component
{
    /// <summary>The heat at which a blaster locks. Rules give heat per shot or second; sliders, shots or seconds per full heat.</summary>
    const float FullHeat = 2000;

    /// <summary>A slider, the path of its rule, and how values turn into each other.</summary>
    sealed record Binding(string Slider, string[] Path, Func<int, float> Shown, Func<float, int> Stored);

    static readonly Binding[] bindings =
    [
        Seconds("TimeNode", Rule("Time")), Plain("MaxHPNode", "MaxHP"), Plain("BulletATKNode", "Hit"),
        new("MaxSpeedNode", Rule("MaxSpeed"), static stored => stored / 1000f, static shown => (int)(shown * 1000)),
        Plain("BulletFrequencyNode", "ShootingFrequency"),
        Heat("OverheatNode", "OverheatIncrease"), Heat("OverheatRestoreNode", "OverheatCool1"), Heat("OverheatCoolNode", "OverheatCool2"),
        .. ((string[])["Vertigo", "Blindness", "Invincible", "SpeedUp"]).SelectMany(static skill => new[]
        {
            Seconds($"{skill}CD", [MatchRules.Root, "SkillConfiguration", skill, "cd"]),
            Seconds($"{skill}Buff", [MatchRules.Root, "buffConfiguration", skill, "cd"]),
        }),
    ];

    [At("Background/AdvancedView/Content/GunNode/SwitchButton")] readonly Toggle beads = null!;
    [At("Background/Done")] readonly Button done = null!;

    /// <summary>No control offers this rule.</summary>
    public static void OnSetMode(float mode) => MatchRules.Set("Mode", (int)mode);

    protected override void OnCreate()
    {
        foreach (var binding in bindings)
            SliderOf(binding).Changed += shown => ConfigurationManager.SetValue(binding.Stored(shown), binding.Path);
    }

    protected override void OnEnable()
    {
        ResetView();
        Scene.Focus.Set(done);
    }

    static string[] Rule(string name) => [MatchRules.Root, "JudgeConfiguration", name, "value"];

    static Binding Plain(string slider, string rule) => new(slider, Rule(rule), static stored => stored, static shown => (int)shown);

    static Binding Seconds(string slider, string[] path) => new(slider, path, static ms => ms / 1000, static shown => (int)shown * 1000);

    static Binding Heat(string slider, string rule) =>
        new(slider, Rule(rule), static stored => FullHeat / stored, static shown => (int)(FullHeat / shown));

    RuleSlider SliderOf(Binding binding) => Node.GetAll<RuleSlider>().First(slider => slider.Node.Name == binding.Slider);

    void ResetView()
    {
        Debuger.LogWarning("-------------> ResetView !");
        beads.SetSilently(MatchRules.Get("Gun") == 0);
        foreach (var binding in bindings) SliderOf(binding).Show(binding.Shown(ConfigurationManager.GetValue<int>(binding.Path)));
    }

    void OnSetGun(bool on)
    {
        Debuger.Log($"OnSetGun:{on}");
        MatchRules.Set("ArmorEnable", on ? 1 : 0);
        MatchRules.Set("Gun", on ? 0 : 1);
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
