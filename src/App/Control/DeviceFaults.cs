using Wheelhouse.Bridge;

namespace Wheelhouse.Control;

/// <summary>What a robot reports to be wrong with it, by modules and as a whole.</summary>
public sealed class DeviceFaults
{
    public Dictionary<ZylRobotDeviceType, List<int>> ByDevice { get; } =
        Enum.GetValues<ZylRobotDeviceType>().ToDictionary(device => device, _ => new List<int>());

    public List<int> All { get; } = [];

    /// <param name="codes">The module in the upper half, what is wrong in the lower one.</param>
    public void Set(IEnumerable<int> codes)
    {
        All.Clear();
        All.AddRange(codes);
        foreach (var faults in ByDevice.Values) faults.Clear();
        foreach (int code in All)
            if (ByDevice.TryGetValue((ZylRobotDeviceType)(code >>> 16), out var faults)) faults.Add(code);
    }
}
