using Engine;
using Wheelhouse.Connection;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>The program ends: pages close and save, and the last scene closes the window.</summary>
sealed class StateEnd : ApplicationState
{
    public override void Enter()
    {
        base.Enter();
        SystemManager.StopIfRunning(typeof(SystemQXConnection));
        SendEnter<StateEnd>();
    }

    protected override IEnumerator<Wait> Arrive() => LogicRoot.LoadScene("End", add: false);
}
