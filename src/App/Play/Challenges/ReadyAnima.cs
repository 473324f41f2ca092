/*
 * Plays "Init", counts down from 3, then sounds the start and sends ReadyAnimaEnd, on which
 * ViewChallenger hides the node, so that showing it again runs the sequence anew.
 */
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>The countdown before a game. It runs each time it is shown.</summary>
public sealed class ReadyAnima : Component
{
    const int Seconds = 3;

    [At(".")] readonly Animator animator = null!;
    [At("Start")] readonly Countdown countdown = null!;

    protected override void OnEnable()
    {
        countdown.Node.Active = false;
        animator.Play("Init", OnInitAnimaEnd);
    }

    void OnInitAnimaEnd() => countdown.Start(Seconds, OnStartAnimaEnd);

    void OnStartAnimaEnd()
    {
        Scene.PlaySound("start");
        EventMachine.SendEvent(ChallengerEventID.ReadyAnimaEnd);
    }
}
