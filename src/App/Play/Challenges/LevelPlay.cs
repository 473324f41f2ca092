using System.Globalization;
using Engine;
using Wheelhouse.Cockpit;

namespace Wheelhouse.Play;

/// <summary>Plays the levels of a shooting game: sets of cards against the clock, with the score, the level and the time on show.</summary>
public sealed class LevelPlay : Component
{
    const int Points = 100, ARRINLEVEL = 3, MarkerHP = 3;
    const float PauseSeconds = 1, BarRate = 20;

    [At("ScorePanel/Score")] readonly Text scoreText = null!;
    [At("LevelPanel/Level")] readonly Text levelText = null!;
    [At("Markers")] readonly CardRow cards = null!;
    [At("Markers/Checker")] readonly Node checker = null!;
    [At("Add100")] readonly Node addPoints = null!;
    [At("TimeSlider/TimeText")] readonly Text timeText = null!;
    [At("TimeSlider/Fill Area/Fill")] readonly Image bar = null!;
    [At("TimeSlider/Fill Area/WhiteEffect")] readonly Animator flash = null!;

    readonly List<Marker> _markers = [];

    /// <summary>The level, the sets completed in it, and the markers hit in this set.</summary>
    int _curLevel, _CurrArray, _CurrTargetCount;

    float _time, shownTime = float.NaN;

    /// <summary>A card that was dealt.</summary>
    public readonly record struct Marker(string Code, int HP);

    /// <summary>Every card so far, over all sets and replays.</summary>
    public IReadOnlyList<Marker> Markers => _markers;

    /// <summary>What the cards are drawn from.</summary>
    public string Signs { get; set; } = "12345";

    public int SetsPerLevel { get; set; } = ARRINLEVEL;

    /// <summary>What stands between stage and step.</summary>
    public string Separator { get; set; } = " - ";

    /// <summary>Whether a card that was hit is only hidden, and counts again.</summary>
    public bool KeepsCards { get; set; }

    public int Score
    {
        get;
        set
        {
            field = value;
            if (!Running) return;
            scoreText.Value = $"{value}";
            Scene.Tweens.Finish(scoreText.Node);
            Scene.Tweens.Punch(scoreText.Node, 0.5f, 0.2f, swings: 2);
        }
    }

    Level Level => Level._Levels[_curLevel];

    public void Reset()
    {
        Score = 0;
        _curLevel = 0;
    }

    /// <summary>Plays the next level, or the last one again. Call it once the node is shown.</summary>
    /// <param name="done">Gets the state that follows: one of the interludes, or the end.</param>
    public void Play(Action<Judge.State> done)
    {
        scoreText.Value = $"{Score}";
        Run(PlaySets(done));
    }

    public void OnTarget(int markerID)
    {
        if (cards.Find(markerID) is not { } card) return;
        if (KeepsCards) card.Active = false;
        else card.Destroy();
        _CurrTargetCount++;
        Score += Points;
        var points = addPoints.Clone();
        points.Active = true;
        points.Destroy(after: 1);
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (_time != shownTime)
        {
            shownTime = _time;
            timeText.Value = Math.Max(0, _time).ToString("00.00", CultureInfo.InvariantCulture);
        }
        bar.Fill = float.Lerp(bar.Fill, _time / Level._time, BarRate * seconds);
    }

    IEnumerator<Wait> PlaySets(Action<Judge.State> done)
    {
        bar.Fill = 1;
        for (_CurrArray = 0; _CurrArray < SetsPerLevel; _CurrArray++)
        {
            CreateLevel();
            while (_CurrTargetCount < Level._markerNum && _time > 0)
            {
                yield return Wait.Frame;
                _time -= Scene.FrameSeconds;
            }
            if (_CurrTargetCount < Level._markerNum)
            {
                Scene.PlaySound("start");   // the horn that began the round ends it
                done(Judge.State.End);
                yield break;
            }
            _time = Level._time;
            checker.Active = true;
            flash.Play("TimeSliderWhite");
            Scene.PlaySound("lap");
            yield return Wait.Seconds(PauseSeconds);
            checker.Active = false;
        }
        var interlude = Level.EndsStage ? Judge.State.LevelUp : Judge.State.SpeedUp;
        _curLevel = Math.Min(_curLevel + 1, Level._Levels.Count - 1);
        done(interlude);
    }

    void CreateLevel()
    {
        levelText.Value = $"{Level.Stage}{Separator}{Level.Step}";
        _CurrTargetCount = 0;
        _time = Level._time;
        char[] signs = [.. Signs];
        Scene.Random.Shuffle(signs);
        var drawn = signs.AsSpan(0, Level._markerNum);
        foreach (char sign in drawn) _markers.Add(new($"{sign}", MarkerHP));
        cards.Deal(drawn);
    }
}
