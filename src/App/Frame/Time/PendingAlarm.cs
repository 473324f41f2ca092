namespace Wheelhouse.Frame;

/// <summary>A named action that waits for its moment: a clock or a counter.</summary>
public abstract class PendingAlarm(string key, Action alarm)
{
    public string Key => key;
    public Action Alarm => alarm;

    /// <summary>Whether it was due when it was last advanced.</summary>
    public bool IsEnd { get; protected set; }

    /// <summary>Calls the action, unless its owner was destroyed.</summary>
    public void Alarming()
    {
        if (!alarm.OwnerIsGone()) alarm();
    }

    /// <summary>Begins again when it is due; false for one that rings only once.</summary>
    internal virtual bool Repeat() => false;
}
