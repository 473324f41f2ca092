using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>Takes a game through its states, and shows of its children the one that is named after the state: "PlayState".</summary>
public abstract class Judge : Component
{
    public enum State { Ready, Play, SpeedUp, LevelUp, End }

    const string Theme = "battle_loop";

    FrameTask? timer;

    /// <summary>The piece of music that the game took the place of, and that returns after it.</summary>
    string? musicBefore;

    /// <summary>The state that the game is in; null before the first game.</summary>
    public State? Current { get; private set; }

    /// <summary>Runs each time the judge is shown, and from the result page.</summary>
    public abstract void RePlay();

    /// <summary>Does what belongs to entering or to leaving a state, beside showing its child.</summary>
    protected abstract void Turn(State state, bool on);

    protected override void OnEnable() => RePlay();

    protected override void OnDestroy() => ChangeState(null);

    protected void ChangeState(State? next)
    {
        if (next == Current) return;
        timer?.Stop();
        var before = Current;
        Current = next;
        Switch(before, on: false);
        Switch(next, on: true);
    }

    /// <summary>Changes the state later, unless it has changed by then.</summary>
    protected void ChangeState(State next, float after)
    {
        timer = Run(Wait());

        IEnumerator<Wait> Wait()
        {
            yield return Engine.Wait.Seconds(after);
            ChangeState(next);
        }
    }

    /// <summary>Shows or hides the boxes on the markers, and the overlay that decides what is hit.</summary>
    protected void ShowOverlays(string hits, bool show)
    {
        foreach (string name in (string[])["VisionDetection", hits]) Node.Parent?.Find(name)?.Active = show;
    }

    protected void PlayMusic(bool on)
    {
        var music = Application.Current.Part<Sounds>().Music;
        if (on == (music.Piece == Theme)) return;
        if (on) musicBefore = music.Piece;
        music.Play(on ? Theme : musicBefore);
    }

    void Switch(State? state, bool on)
    {
        if (state is null) return;
        Node.Find($"{state}State")?.Active = on;
        Turn(state.Value, on);
    }
}
