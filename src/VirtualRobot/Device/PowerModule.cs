using Engine;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Switches the robot off and restarts it. Having no button, it comes on again when the application looks for networks.</summary>
public sealed class PowerModule : RobotModule
{
    /// <summary>Seconds until the robot goes off: it answers first.</summary>
    const float SecondsToStop = 0.3f;

    const float SecondsToRestart = 3;

    bool isSwitchedOff;

    /// <summary>Raised when the robot has come on again, after a restart or after it was off.</summary>
    internal event Action? Started;

    internal bool IsOn { get; private set; } = true;

    internal override void OnCreate()
    {
        On(ZylVyrmekBatteryShutdown, () => Scene.Tasks.Run(Stop(restarts: false)));
        On(ZylVyrmekBatteryReboot, Restart);
        // Cutting the link is not enough: its own gamepad and its programs need none
        Interlock[] needPower = [Get<LinkModule>().Interlock, Get<SteeringModule>().Interlock, Get<BlasterModule>().Interlock];
        foreach (var interlock in needPower) interlock.BlockWhile(() => !IsOn);
        Get<WiFiModule>().Searched += () =>
        {
            if (isSwitchedOff) Start();
        };
    }

    internal void Restart() => Scene.Tasks.Run(Stop(restarts: true));

    IEnumerator<Wait> Stop(bool restarts)
    {
        yield return Wait.Seconds(SecondsToStop);
        IsOn = false;
        isSwitchedOff = !restarts;
        Get<LinkModule>().Refresh();
        if (!restarts) yield break;
        yield return Wait.Seconds(SecondsToRestart);
        Start();
    }

    void Start()
    {
        IsOn = true;
        isSwitchedOff = false;
        Get<SleepModule>().Wake();
        Started?.Invoke();
        Get<LinkModule>().Refresh();
    }
}
