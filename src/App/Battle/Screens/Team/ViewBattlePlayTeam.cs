using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>The screen of a Team match. Teams and strongholds look after themselves; it adds the own hits and the result.</summary>
public sealed class ViewBattlePlayTeam : ViewBattlePlayFight
{
    const float DamageSeconds = 1, TipSeconds = 3;

    /// <summary>How far from the middle a damage number may appear.</summary>
    const int Scatter = 120;

    [At("EffectPanel/DamageDone")] readonly Node damageNumber = null!;
    [At("TipsNode")] readonly Node tips = null!;
    [At("TipsNode/Label")] readonly Text tipText = null!;
    [At("HoldButton")] readonly Node holdButton = null!;

    /// <summary>Adds a tip to the line, which is cleared some seconds after the last.</summary>
    public void OnUpdateTips(string tip)
    {
        tipText.Value = tips.Active ? $"{tipText.Value}\t{tip}" : tip;
        tips.Active = true;
        Scene.Tweens.Stop(tips);
        Scene.Tweens.Delay(tips, TipSeconds, HideTips);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(EventID_BadInjuredCD, OnBadInjuredCD);
        this.Bus(EventID_RobotDead, () =>
        {
            Cockpit.LiesStill = true;
            Scene.PlaySound("knocked_out");
        });
        this.Bus(EventID_RobotRevive, (ZylVisionRect reviver) =>
        {
            OnRobotRevive(reviver);
            Scene.PlaySound("revived");
        });
    }

    protected override void OnStart()
    {
        base.OnStart();
        Cockpit.Notices.Set("team", true);
    }

    protected override void OnDamageDone(float damage)
    {
        var number = damageNumber.Clone();
        number.Pos = new(Scene.Random.Next(-Scatter, Scatter), Scene.Random.Next(-Scatter, Scatter));
        number.Active = true;
        number.Get<Text>("Text").Value = MatchTexts.Number(-(int)damage);
        number.Destroy(after: DamageSeconds);
        Scene.PlaySound("hit_given");
    }

    /// <summary>Leaving also comes as result 0, so that only means "red won" right after the referee has ended play.</summary>
    protected override void OnBattleEnd(int result)
    {
        bool isDecided = !IsOver && mJudgeState == BattleJudge.state.GameEnd;
        base.OnBattleEnd(result);
        if (!isDecided) return;
        InfoShow.ClosePrompt();
        var (outcome, key) = result == Teams.Draw ? (Outcome.Draw, "battle_play_draw")
            : result == BattleData.TeamID.Value ? (Outcome.Win, "battle_play_win")
            : (Outcome.Lose, "battle_play_lose");
        ShowBanner(outcome, Languages.GetTextByKey(key));
    }

    void HideTips() => tips.Active = false;

    void OnHold() => holdButton.Active = false;
}
