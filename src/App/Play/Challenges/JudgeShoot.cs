using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Play;

/// <summary>The shooting challenge: hit the numbers on the cards with the beam, level after level, until time runs out.</summary>
public sealed class JudgeShoot() : ChallengeJudge("single_challenge_shoot")
{
    /// <summary>How long the banner between two levels stands.</summary>
    internal const float InterludeSeconds = 3;

    [At("PlayState")] readonly LevelPlay levels = null!;

    public int Score { get => levels.Score; set => levels.Score = value; }

    protected override ZylGunType Gun => ZylGunType.Infrared;
    protected override (MarkerLayout, int) Markers => (MarkerLayout.Shooting, levels.Signs.Length);
    protected override Achievement Result => Achievement.Score(Score);

    protected override void Reset() => levels.Reset();

    protected override void OnTarget(int markerID) => levels.OnTarget(markerID);

    protected override void Turn(State state, bool on)
    {
        base.Turn(state, on);
        if (on && state == State.Play) levels.Play(next => ChangeState(next));
        else if (on && state is State.SpeedUp or State.LevelUp) ChangeState(State.Play, after: InterludeSeconds);
    }
}
