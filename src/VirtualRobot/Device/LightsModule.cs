using Engine;
using Wheelhouse.Bridge;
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
        On<ZylGameColorConfigParamValue>(ZylVyrmekSystemGameColorConfig,
            color => Body.Shine(ZylLEDDeviceIDMask.All, new((byte)color.R, (byte)color.G, (byte)color.B)));
        On<ZylLEDColorParamValue>(ZylVyrmekSystemLEDColor, light => Body.Shine(light.deviceID,
            light.flashMode == ZylLEDFlashMode.AlwaysOff ? Color.Clear : new(light.R, light.G, light.B),
            light.flashMode == ZylLEDFlashMode.Flash ? (ushort)(light.time1 + light.time2) : (ushort)0));
    }
}
