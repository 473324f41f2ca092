using Engine;

namespace Wheelhouse.Play;

/// <summary>The outline of a game that no card offers yet. It rests until its states are started.</summary>
public abstract class PrototypeJudge : Judge
{
    internal const float ReadySeconds = 2;

    [At("PlayState/Score")] readonly Text scoreText = null!;
    [At("EndState/Sorce")] readonly Text resultText = null!;

    public int Score
    {
        get;
        set
        {
            field = value;
            scoreText?.Value = $"{value}";
        }
    }

    protected virtual string Result => $"{Score}";

    public void InitilizeState() => ChangeState(State.Ready);

    public override void RePlay() => Score = 0;

    protected override void Turn(State state, bool on)
    {
        if (on && state == State.Ready) ChangeState(State.Play, after: ReadySeconds);
        else if (on && state == State.End) resultText.Value = Result;
    }
}
