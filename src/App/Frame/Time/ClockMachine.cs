namespace Wheelhouse.Frame;

/// <summary>Actions after some seconds, of the frames' time or of real time. Every name stands for one clock at a time.</summary>
public sealed class ClockMachine
{
    readonly AlarmList clocks = new();

    public static ClockMachine It => Application.Current.Part<ClockMachine>();

    public bool CreateClock(float duration, Action alarm) => clocks.Add(null, duration, alarm);

    public bool CreateClock(string key, float duration, Action alarm) => clocks.Add(key, duration, alarm);

    public bool CreateLoopClock(string key, float duration, Action alarm) => clocks.Add(key, duration, alarm, loop: true);

    public bool CreateRealClock(float duration, Action alarm) => clocks.Add(null, duration, alarm, real: true);

    public bool CreateRealClock(string key, float duration, Action alarm) => clocks.Add(key, duration, alarm, real: true);

    public bool CreateRealLoopClock(string key, float duration, Action alarm) => clocks.Add(key, duration, alarm, loop: true, real: true);

    public void DestroyClock(string key) => clocks.Remove(key);

    public float LastTime(string key) => (float)clocks.Left(key);

    /// <summary>Once a frame, with the frame's time.</summary>
    public void CustomUpdate(float deltaTime) => clocks.Advance(deltaTime);

    /// <summary>Once a frame, with the time that really passed.</summary>
    public void RealTimeUpdate(float deltaTime) => clocks.Advance(deltaTime, real: true);
}
