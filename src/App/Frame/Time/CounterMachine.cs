namespace Wheelhouse.Frame;

/// <summary>Actions after a number of frames.</summary>
public sealed class CounterMachine
{
    readonly AlarmList counters = new();

    public static CounterMachine It => Application.Current.Part<CounterMachine>();

    public bool CreateCounter(int count, Action alarm) => counters.Add(null, count, alarm);

    public bool CreateCounter(string key, int count, Action alarm) => counters.Add(key, count, alarm);

    public void DestroyCounter(string key) => counters.Remove(key);

    public int LastCount(string key) => (int)counters.Left(key);

    /// <summary>Once a frame.</summary>
    public void CustomUpdate() => counters.Advance(1);
}
