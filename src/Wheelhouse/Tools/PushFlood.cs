using Wheelhouse.Bridge;

namespace Wheelhouse.Tools;

/// <summary>
/// Has the robot push a hundred values a second on each of 80 keys, while other listeners come and go and the link drops every
/// six seconds. The values count up, so that gaps and disorder show.
/// </summary>
sealed class PushFlood
{
    const int Wanted = 80, Rate = 100, LinkFrames = 360, DownFrames = 30;

    /// <summary>Above all that the robot has at its start.</summary>
    const int First = 1_000_000;

    readonly Virtual.VirtualDevice robot;
    readonly ZylCommandController service = ZylCommandController.Instance;
    readonly Dictionary<ZylKeys, long> last;
    readonly Queue<object> passing = [];
    readonly ZylKeys[] keys;

    /// <summary>By number: what was pushed without a link may be heard later, but need not.</summary>
    readonly bool[] linked = new bool[Rate * 61];
    int pushed, heard;

    public PushFlood(Virtual.VirtualDevice robot)
    {
        this.robot = robot;
        keys = [.. Enum.GetValues<ZylKeys>().Where(TakesNumbers).Take(Wanted)];
        last = keys.ToDictionary(key => key, _ => -1L);
        foreach (var key in keys) service.StartListeningOnKey(key, this, Hear);
    }

    public int Keys => keys.Length;
    public int Told { get; private set; }
    public int Drops { get; private set; }
    public int Disordered { get; private set; }
    public int Lost => Told - heard;

    public void Step(int frame)
    {
        int down = frame % LinkFrames - LinkFrames / 2;
        if (down == 0)
        {
            robot.Drop();
            Drops++;
        }
        else if (down == DownFrames) robot.Restore();

        for (; pushed < (frame + 1) * Rate / 60; pushed++)
        {
            string value = $$"""{"value":{{First + pushed}}}""";
            foreach (var key in keys) robot.Push(key, value);
            if (linked[pushed] = down is < 0 or >= DownFrames) Told += keys.Length;
        }

        object listener = new();
        service.StartListeningOnKey(keys[frame % keys.Length], listener, _ => GC.KeepAlive(listener));
        passing.Enqueue(listener);
        if (passing.Count > 30) service.StopListening(passing.Dequeue());
    }

    void Hear(ZylResult result)
    {
        long number = result.Value!.LongValue - First;
        if (number < last[result.Key]) Disordered++;
        else if (number > last[result.Key] && linked[number]) heard++;
        last[result.Key] = number;
    }

    static bool TakesNumbers(ZylKeys key) => ZylKeyHelper.HasAccessType(key, KeyAccessType.AccessType_Read)
        && ZylKeyHelper.GetKeyProperty(key)!.DataType is var type
        && (type == typeof(ZylLongParamValue) || type == typeof(ZylFloatParamValue) || type == typeof(ZylStringParamValue));
}
