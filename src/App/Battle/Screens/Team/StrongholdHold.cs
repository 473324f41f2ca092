/*
 * Turns sightings of a stronghold's marker into a stream of timed reports and draws what comes
 * back. A sighting sets the marker and its time and starts one coroutine, which sends
 * EventID_UI2HoldStronghold until the sightings stop. The results arrive as
 * EventID_HoldStrongholdResult and move the gauge, announce a capture or end the hold. Whatever
 * the cause, a hold ends through StrongMakerLose, which clears the state the next one starts from.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>The own player's hold on a stronghold: it tells the referee how long it lasts, and shows how far it has come.</summary>
public sealed class StrongholdHold : Component
{
    const int None = -1;
    const float FirstReportSeconds = 0.1f, ReportSeconds = 0.05f;

    /// <summary>Seconds for which a hold goes on while its marker is out of sight.</summary>
    const float mMakerCheckDeltime = 3;

    /// <summary>The points after which another tick is heard.</summary>
    const int TickPoints = 10;

    const string holdClip = "hold", holdSuccessClip = "lap";

    [At("StrongHoldNode")] readonly Node mGauge = null!;
    [At("StrongHoldNode/Track/Fill")] readonly Image mFill = null!;
    [At("StrongHoldNode/Text")] readonly Text mText = null!;
    [At("StrongholdPanel/Frame")] readonly MarkerRect mFrame = null!;
    [At("StrongholdSucce")] readonly Node mCaptured = null!;
    /// <summary>
    /// The marker being held, or None; mTicks is the last step of TickPoints that was heard.
    /// </summary>
    int mStrongMakerid = None, mTicks;

    /// <summary>When the marker was last seen, and when the hold was last reported.</summary>
    double mStrongMakerTime, mHoldTime;

    FrameTask? mHolding;
    Voice? mHoldAudioSource;

    static Sounds Sounds => Application.Current.Part<Sounds>();

    protected override void OnCreate()
    {
        this.Bus(EventID_StrongholdMarkerState, OnMarkerState);
        this.Bus(EventID_HoldStrongholdResult, OnHoldResult);
        this.Bus(EventID_GetStrongholdMaker, OnMarkerSeen);
        this.Bus(EventID_RobotDead, StrongMakerLose);
        this.Bus(BattleEventID.EventID_BattleEnd, StrongMakerLose);
    }

    protected override void OnDisable() => mHoldAudioSource?.Stop();

    void OnMarkerState(int player, int marker, int mayHold)
    {
        // While one marker is held, another is ignored: holding 3, a sighting of 4 does nothing
        // until the hold on 3 has ended.
        if (player != BattleData.LocalID || mayHold != 1 || !Running || mStrongMakerid != None && mStrongMakerid != marker) return;
        mStrongMakerid = marker;
        // Each accepted sighting renews the time, which keeps the loop below alive; the coroutine
        // is started just for the first.
        mStrongMakerTime = Scene.Time;
        mHolding ??= Run(StartHoldStrong());
    }

    IEnumerator<Wait> StartHoldStrong()
    {
        yield return Wait.Seconds(FirstReportSeconds);
        mHoldAudioSource = Sounds.PlayLoop(holdClip);
        // The clock starts after the first wait, so that wait is not reported as time held.
        for (mHoldTime = Scene.Time; Scene.Time - mStrongMakerTime <= mMakerCheckDeltime;)
        {
            // Without this frame the first report would carry a span of zero.
            yield return Wait.Frame;
            EventMachine.SendEvent(EventID_UI2HoldStronghold, mStrongMakerid, (float)(Scene.Time - mHoldTime));
            // A report carries the time since the one before, so the sum is the time held, however
            // long the frames are.
            mHoldTime = Scene.Time;
            yield return Wait.Seconds(ReportSeconds);
        }
        StrongMakerLose();
    }

    /// <summary>
    /// Ends the hold, and may be called when there is none. The coroutine itself calls it once the
    /// marker has been unseen for more than three seconds.
    /// </summary>
    void StrongMakerLose()
    {
        mHolding?.Stop();
        mHoldAudioSource?.Stop();
        mHolding = null;
        mStrongMakerid = None;
        mGauge.Active = false;
        mFrame.Hide();
    }

    void OnHoldResult(object?[] args)
    {
        if (args is not [int player, int team, _, int marker, float progress, int result]) return;
        // Results that arrive after the hold has ended no longer match the marker and are dropped.
        if (player != BattleData.LocalID || marker != mStrongMakerid) return;
        if (result != 1) StrongMakerLose();
        else if (Strongholds.IsHeldBy(team, progress)) ShowCapture(team, marker);
        else ShowProgress(team, progress);
    }

    void ShowProgress(int team, float progress)
    {
        int leader = Teams.Leader(progress);
        mGauge.Active = true;
        mFill.Fill = Math.Abs(progress) / Strongholds.Full;
        mFill.Color = Teams.ColorOf(leader);
        // While the other team still leads, the own hold first wears its share down, and the text
        // says so.
        mText.Key = leader == team ? "battle_play_holding" : "battle_play_unholding";
        // The cast and the division cut toward zero: 19 gives 1 and 20 gives 2, so a tick sounds
        // there, while everything from -9 to 9 gives 0.
        if (mTicks != (int)progress / TickPoints) Sounds.PlaySlider(mFill.Fill);
        mTicks = (int)progress / TickPoints;
    }

    void ShowCapture(int team, int marker)
    {
        // This clears mStrongMakerid, so the code below must use the parameter.
        StrongMakerLose();
        mCaptured.Get<Text>("Label").Value =
            Languages.GetTextByKey("battle_play_holdsucess").Replace("XXX", $"{Strongholds.Letter(marker)}");
        mCaptured.Get<Icon>("Icon").Color = Teams.ColorOf(team);
        mCaptured.Active = true;
        mCaptured.Get<Animator>()!.Play("Show", () => mCaptured.Active = false);
        Scene.PlaySound(holdSuccessClip);
    }

    void OnMarkerSeen(int marker, ZylVisionRect box)
    {
        // The frame waits for the gauge, which ShowProgress opens at the first result that counts.
        if (mGauge.Active && marker == mStrongMakerid) mFrame.Follow(box);
    }
}
