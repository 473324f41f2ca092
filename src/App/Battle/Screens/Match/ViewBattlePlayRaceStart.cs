using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The start animation of every mode: "Get ready", then three seconds counted down. Play begins when it ends.</summary>
public sealed class ViewBattlePlayRaceStart : Component
{
    const int Counted = 3;
    const float Lead = 1;

    [At(".")] readonly Animator animator = null!;
    [At("Waiting/Countdown")] readonly Countdown countdown = null!;

    public void Play() => Run(Count());

    IEnumerator<Wait> Count()
    {
        animator.Play("Start");
        yield return Wait.Seconds(Lead);
        countdown.Start(Counted, OnStartAnimFinish);
    }

    void OnStartAnimFinish()
    {
        animator.Play("Go", () => Node.Active = false);
        Scene.PlaySound("start");
        EventMachine.SendEvent(BattleEventID.EventID_StartAnimEnd);
    }
}
