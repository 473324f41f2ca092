using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>The place of the random skill: empty, holding the one that flew in from a marker, or cooling down.</summary>
public sealed class RandomSkillButton : Component
{
    [At("DefaultImage")] readonly Node empty = null!;
    Node? shown;
    int tenthsShown, CurrentRandomSkillID;

    /// <summary>The button of the skill that was picked up last. It shows only while that is held or cools down.</summary>
    public Button? Held => Node.Find($"Skill{CurrentRandomSkillID}")?.Get<Button>();

    Node Cockpit => Node.Parent!;

    protected override void OnCreate()
    {
        this.Bus(EventID_GetRandomSkillUI, OnGetRandomSkillUI);
        this.Bus(EventID_SendRandomSkillUI, OnSendRandomSkillUI);
        this.Bus(EventID_RandomSKillCDUI, OnRandomSkillCDUI);
    }

    void OnGetRandomSkillUI(ZylVisionRect marker, int skill)
    {
        CurrentRandomSkillID = skill;
        Cockpit.Get<MarkerEffect>("SkillPanel").FlyTo(marker, Node, () => Show(skill, cooling: false));
    }

    void OnSendRandomSkillUI(int skill)
    {
        if (Scene.Templates.Has($"Skill_{skill}")) Scene.Open($"Skill_{skill}", Cockpit["SendSkillEffectPanel"]).Destroy(after: 1);
    }

    /// <param name="skill">Named only by the first report.</param>
    void OnRandomSkillCDUI(float elapsed, float coolDown, int skill)
    {
        if (skill > 0) Show(skill, cooling: true);
        if (elapsed >= coolDown) Show(null, cooling: false);
        if (shown is null) return;
        shown.Get<Arc>("LoadingBg/Loading").Value = 1 - elapsed / coolDown;
        int tenths = (int)MathF.Round((coolDown - elapsed) * 10);
        if (tenths != tenthsShown) shown.Get<Text>("LoadingBg/Time").Value = (tenths / 10f).ToString("f1", CultureInfo.InvariantCulture);
        tenthsShown = tenths;
    }

    void Show(int? skill, bool cooling)
    {
        shown?.Active = false;
        shown = skill is null ? null : Node.Find($"Skill{skill}");
        shown?.Active = true;
        shown?.Get<States>()!.Set("cooling", cooling);
        empty.Active = shown is null;
    }
}
