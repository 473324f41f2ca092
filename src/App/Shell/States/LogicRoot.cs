using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>
/// Lives as long as the program, and its frame is the main loop.
/// Others hang their components on its node and run tasks there that no scene may end.
/// </summary>
public abstract class LogicRoot : SceneSingleton<LogicRoot>
{
    private protected readonly StateMachine<LogicRoot, LogicState.State> mStateMachine;

    FrameTask? mComing;

    protected LogicRoot() => mStateMachine = new(this);

    public LogicState.State Current => mStateMachine.CurrentStateKey;

    internal LogicState.State? Last => mStateMachine.LastStateKey;

    /// <summary>Whether the program ends: from the moment the last state is asked for. No other state follows it.</summary>
    public bool IsEnding { get; private set; }

    public void ChangeState(LogicState.State state)
    {
        if (IsEnding) return;
        IsEnding = state == LogicState.State.GS_End;
        mComing?.Stop();
        if (Scene.IsSaving) mComing = Run(ChangeOnceSaved(state));
        else mStateMachine.ChangeState(state);
    }

    /// <summary>The pages of the state that is left live on until their work is stored.</summary>
    IEnumerator<Wait> ChangeOnceSaved(LogicState.State state)
    {
        while (Scene.IsSaving) yield return Wait.Frame;
        mStateMachine.ChangeState(state);
    }

    /// <summary>A task that loads a scene in place of the one before, or in addition. Stopping the task cancels the load.</summary>
    public static IEnumerator<Wait> LoadScene(string name, bool add) => LoadScene(name, null, add);

    /// <summary>A task that loads a scene, and then runs an action. Stopping the task cancels the load.</summary>
    public static IEnumerator<Wait> LoadScene(string name, Action? loaded, bool add)
    {
        var load = Application.Current.Scene.Load(name, add);
        try { yield return Wait.For(load); }
        finally { load.Cancel(); }
        loaded?.Invoke();
    }

    protected abstract void RegisterStates();

    protected override void OnCreate()
    {
        if (!SurviveIfSingle()) return;
        RegisterStates();
    }

    protected override void OnUpdate(float seconds)
    {
        mStateMachine.Execute();
        SystemManager.CustomUpdate();
        ClockMachine.It.CustomUpdate(seconds);
        CounterMachine.It.CustomUpdate();
        ClockMachine.It.RealTimeUpdate(seconds);
    }
}
