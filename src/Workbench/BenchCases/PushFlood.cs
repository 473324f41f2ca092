using Wheelhouse.Bridge;

namespace Wheelhouse.Workbench;

/// <summary>
/// Has the robot push a hundred values a second on each of 80 keys, while other listeners come and go and the link drops every
/// six seconds. The values count up, so that gaps and disorder show.
/// </summary>
sealed class PushFlood
{
    const int KeyCount = 80, Rate = 100, LinkFrames = 360, DownFrames = 30;

    /// <summary>The first value pushed, higher than any start value of the robot.</summary>
    const int First = 1_000_000;

    readonly Virtual.VirtualDevice robot;
    readonly ZylCommandController service = ZylCommandController.Instance;
    readonly Dictionary<ZylKeys, long> last;
    readonly Queue<object> shortLived = [];
    readonly ZylKeys[] keys;

    /// <summary>Whether the link was up when a value was pushed, for each of them; the others may arrive later, but need not.</summary>
    readonly bool[] linked = new bool[Rate * 61];
    int pushed, received;

    public PushFlood(Virtual.VirtualDevice robot)
    {
        this.robot = robot;
        keys = [.. Enum.GetValues<ZylKeys>().Where(TakesNumbers).Take(KeyCount)];
        last = keys.ToDictionary(key => key, _ => -1L);
        foreach (var key in keys) service.StartListeningOnKey(key, this, OnValue);
    }

    public int Keys => keys.Length;
    public int Sent { get; private set; }
    public int Drops { get; private set; }
    public int Disordered { get; private set; }
    public int Lost => Sent - received;

    public void Step(int frame)
    {
        int down = frame % LinkFrames - LinkFrames / 2;
        if (down == 0)
        {
            robot.Drop();
            Drops++;
        }
        else if (down == DownFrames)
        {
            robot.Restore();
        }

        for (; pushed < (frame + 1) * Rate / 60; pushed++)
        {
            string value = $$"""{"value":{{First + pushed}}}""";
            foreach (var key in keys) robot.Push(key, value);
            linked[pushed] = down is < 0 or >= DownFrames;
            if (linked[pushed]) Sent += keys.Length;
        }

        object listener = new();
        service.StartListeningOnKey(keys[frame % keys.Length], listener, _ => GC.KeepAlive(listener));
        shortLived.Enqueue(listener);
        if (shortLived.Count > 30) service.StopListening(shortLived.Dequeue());
    }

    void OnValue(ZylResult result)
    {
        long number = result.Value!.LongValue - First;
        if (number < 0) return;   // the robot's own report, such as its Wi-Fi debug text
        if (number < last[result.Key]) Disordered++;
        else if (number > last[result.Key] && linked[number]) received++;
        last[result.Key] = number;
    }

    static bool TakesNumbers(ZylKeys key) => ZylKeyHelper.HasAccessType(key, KeyAccessType.AccessType_Read)
        && ZylKeyHelper.GetKeyProperty(key)!.DataType is var type
        && (type == typeof(ZylLongParamValue) || type == typeof(ZylFloatParamValue) || type == typeof(ZylStringParamValue));
}
