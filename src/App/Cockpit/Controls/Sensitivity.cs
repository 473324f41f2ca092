using System.Numerics;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>The two sensitivities of a stick, which the settings keep in percent for each device.</summary>
sealed class Sensitivity(string across, string up)
{
    readonly (IDataNode Across, IDataNode Up)[] settings =
        [.. Enum.GetValues<ControllerType>().Select(device => (Setting(across, device), Setting(up, device)))];

    /// <summary>As factors.</summary>
    public Vector2 this[ControllerType device] =>
        new Vector2(settings[(int)device].Across.GetValue<int>(), settings[(int)device].Up.GetValue<int>()) / 100;

    static IDataNode Setting(string name, ControllerType device) => SettingManager.GetSettingData("Control", $"{name}{(int)device}")!;
}
