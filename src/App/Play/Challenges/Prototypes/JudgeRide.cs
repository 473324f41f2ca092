using System.Globalization;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>Times a ride past five markers. Unless its template asks for hits, it ends as soon as it begins.</summary>
public sealed class JudgeRide : PrototypeJudge
{
    const string Signs = "12345";

    [At("PlayState/Markers")] readonly CardRow cards = null!;
    readonly List<Marker> _markers = [];
    int _hitNum;
    float _time;

    /// <summary>A card that was dealt.</summary>
    public readonly record struct Marker(string Id);

    /// <summary>Every card so far.</summary>
    public IReadOnlyList<Marker> Markers => _markers;

    /// <summary>The hits that end the ride.</summary>
    public int TargetNum { get; set; }

    protected override string Result => _time.ToString("0.##", CultureInfo.InvariantCulture);

    protected override void OnCreate() => this.Bus(IrShootMarkerEvent.IrShootMarkerEventID_ShotTarget, OnTarget);

    protected override void OnUpdate(float seconds)
    {
        if (Current != State.Play) return;
        if (_hitNum >= TargetNum) ChangeState(State.End);
        else _time += seconds;
    }

    protected override void Turn(State state, bool on)
    {
        base.Turn(state, on);
        if (state != State.Play) return;
        ShowOverlays(nameof(IrShootMarker), on);
        PlayMusic(on);
        if (!on) return;
        _markers.AddRange(Signs.Select(static sign => new Marker($"{sign}")));
        cards.Deal(Signs);
    }

    void OnTarget(int markerID)
    {
        if (Current != State.Play || cards.Find(markerID) is not { } card) return;
        card.Active = false;
        _hitNum++;
    }
}
