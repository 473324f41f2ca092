/*
 * Loads the first-run scene and keeps a global flag set for as long as the state lasts.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>The first-run setup has the screen.</summary>
sealed class StateGuidance : ApplicationState
{
    public override void Enter()
    {
        // Set before the load starts and the state is announced, so listeners to that event
        // already find it true.
        GlobeValue.IsInGuidanceState = true;
        base.Enter();
        SendEnter<StateGuidance>();
    }

    public override void Exit()
    {
        GlobeValue.IsInGuidanceState = false;
        base.Exit();
    }

    protected override IEnumerator<Wait> Arrive() => LogicRoot.LoadScene("Guidance", OnLoaded, add: false);

    static void OnLoaded()
    {
        Loading.SetValue(1);
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterGuidance);
    }
}
