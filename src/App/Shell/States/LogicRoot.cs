using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>
/// Lives as long as the program, and its frame is the main loop.
/// Others hang their components on its node and run tasks there that no scene may end.
/// </summary>
public abstract class LogicRoot : SceneSingleton<LogicRoot>
{
    protected override void OnCreate()
    {
        if (IsSingle) Node.Survive();
        else Node.Destroy();
    }

    protected override void OnUpdate(float seconds)
    {
        SystemManager.CustomUpdate();
        ClockMachine.It.CustomUpdate(seconds);
        CounterMachine.It.CustomUpdate();
        ClockMachine.It.RealTimeUpdate(seconds);
    }
}
