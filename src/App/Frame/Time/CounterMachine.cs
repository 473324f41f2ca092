namespace Wheelhouse.Frame;

/// <summary>Actions after a number of frames.</summary>
public sealed class CounterMachine
{
    /// <summary>An action that waits for some frames to pass.</summary>
    public sealed class Counter(string key, int count, Action alarm) : PendingAlarm(key, alarm)
    {
        public int DurationCount => count;
        public int CurrentCount { get; private set; }

        /// <summary>Counts a frame, and says whether the counter is due.</summary>
        public bool CustomUpdate() => IsEnd = ++CurrentCount >= count;
    }

    readonly AlarmList<Counter> m_Counters = new();

    public static CounterMachine It => Application.Current.Part<CounterMachine>();

    public bool CreateCounter(int count, Action alarm) => CreateCounter(m_Counters.DefaultKey, count, alarm);

    public bool CreateCounter(string key, int count, Action alarm) => m_Counters.Add(new(key, count, alarm));

    public Counter? GetCounter(string key) => m_Counters.Find(key);

    public void DestroyCounter(string key) => m_Counters.Remove(key);

    /// <summary>The frames until it rings; 0 when there is none of that name.</summary>
    public int LastCount(string key) => GetCounter(key) is { } counter ? counter.DurationCount - counter.CurrentCount : 0;

    /// <summary>Counts all waiting actions down by a frame.</summary>
    public void CustomUpdate() => m_Counters.Advance(1, static (counter, _) => counter.CustomUpdate());
}
