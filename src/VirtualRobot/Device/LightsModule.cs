using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The coloured lights, and the headlights, which are the robot's eyes.</summary>
public sealed class LightsModule : RobotModule
{
    /// <summary>The share of their light that a sleeping robot leaves on.</summary>
    const float Dimmed = 0.2f;

    LightPatch? patch;

    internal override void OnCreate()
    {
        Keys[ZylVyrmekSystemGameColorConfig] = """{"R":25,"G":200,"B":185}""";
        Keys.Set(ZylVyrmekSystemLeftHeadlightBrightness, 100);
        Keys.Set(ZylVyrmekSystemRightHeadlightBrightness, 100);
        Keys.Remember(ZylVyrmekSystemGameColorConfig, ZylVyrmekSystemLeftHeadlightBrightness, ZylVyrmekSystemRightHeadlightBrightness);

        On(ZylVyrmekSystemGameColorConfig, ShowColor);
        On(ZylVyrmekSystemLeftHeadlightBrightness, ShowBrightness);
        On(ZylVyrmekSystemRightHeadlightBrightness, ShowBrightness);
        On<ZylLEDColorParamValue>(ZylVyrmekSystemLEDColor, light => Body.Shine(light.deviceID,
            light.flashMode == ZylLEDFlashMode.AlwaysOff ? Color.Clear : new(light.R, light.G, light.B),
            light.flashMode == ZylLEDFlashMode.Flash ? (ushort)(light.time1 + light.time2) : (ushort)0));
    }

    internal override void OnBodyCreated()
    {
        patch = Body.Node["Gimbal"].Add<LightPatch>();
        ShowColor();
        ShowBrightness();
    }

    internal void ShowBrightness()
    {
        if (patch is null) return;
        float all = Get<SleepModule>().IsAsleep ? Dimmed : 1;
        float left = Headlight(ZylVyrmekSystemLeftHeadlightBrightness), right = Headlight(ZylVyrmekSystemRightHeadlightBrightness);
        Body.Model.Lights.SetBrightness(all, left, right);
        (patch.Brightness, patch.Headlight) = (all, (left + right) / 2);
    }

    float Headlight(ZylKeys key) => Math.Clamp(Keys.Get<ZylLongParamValue>(key).value / 100f, 0, 1);

    void ShowColor()
    {
        if (patch is null) return;
        var chosen = Keys.Get<ZylGameColorConfigParamValue>(ZylVyrmekSystemGameColorConfig);
        patch.Tint = new((byte)chosen.R, (byte)chosen.G, (byte)chosen.B);
        Body.Shine(ZylLEDDeviceIDMask.All, patch.Tint == Color.Black ? Color.Clear : patch.Tint);
    }
}
