using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.BaseEventMachine;

namespace Wheelhouse.Control;

/// <summary>
/// Drives one robot, the real or the simulated one, and hears from it. Orders that the simulated robot has no use for end here;
/// a callback is called at most once, and never when no answer comes.
/// </summary>
public abstract partial class IControl : Component
{
    readonly Dictionary<ZylRobotDeviceType, List<int>> mWorkingDeviceState =
        Enum.GetValues<ZylRobotDeviceType>().ToDictionary(device => device, _ => new List<int>());

    readonly List<int> WorkingDeviceMessageList = [];

    /// <summary>While this is set the robot is told to stand still and to hold its fire.</summary>
    public bool ControlLock { get; set; }

    /// <summary>While this is set sticks and trigger send nothing, not even zeros: something else commands the robot.</summary>
    public bool IgnoresControls { get; set; }

    /// <summary>While this is set a real robot holds its fire.</summary>
    public bool GunLock { get; set; } = true;

    /// <summary>Seconds for which a real robot still holds its fire.</summary>
    public float GunLockCoundown { get; set; }

    /// <summary>Whether a recording may begin. Screens keep that here; no command depends on it.</summary>
    public virtual bool CanRecord { get; set; }

    public abstract bool IsConnect { get; }
    public abstract LinkMode GetLinkMode();

    /// <summary>
    /// Has the handler called with each new value of a key, once however often it is added, and mostly at once with the last value.
    /// What the values are is written in <see cref="RobotValues"/>.
    /// </summary>
    /// <param name="owner">Who listens; the controller itself when none is given.</param>
    public abstract void AddListener(ZylKeys key, Delegate handler, object? owner = null);
    public void AddListener(ZylKeys key, OnEvent handler, object? owner = null) => AddListener(key, (Delegate)handler, owner);

    /// <summary>Undoes the registration that was made with the same three values.</summary>
    public abstract void RemoveListener(ZylKeys key, Delegate handler, object? owner = null);
    public void RemoveListener(ZylKeys key, OnEvent handler, object? owner = null) => RemoveListener(key, (Delegate)handler, owner);

    /// <summary>Reads health or full health, within the call; nothing comes when it is not known.</summary>
    public abstract void GetAvailableValue(ZylKeys key, OnEvent handler);
    public void GetAvailableValue(ZylKeys key, Delegate handler) => GetAvailableValue(key, args => SendTo(handler, key, args));

    /// <summary>Asks for a value once; nothing comes when the robot can't tell.</summary>
    public abstract void PullValue(ZylKeys key, OnEvent handler);
    public void PullValue(ZylKeys key, Delegate handler) => PullValue(key, args => SendTo(handler, key, args));

    /// <summary>Finds the simulated robot of a name, in a scene that is loaded first unless it is called "none".</summary>
    public abstract void CreateConnect(string search, string scene);

    /// <summary>The modules that the robot has.</summary>
    public abstract IReadOnlyList<ZylRobotDeviceType> GetWorkingDeviceIDList();

    /// <summary>What is wrong with each module, as codes.</summary>
    public IReadOnlyDictionary<ZylRobotDeviceType, List<int>> GetWorkingDeviceState() => mWorkingDeviceState;

    /// <summary>Everything that is wrong with the robot, as codes.</summary>
    public IReadOnlyList<int> GetWorkingDeviceMessageList() => WorkingDeviceMessageList;

    protected IReadOnlyList<ZylRobotDeviceType> WorkingDeviceList { get; set; } = [];

    /// <param name="codes">The module in the upper half, what is wrong in the lower one.</param>
    protected void SetFaults(IEnumerable<int> codes)
    {
        WorkingDeviceMessageList.Clear();
        WorkingDeviceMessageList.AddRange(codes);
        foreach (var faults in mWorkingDeviceState.Values) faults.Clear();
        foreach (int code in WorkingDeviceMessageList)
            if (mWorkingDeviceState.TryGetValue((ZylRobotDeviceType)(code >>> 16), out var faults)) faults.Add(code);
    }

    /// <summary>The team of a player when 16 places are shared out evenly, or -1.</summary>
    public static int GetTeamID(int teamCount, int playerID) =>
        teamCount == -1 || playerID == -1 ? -1
        : teamCount is <= 0 or > 16 ? 0
        : playerID / (16 / teamCount);

    /// <summary>Whether this is the one controller of its kind. A second one ends at once.</summary>
    protected bool IsSingle<T>() where T : IControl
    {
        var known = Application.Current.Part<InstanceSlot<T>>();
        if ((known.It ??= (T)this) == this) return true;
        Debuger.LogError("RealController: There can only be one instance.");
        Destroy();
        return false;
    }
}
