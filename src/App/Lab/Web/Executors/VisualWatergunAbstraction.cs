/*
 * Fires single bursts directly and repeated shots from a named loop clock, which runs until a
 * message, Stop or destruction ends it.
 */
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>Fires for a page that sends its program step by step.</summary>
public sealed class VisualWatergunAbstraction : VirtualMessageAbstraction
{
    const string Clock = "water_gun_frequency_key";

    public override void OnDestroyAbstraction()
    {
        base.OnDestroyAbstraction();
        Stop();
    }

    public override void OnReceivedMessage(VirtualWebMessage message)
    {
        // Ends the old clock before a new one is made. A frequency of 4 then fires every 0.25
        // seconds; zero or none leaves it stopped.
        if (message.Path is "unfire" or "fireWithFrequency") Stop();
        if (message.Path == "fire") Robot?.SendWaterGunFire(message.Number("fireTimes") ?? 0);
        else if (message.Path == "fireWithFrequency" && Robot is not null && message.Fraction("frequency") is > 0 and var shotsPerSecond)
            ClockMachine.It.CreateLoopClock(Clock, 1 / shotsPerSecond, () => Robot?.SendWaterGunFire(1));
    }

    public override void Stop() => ClockMachine.It.DestroyClock(Clock);
}
