namespace Wheelhouse.Frame;

/// <summary>Actions after some seconds, of the frames' time or of real time. Every name stands for one clock at a time.</summary>
public sealed class ClockMachine
{
    /// <summary>An action after some seconds, once or again and again.</summary>
    public sealed class Clock(string key, float duration, Action alarm, bool real = false, bool loop = false) : PendingAlarm(key, alarm)
    {
        /// <summary>A float would drift over many frames.</summary>
        double m_currenttime;

        public float Duration => duration;
        public float CurrentTime => (float)m_currenttime;
        public bool IsRealTime => real;
        public bool IsLoop => loop;

        /// <summary>Lets time pass, and says whether the clock is due.</summary>
        public bool CustomUpdate(float deltaTime)
        {
            m_currenttime += deltaTime;
            IsEnd = m_currenttime >= duration;
            return IsEnd;
        }

        public void Reset() => m_currenttime = 0;

        internal override bool Repeat()
        {
            if (loop) Reset();
            return loop;
        }
    }

    readonly AlarmList<Clock> m_Clocks = new();

    public static ClockMachine It => Application.Current.Part<ClockMachine>();

    public bool CreateClock(float duration, Action alarm) => CreateClock(m_Clocks.DefaultKey, duration, alarm);

    public bool CreateClock(string key, float duration, Action alarm) => m_Clocks.Add(new(key, duration, alarm));

    public bool CreateLoopClock(string key, float duration, Action alarm) => m_Clocks.Add(new(key, duration, alarm, loop: true));

    public bool CreateRealClock(float duration, Action alarm) => CreateRealClock(m_Clocks.DefaultKey, duration, alarm);

    public bool CreateRealClock(string key, float duration, Action alarm) => m_Clocks.Add(new(key, duration, alarm, real: true));

    public bool CreateRealLoopClock(string key, float duration, Action alarm) =>
        m_Clocks.Add(new(key, duration, alarm, real: true, loop: true));

    public Clock? GetClock(string key) => m_Clocks.Find(key);

    public void DestroyClock(string key) => m_Clocks.Remove(key);

    /// <summary>The seconds until it rings; 0 when there is none of that name.</summary>
    public float LastTime(string key) => GetClock(key) is { } clock ? clock.Duration - clock.CurrentTime : 0;

    /// <summary>Moves the clocks on that follow the scene's time, once a frame.</summary>
    public void CustomUpdate(float deltaTime) =>
        m_Clocks.Advance(deltaTime, static (clock, step) => !clock.IsRealTime && clock.CustomUpdate(step));

    /// <summary>
    /// Moves the clocks of real time on, once a frame. The application gives them the frame's time, too, so that a test repeats exactly.
    /// </summary>
    public void RealTimeUpdate(float deltaTime) =>
        m_Clocks.Advance(deltaTime, static (clock, step) => clock.IsRealTime && clock.CustomUpdate(step));
}
