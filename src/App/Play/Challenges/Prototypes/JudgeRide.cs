using System.Globalization;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>Times a ride past five markers. Unless its template asks for hits, it ends as soon as it begins.</summary>
public sealed class JudgeRide : PrototypeJudge
{
    [At("PlayState/Markers")] readonly CardRow cards = null!;
    int hitNum;
    float time;

    /// <summary>The hits that end the ride.</summary>
    public int TargetNum { get; set; }

    protected override string Result => time.ToString("0.##", CultureInfo.InvariantCulture);

    protected override void OnCreate() => this.Bus(IrShootMarkerEvent.IrShootMarkerEventID_ShotTarget, OnTarget);

    protected override void OnUpdate(float seconds)
    {
        if (Current != State.Play) return;
        if (hitNum >= TargetNum) ChangeState(State.End);
        else time += seconds;
    }

    protected override void Turn(State state, bool on)
    {
        base.Turn(state, on);
        if (state != State.Play) return;
        ShowOverlays(nameof(IrShootMarker), on);
        PlayMusic(on);
        if (on) cards.Deal("12345");
    }

    void OnTarget(int markerID)
    {
        if (Current != State.Play || cards.Find(markerID) is not { } card) return;
        card.Active = false;
        hitNum++;
    }
}
