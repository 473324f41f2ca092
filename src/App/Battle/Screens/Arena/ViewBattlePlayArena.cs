/*
 * Turns battle events into what the player sees and hears. OnCreate subscribes the handlers, which
 * redraw the ranking, play a sound or show a short-lived effect. The reticle last announced is
 * kept between events, because OnDamageDone needs its position for the hit mark.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleArenaEventID;

namespace Wheelhouse.Battle;

/// <summary>The screen of an Arena match: the ranking, and what the own hits and knockouts look and sound like.</summary>
public sealed class ViewBattlePlayArena : ViewBattlePlayFight
{
    const float DamageSeconds = 0.95f, HitMarkSeconds = 0.3f, KillSeconds = 0.6f;

    [At("Panels/PlayerRank")] readonly RankList ranks = null!;
    [At("EffectPanel")] readonly Node effects = null!;
    Node? reticle;

    /// <summary>
    /// Before a reticle has been announced this is the zero vector, so a hit mark can be placed
    /// even then.
    /// </summary>
    Vector2 reticlePos => reticle?.Pos ?? default;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(CommonEventID.Event_ReticleTypeChange, (ReticleType _, Node shown) => reticle = shown);
        this.Bus(EventID_BadInjuredCD, OnBadInjuredCD);
        this.Bus(EventID_RobotRevive, OnRobotRevive);
        this.Bus(EventID_UpdateRankUI, OnUpdateRankUI);
        this.Bus(EventID_PlaySound, OnPlaySound);
        this.Bus(EventID_KillUI, () => ShowEffect("Kill", KillSeconds));
        this.Bus(EventID_ShowFinalRankUI, ShowFinalRank);
    }

    /// <summary>
    /// The text has just two forms: damage of 200.5 is cut to 200 and shows "200", while 150 shows
    /// "100".
    /// </summary>
    protected override void OnDamageDone(float damage)
    {
        ShowEffect("DamageDone", DamageSeconds).Get<Text>("Text").Value = (int)damage == 200 ? "200" : "100";
        ShowEffect("HitMark", HitMarkSeconds).Pos = reticlePos;
    }

    /// <summary>
    /// Clones the named node instead of showing it, so effects of quick hits can overlap, each with
    /// its own time to live.
    /// </summary>
    Node ShowEffect(string name, float seconds)
    {
        var copy = effects[name].Clone();
        copy.Name = $"{name}Shown";
        copy.Active = true;
        copy.Destroy(after: seconds);
        return copy;
    }

    void OnUpdateRankUI(int count, string list) =>
        ranks.Show(TaggedFieldText.Read<ArenaRank>(count, list).Select(line => (line.ID, line.Rank, line.ColorID, line.Name, line.Score)));

    /// <summary>
    /// Clip names without a case here stay silent.
    /// </summary>
    void OnPlaySound(string clip)
    {
        string? sound = clip switch
        {
            "sfx_battle_death" => "knocked_out",
            "sfx_battle_hit_sucess" => "hit_given",
            "sfx_battle_kill_sucess" => "lap",
            "sfx_battle_revive" => "revived",
            _ => null,
        };
        if (sound is not null) Scene.PlaySound(sound);
    }
}
