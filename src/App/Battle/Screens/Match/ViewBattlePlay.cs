using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>What the match screens of all modes share: loading, the start, leaving and the banner at the end.</summary>
public abstract class ViewBattlePlay : Component
{
    /// <summary>The looks of the banner.</summary>
    protected enum Outcome { Win, Draw, Lose, Unfinished }

    /// <summary>
    /// Seconds until the start animation begins. The referee lets the robots go 5 s after it is ready, and the animation of 4 s should end
    /// just then.
    /// </summary>
    const float StartDelay = 1;

    /// <summary>
    /// Seconds from the last step of the set-up until the loading page is told to end. It hides how the robot is put down, so it begins to
    /// fade out when the referee is ready.
    /// </summary>
    const float CoverSeconds = BattleJudge.ReadyPause - ViewLoading.LastSeconds;

    const string winAudioClip = "win", loseAudioClip = "lose";

    [At("Start")] readonly ViewBattlePlayRaceStart start = null!;
    [At("Corner")] readonly Node corner = null!;
    [At("Corner/QuitButton")] readonly Node quit = null!;
    [At("Panels")] readonly Node panels = null!;
    [At("ResultPanel")] readonly Node banner = null!;

    protected int mCurrPlayerID { get; private set; } = -1;
    protected BattleJudge.state mJudgeState { get; private set; }

    /// <summary>Whether the match is over for this player.</summary>
    protected bool IsOver { get; private set; }

    protected Sounds Sounds { get; } = Application.Current.Part<Sounds>();

    /// <summary>The layer beneath, which is opened after this screen.</summary>
    protected ViewBattleFPV Cockpit => Node.Parent!.Get<ViewBattleFPV>("FPVBattlePanel");

    protected virtual bool HasGun => true;

    protected override void OnCreate()
    {
        Scene.Input.MultiTouch = true;
        Sounds.Music.Play(null);
        this.Bus(EventID_JudgeStateChange, (int state) => mJudgeState = (BattleJudge.state)state);
        this.Bus(EventID_Disconnect, OnDisconnect);
        this.Bus(EventID_StartAnimEnd, OnStartAnimEnd);
        this.Bus(EventID_BattleEnd, OnBattleEnd);
    }

    /// <summary>What lies below "Panels" shows once play begins.</summary>
    protected override void OnStart()
    {
        mCurrPlayerID = BattleData.LocalID;
        corner.Active = panels.Active = false;
        Cockpit.CustomSkillChanged += runs => quit.Active = !runs;
        Run(BattleReady());
    }

    protected override void OnDestroy() => Sounds.Music.Play("menu_loop");

    protected virtual void OnStartAnimEnd()
    {
        if (IsOver) return;
        Cockpit.ShowControls(HasGun);
        corner.Active = panels.Active = true;
        Sounds.Music.Play("battle_loop");
    }

    /// <param name="result">What it means is the mode's; 0 also when this player leaves.</param>
    protected virtual void OnBattleEnd(int result) => IsOver = true;

    protected void ShowBanner(Outcome outcome, string text)
    {
        IsOver = true;
        start.Node.Active = false;
        banner.Active = true;
        banner.Get<States>()!.Set($"{outcome}", true);
        banner.Get<Text>("Content/Label").Value = text;
        Scene.PlaySound(outcome == Outcome.Win ? winAudioClip : loseAudioClip);
    }

    /// <summary>Every rank is a win; one below 0 is that of a player who didn't finish.</summary>
    protected void ShowFinalRank(int rank) => ShowBanner(rank < 0 ? Outcome.Unfinished : Outcome.Win, MatchTexts.Rank(rank));

    IEnumerator<Wait> BattleReady()
    {
        (float Progress, BattleJudge.state Until)[] steps =
            [(0.5f, BattleJudge.state.ScynConfig), (0.75f, BattleJudge.state.ScynBattleInfo), (1, BattleJudge.state.Ready)];
        foreach (var (progress, until) in steps)
        {
            if (until == BattleJudge.state.Ready && mJudgeState < until) yield return Wait.Seconds(CoverSeconds);
            Loading.SetValue(progress);
            yield return Wait.Until(() => mJudgeState >= until);
        }
        yield return Wait.Seconds(StartDelay);
        if (!IsOver) start.Play();
    }

    void OnDisconnect()
    {
        if (mJudgeState <= BattleJudge.state.ScynConfig) Loading.SetValue(1);
    }

    void OnSetting() => CommonEvents.OpenView(ModuleType.MT_Setting);

    /// <summary>The texts' names mislead: the one that ends in "yes" is what the button that stays says.</summary>
    void OnEnterLobby()
    {
        bool hadEnded = mJudgeState == BattleJudge.state.GameEnd;
        Prompts.Ask("battle_play_quit_desc", "battle_play_quit_tittle", static () => EventMachine.SendEvent(EventID_UI2EnterLobby),
            yes: "battle_play_quit_no", no: "battle_play_quit_yes",
            until: () => Destroyed || !hadEnded && mJudgeState == BattleJudge.state.GameEnd)?.BeginOnCancel();
    }
}
