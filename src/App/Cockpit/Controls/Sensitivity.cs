using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>The sensitivity of one way of a stick, which the settings keep in percent for each device.</summary>
sealed class Sensitivity(string name)
{
    readonly IDataNode[] settings =
        [.. Enum.GetValues<ControllerType>().Select(device => SettingManager.GetSettingData("Control", $"{name}{(int)device}")!)];

    public int this[ControllerType device] => settings[(int)device].GetValue<int>();
}
