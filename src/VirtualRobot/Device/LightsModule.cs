using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The coloured lights and the headlights.</summary>
public sealed class LightsModule : RobotModule
{
    internal override void OnCreate()
    {
        Keys[ZylVyrmekSystemGameColorConfig] = """{"R":25,"G":200,"B":185}""";
        Keys.Set(ZylVyrmekSystemLeftHeadlightBrightness, 100);
        Keys.Set(ZylVyrmekSystemRightHeadlightBrightness, 100);
        On(ZylVyrmekSystemGameColorConfig, ShowColor);
        On<ZylLEDColorParamValue>(ZylVyrmekSystemLEDColor, light => Body.Shine(light.deviceID,
            light.flashMode == ZylLEDFlashMode.AlwaysOff ? Color.Clear : new(light.R, light.G, light.B),
            light.flashMode == ZylLEDFlashMode.Flash ? (ushort)(light.time1 + light.time2) : (ushort)0));
    }

    internal void ShowColor()
    {
        var chosen = Keys.Get<ZylGameColorConfigParamValue>(ZylVyrmekSystemGameColorConfig);
        Body.Shine(ZylLEDDeviceIDMask.All, Get<MatchModule>().TeamLight ?? OnScreen(new((byte)chosen.R, (byte)chosen.G, (byte)chosen.B)));
    }

    /// <summary>The players' colours are mixed for real LEDs; a screen needs other values to show the same.</summary>
    static Color OnScreen(Color led) => Array.IndexOf(GlobeValue.CommonRobotColors, led) is >= 0 and var i ? LightTint.Players[i] : led;
}
