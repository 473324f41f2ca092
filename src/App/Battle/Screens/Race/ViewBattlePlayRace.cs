/*
 * Turns the race's events into what the player sees during play. The base class runs loading,
 * start and banner; this one adds its own handlers after base.OnCreate. Ranking texts are parsed
 * into standings for the RankList, and the own place is remembered between them to notice when the
 * player falls back. Once the final rank is shown, IsOver is set and later countdown events are
 * ignored.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleRaceEventID;

namespace Wheelhouse.Battle;

/// <summary>The screen of a race: clock, laps, ranking and the last seconds.</summary>
public sealed class ViewBattlePlayRace : ViewBattlePlay
{
    const float HintSeconds = 2, FinalSeconds = 10;

    [At("Panels/Time")] readonly Text time = null!;
    [At("Panels/LAP/Text")] readonly Text lapText = null!;
    [At("Panels/PlayerRank")] readonly RankList ranks = null!;
    [At("Panels/CheckPoints")] readonly RaceCheckpoints checkpoints = null!;
    [At("Panels/Aim")] readonly Node aim = null!;
    [At("LapHint")] readonly Node lapHint = null!;
    [At("FinalCountDown")] readonly Node finalCount = null!;
    /// <summary>
    /// The own place in the last ranking, counted from 0. It starts at the greatest int so that the
    /// first ranking can't sound as a loss of place.
    /// </summary>
    int ownPlace = int.MaxValue;

    protected override bool HasGun => false;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var panel in (Node[])[time.Node, lapText.Node.Parent!]) panel.Pos -= new Vector2(GlobeValue.NotchHeight, 0);
        // RaceCheckpoints raises this when the caught marker's flight ends, so the lap text
        // changes together with the row of checkpoints.
        checkpoints.LapBegun += (lap, laps) => lapText.Value = $"LAP    {lap} / {laps}";
        this.Bus(BattleEventID.EventID_BattleTimeChange, (long milliseconds) => time.Value = MatchTexts.RaceClock(milliseconds));
        this.Bus(EventID_InitLapNumUI, (int laps) => lapText.Value = $"1/{laps}    LAP");
        this.Bus(EventID_ShowLapNumUI, OnShowLapNum);
        this.Bus(EventID_FinalCountDown, OnFinalCountDown);
        this.Bus(EventID_InitRealTimeRankUI, OnRanking);
        this.Bus(EventID_UpdateRealTimeRankUI, (string text) =>
        {
            Debuger.Log(text);
            OnRanking(text);
        });
        this.Bus(EventID_ShowFinalRankUI, (int rank) =>
        {
            lapHint.Active = aim.Active = finalCount.Active = false;
            ShowFinalRank(rank);
        });
    }

    protected override void OnStart()
    {
        Loading.SetTipInfo(ModuleType.MT_Battle);
        base.OnStart();
    }

    protected override void OnBattleEnd(int result)
    {
        base.OnBattleEnd(result);
        finalCount.Active = false;
    }

    void OnShowLapNum(int lap, int laps)
    {
        lapHint.Get<Text>("Content/Label").Value =
            lap < laps ? $"{lap}/{laps} {Languages.GetTextByKey("battle_play_lap")}" : Languages.GetTextByKey("battle_play_finallap");
        lapHint.Active = true;
        // Ends the delay of an earlier hint, which would otherwise hide this one before its 2
        // seconds are over.
        Scene.Tweens.Stop(lapHint);
        Scene.Tweens.Delay(lapHint, HintSeconds, () => lapHint.Active = false);
    }

    void OnFinalCountDown(int left)
    {
        if (IsOver) return;
        finalCount.Active = true;
        finalCount.Get<Text>("Number").Value = MatchTexts.Number(left);
        // FinalSeconds is a float, so the ring gets a fraction: 7 seconds left give 0.7.
        finalCount.Get<Arc>("Ring").Value = left / FinalSeconds;
        finalCount.Get<Animator>()!.Play("Beat");
        Sounds.Warnings.Seconds(left);
    }

    void OnRanking(string text)
    {
        List<RaceStanding> lines = [.. RaceStanding.Read(text)];
        ranks.Show(lines.Select(static (line, place) => (line.ID, place + 1, line.ColorID, line.Name, line.Checkpoints)));
        int place = lines.FindIndex(line => line.ID == mCurrPlayerID);
        // A greater index is a worse place: going from 1 to 2 plays the sound, while moving up or
        // staying doesn't.
        if (place > ownPlace) Scene.PlaySound("overtaken");
        ownPlace = place;
    }
}
