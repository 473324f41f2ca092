namespace Wheelhouse.Frame;

/// <summary>Named actions that wait until enough time has passed, or enough frames.</summary>
sealed class AlarmList
{
    sealed class Alarm(string key, double duration, Action ring, bool loop, bool real)
    {
        public string Key => key;
        public double Duration => duration;
        public Action Ring => ring;
        public bool Loop => loop;
        public bool Real => real;
        public double Elapsed { get; set; }
    }

    readonly List<Alarm> alarms = [], due = [];
    int created;

    /// <summary>False, with nothing changed, when the name is taken. Without a name it gets one of its own.</summary>
    public bool Add(string? key, double duration, Action ring, bool loop = false, bool real = false)
    {
        alarms.RemoveAll(alarm => alarm.Ring.OwnerIsGone());   // their names are free again
        key ??= $"Default{created}";
        if (Find(key) is not null) return false;
        created++;
        alarms.Add(new(key, duration, ring, loop, real));
        return true;
    }

    public void Remove(string key)
    {
        if (Find(key) is { } alarm) alarms.Remove(alarm);
    }

    /// <summary>What is left until it rings; 0 when there is none of that name.</summary>
    public double Left(string key) => Find(key) is { } alarm ? alarm.Duration - alarm.Elapsed : 0;

    /// <summary>
    /// Moves all forward, then rings those that are due. A single alarm is gone before it rings, so it may set itself again.
    /// When one fails, those after it ring with the next step.
    /// </summary>
    public void Advance(double step, bool real = false)
    {
        foreach (var alarm in alarms)
            if (alarm.Real == real && (alarm.Elapsed += step) >= alarm.Duration) due.Add(alarm);
        try
        {
            foreach (var alarm in due)
            {
                if (alarm.Loop) alarm.Elapsed = 0;
                else alarms.Remove(alarm);
                if (!alarm.Ring.OwnerIsGone()) alarm.Ring();
            }
        }
        finally
        {
            due.Clear();
        }
    }

    Alarm? Find(string key) => alarms.Find(alarm => alarm.Key == key);
}
