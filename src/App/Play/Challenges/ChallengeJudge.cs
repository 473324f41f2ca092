using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Play.ChallengerEventID;

namespace Wheelhouse.Play;

/// <summary>What all games with the robot share: their rules, the countdown, hits on markers, the result page and playing again.</summary>
/// <param name="analyticsName">How the game is called in the usage figures.</param>
public abstract class ChallengeJudge(string analyticsName) : Judge
{
    /// <summary>The heat of one shot during a game; otherwise the blaster stays cool.</summary>
    const int ShotHeat = 200;

    [At("PlayState/ScorePanel")] readonly Node scorePanel = null!;
    [At("EndState")] readonly ChallengeResult result = null!;
    readonly RobotLock waiting = new();
    IControl control = null!;
    ZylGunType restore_gunType;

    protected abstract ZylGunType Gun { get; }

    /// <summary>The markers that the game needs, for a robot that can set them up itself.</summary>
    protected abstract (MarkerLayout Layout, int Count) Markers { get; }

    protected abstract Achievement Result { get; }

    string HitOverlay => Gun == ZylGunType.WaterGun ? nameof(WgShootMarker) : nameof(IrShootMarker);

    public override void RePlay()
    {
        if (!control.IsConnect)
        {
            RobotPrompts.TellNoRobot("single_device_not_connect", "common_popup_title_tip");
            return;
        }
        Reset();
        ChangeState(State.Ready);
    }

    /// <summary>Forgets the last game.</summary>
    protected abstract void Reset();

    /// <summary>A marker was hit during play.</summary>
    protected abstract void OnTarget(int markerID);

    protected override void OnCreate()
    {
        control = ControllerFactory.Current;
        restore_gunType = GameRules.Alone.Gun.Value;
        GameRules.Alone.Gun.Value = Gun;
        GameRules.Alone.OverheatIncrease.Value = ShotHeat;
        scorePanel.Pos += new System.Numerics.Vector2(GlobeValue.NotchHeight, 0);
        this.Bus(ReadyAnimaEnd, OnReadyAnimaEnd);
        this.Bus(IrShootMarkerEvent.IrShootMarkerEventID_ShotTarget, (int id) =>
        {
            if (Current == State.Play) OnTarget(id);
        });
    }

    protected override void OnDisable()
    {
        if (Current is not (null or State.End)) ReportStay(begins: false);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        PlayMusic(false);
        GameRules.Alone.Gun.Value = restore_gunType;
        GameRules.Alone.OverheatIncrease.Value = 0;
        control.SetUpMarkers(MarkerLayout.Usual, 0);
    }

    protected override void Turn(State state, bool on)
    {
        waiting.Held = Current is State.Ready or State.End;
        if (!on) return;
        switch (state)
        {
            case State.Ready:
                control.SetUpMarkers(Markers.Layout, Markers.Count);
                EventMachine.SendEvent(PlayReadyAnima);
                ReportStay(begins: true);
                break;
            case State.Play:
                ShowOverlays(HitOverlay, true);
                PlayMusic(true);
                break;
            case State.End:
                ShowOverlays(HitOverlay, false);
                PlayMusic(false);
                ReportStay(begins: false);
                result.Show(Result);
                control.StopCustomSkill();
                break;
        }
    }

    void OnReadyAnimaEnd() => ChangeState(State.Play);

    void OnEndGame() => EventMachine.SendEvent(EndGame, Node.Parent!.Name);

    void ReportStay(bool begins) =>
        EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_function_stay_duration", analyticsName, begins);
}
