namespace Wheelhouse.Frame;

/// <summary>Clocks or counters by name, in the order in which they were made.</summary>
sealed class AlarmList<T> where T : PendingAlarm
{
    readonly List<T> alarms = [], due = [];
    int m_TaskCounter;

    /// <summary>The name for one that is given none.</summary>
    public string DefaultKey => $"Default{m_TaskCounter}";

    /// <summary>False, with nothing changed, when the name is taken.</summary>
    public bool Add(T alarm)
    {
        alarms.RemoveAll(static known => known.Alarm.OwnerIsGone());   // their names are free again
        if (Find(alarm.Key) is not null) return false;
        m_TaskCounter++;
        alarms.Add(alarm);
        return true;
    }

    public T? Find(string key) => alarms.Find(alarm => alarm.Key == key);

    public void Remove(string key)
    {
        if (Find(key) is { } alarm) alarms.Remove(alarm);
    }

    /// <summary>
    /// Moves all forward, then rings those that are due. A single alarm is gone before it rings, so it may set itself again.
    /// When one fails, those after it ring with the next step.
    /// </summary>
    /// <param name="advance">Moves one forward by the step and says whether it is due.</param>
    public void Advance(float step, Func<T, float, bool> advance)
    {
        foreach (var alarm in alarms)
            if (advance(alarm, step)) due.Add(alarm);
        try
        {
            foreach (var alarm in due)
            {
                if (!alarm.Repeat()) alarms.Remove(alarm);
                alarm.Alarming();
            }
        }
        finally
        {
            due.Clear();
        }
    }
}
