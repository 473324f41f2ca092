using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>A state of the application. It can be left at any moment, even before its scene has loaded.</summary>
/// <param name="progress">Where the loading page begins when the state is left.</param>
abstract class ApplicationState(float progress = 0) : IState<LogicRoot>
{
    FrameTask? arrival;
    SceneLoad? load;
    Subscriptions? subscriptions;

    /// <summary>What the state listens to until it is left.</summary>
    protected Subscriptions Subscriptions => subscriptions ??= new(ControllerFactory.Current);

    public override void Enter() => arrival = Root.Run(Arrive());

    public override void Exit()
    {
        subscriptions?.Dispose();
        arrival?.Stop();
        load?.Cancel();
        if (Root.IsEnding) return;   // no page follows
        Loading.Enable = true;
        Loading.SetValue(progress);
    }

    /// <summary>What happens, over some frames, until the state is what it is there for.</summary>
    protected abstract IEnumerator<Wait> Arrive();

    /// <summary>Loads a scene in place of the one before, and moves the loading page's bar meanwhile.</summary>
    protected Wait LoadWithProgress(string scene)
    {
        var started = Root.Scene.Load(scene);
        load = started;
        return Wait.Until(() =>
        {
            if (!started.Done) Loading.SetValue(started.Progress);
            return started.Done;
        });
    }

    /// <summary>Tells those who don't outlive a change of state.</summary>
    protected static void SendEnter<TState>() where TState : ApplicationState =>
        EventMachine.SendEvent(CommonEventID.Event_Logic_StateEnter, typeof(TState).Name);
}
