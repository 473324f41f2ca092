namespace Wheelhouse.Frame;

/// <summary>Clocks or counters by name, in the order in which they were made.</summary>
sealed class AlarmList<T> where T : PendingAlarm
{
    readonly List<T> mAlarms = [], mDue = [];
    int m_TaskCounter;

    /// <summary>The name for one that is given none.</summary>
    public string DefaultKey => $"Default{m_TaskCounter}";

    /// <summary>Adds an alarm. False, with nothing changed, when its name is taken.</summary>
    public bool Add(T alarm)
    {
        mAlarms.RemoveAll(static known => known.Alarm.OwnerIsGone());   // their names are free again
        if (Find(alarm.Key) is not null) return false;
        m_TaskCounter++;
        mAlarms.Add(alarm);
        return true;
    }

    public T? Find(string key) => mAlarms.Find(alarm => alarm.Key == key);

    public void Remove(string key)
    {
        if (Find(key) is { } alarm) mAlarms.Remove(alarm);
    }

    /// <summary>
    /// Moves all forward, then rings those that are due. A single alarm is gone before it rings, so it may set itself again.
    /// When one fails, those after it ring with the next step.
    /// </summary>
    /// <param name="advance">Moves one forward by the step and says whether it is due.</param>
    public void Advance(float step, Func<T, float, bool> advance)
    {
        foreach (var alarm in mAlarms)
            if (advance(alarm, step)) mDue.Add(alarm);
        try
        {
            foreach (var alarm in mDue)
            {
                if (!alarm.Repeat()) mAlarms.Remove(alarm);
                alarm.Alarming();
            }
        }
        finally
        {
            mDue.Clear();
        }
    }
}
