/*
 * Plays the levels of LevelPlay from the keyboard: a key press sends a marker id as an event, and
 * the handler set up in OnCreate passes it on during Play. Ready leads to Play, each completed
 * level leads through an interlude back to Play, and a set that runs out of time leads to End.
 */
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>The shooting game without a robot: the keys 1 to 5 hit the cards A to E.</summary>
public sealed class ViewChallengerDemo : Judge
{
    static readonly Key[] keys = [Key.Alpha1, Key.Alpha2, Key.Alpha3, Key.Alpha4, Key.Alpha5];

    [At("PlayState")] readonly LevelPlay levels = null!;
    [At("EndState")] readonly ChallengeResult result = null!;

    /// <summary>What the player has scored so far.</summary>
    public int Source => levels.Score;

    public override void RePlay()
    {
        levels.Reset();
        ChangeState(State.Ready);
    }

    protected override void OnCreate() => this.Bus(ChallengerEvent.ChallengerEventID_Target, (int id) =>
    {
        if (Current == State.Play) levels.OnTarget(id);
    });

    protected override void OnUpdate(float seconds)
    {
        for (int i = 0; i < keys.Length; i++)
        {
            // Counts on from A, so the third key, i = 2, sends A + 2.
            if (Scene.Input.WentDown(keys[i]))
                EventMachine.SendEvent(ChallengerEvent.ChallengerEventID_Target, (int)VisionDetectionMarkerID.A + i);
        }
    }

    protected override void Turn(State state, bool on)
    {
        if (!on) return;
        // LevelPlay names the next state through this callback; Ready then waits 2 seconds before
        // Play, an interlude 3.
        if (state == State.Play) levels.Play(next => ChangeState(next));
        else if (state == State.End) result.Show(Achievement.Score(Source), "Zyl Player");
        else ChangeState(State.Play, after: state == State.Ready ? PrototypeJudge.ReadySeconds : JudgeShoot.InterludeSeconds);
    }

    void OnEndGame() => Node.Destroy();
}
