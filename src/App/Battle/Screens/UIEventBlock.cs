using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Keeps a double click from reaching the network twice. One block holds for all buttons that ask.</summary>
public static class UIEventBlock
{
    /// <summary>Whether a click may go ahead. If so, the next ones are refused for some seconds.</summary>
    /// <param name="wiat">Whether the whole screen takes no input meanwhile.</param>
    /// <param name="clock">The seconds.</param>
    public static bool EventBlock(bool wiat, float clock = 0.5f)
    {
        if (!ClockMachine.It.CreateClock(nameof(UIEventBlock), clock, wiat ? Waitting.CloseWitting : static () => { })) return false;
        if (wiat) Waitting.ShowWaitting();
        return true;
    }
}
