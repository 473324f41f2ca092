/*
 * Times a race over a set of markers: every frame in the Play state adds to RaceTime, and a hit
 * that finds a card ticks it off and adds a line with the time of that hit. When targetLeft
 * reaches zero the state goes to End, with the elapsed time as the result. The lines reuse the
 * text that the RaceTime setter last made, and Reset puts time, count and lines back for the next
 * race.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>The race challenge: hit every marker of the course once, in any order, as quickly as possible.</summary>
public sealed class JudgeRace() : ChallengeJudge("single_challenge_race")
{
    const string Checkpoints = "123456789";

    [At("PlayState/Time")] readonly Text clock = null!;
    [At("PlayState/Markers")] readonly CardRow cards = null!;
    [At("PlayState/ScorePanel/Score")] readonly Node checkPointScore = null!;
    readonly int markerNumber = Setting("MarkerNumber") ?? 5;
    readonly List<Node> lines = [];
    string _raceTimeString = "";
    int targetLeft;

    /// <summary>Seconds since the race has started.</summary>
    public double RaceTime
    {
        get;
        set
        {
            field = value;
            _raceTimeString = Achievement.ClockText(value);
            clock?.Value = _raceTimeString;
        }
    }

    /// <summary>The card counts the launchers the other way round than the rules do.</summary>
    protected override ZylGunType Gun { get; } = (ZylGunType)(1 - (Setting("LauncherType") ?? 0));

    protected override (MarkerLayout, int) Markers => (MarkerLayout.Race, markerNumber);
    protected override Achievement Result => Achievement.Time(RaceTime);

    protected override void Reset()
    {
        RaceTime = 0;
        targetLeft = markerNumber;
        foreach (var line in lines) line.Destroy();
        lines.Clear();
    }

    protected override void Turn(State state, bool on)
    {
        base.Turn(state, on);
        // Takes the first signs, so 5 markers deal "12345"; markerNumber has to lie from 0 to 9,
        // or AsSpan throws.
        if (on && state == State.Play) cards.Deal(Checkpoints.AsSpan(0, markerNumber));
    }

    protected override void OnUpdate(float seconds)
    {
        if (Current == State.Play) RaceTime += seconds;
    }

    protected override void OnTarget(int markerID)
    {
        if (cards.Find(markerID) is { } card) TickOff(card, markerID);
        if (targetLeft > 0) return;
        Scene.PlaySound("lap");
        ChangeState(State.End);
    }

    void TickOff(Node card, int markerID)
    {
        var line = checkPointScore.Clone();
        // Built before the card is renamed below, so the line carries the name from before the
        // hit.
        line.Get<Text>()!.Value = $"{card.Name} -  {_raceTimeString}";
        line.Active = true;
        lines.Add(line);
        targetLeft--;
        card.Name = $"{markerID}hit";
        card.Get<States>()!.Set("hit", true);
        if (Gun == ZylGunType.WaterGun) Scene.PlaySound("hit_given");   // the beam's overlay has its own sounds
    }

    /// <summary>
    /// Null when the setting is absent, which leaves the callers' fallbacks: 5 markers, and a
    /// LauncherType of 0 that becomes gun 1 - 0 = 1.
    /// </summary>
    static int? Setting(string name) => DataPool.FindChild("ChallengerRace", name)?.GetValue<int>();
}
