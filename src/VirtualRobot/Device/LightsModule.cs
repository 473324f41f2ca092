/*
 * Keeps the robot's lights in step with the keys for colour and headlight brightness. The handlers
 * from OnCreate, and SleepModule for the dimming, call ShowColor and ShowBrightness, which read
 * the keys afresh and pass the result to the body, and for brightness also to the patch of light
 * on the floor. Until OnBodyCreated makes that patch both do nothing, so earlier values wait in
 * the keys and are shown then.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The coloured lights, and the headlights, which are the robot's eyes.</summary>
public sealed class LightsModule : RobotModule
{
    /// <summary>The share of their light that a sleeping robot leaves on.</summary>
    const float Dimmed = 0.2f;

    LightPatch? patch;

    /// <summary>The colour that its user has chosen, as JSON. A battle only lends it another.</summary>
    string OwnColor => Memory.Get<ZylGameColorConfigParamValue?>(nameof(OwnColor), null)?.Encode() ?? """{"R":25,"G":200,"B":185}""";

    internal override void OnCreate()
    {
        Keys[ZylVyrmekSystemGameColorConfig] = OwnColor;
        Keys.Set(ZylVyrmekSystemLeftHeadlightBrightness, 100);
        Keys.Set(ZylVyrmekSystemRightHeadlightBrightness, 100);
        Keys.Remember(ZylVyrmekSystemLeftHeadlightBrightness, ZylVyrmekSystemRightHeadlightBrightness);

        On<ZylGameColorConfigParamValue>(ZylVyrmekSystemGameColorConfig, color =>
        {
            // A colour written on another page, such as a battle's, is shown but not remembered as
            // the user's own.
            if (IsAlone(Get<SwitchesModule>().Page)) Memory.Set(nameof(OwnColor), color);
            ShowColor();
        });
        On<ZylAppStatusParamValue>(ZylVyrmekSystemAppStatus, status =>
        {
            // Back on a page where the user is alone, the own colour returns. The page comes from
            // the status itself, since SwitchesModule may not have handled it yet.
            if (!IsAlone(status.currentPage) || Keys[ZylVyrmekSystemGameColorConfig] == OwnColor) return;
            Keys[ZylVyrmekSystemGameColorConfig] = OwnColor;
            ShowColor();
        });
        On(ZylVyrmekSystemLeftHeadlightBrightness, ShowBrightness);
        On(ZylVyrmekSystemRightHeadlightBrightness, ShowBrightness);
        // The last value is 0 for a steady light, and for a flashing one both times together: 200
        // and 300 give 500.
        On<ZylLEDColorParamValue>(ZylVyrmekSystemLEDColor, light => Body.Shine(light.deviceID,
            light.flashMode == ZylLEDFlashMode.AlwaysOff ? Color.Clear : new(light.R, light.G, light.B),
            light.flashMode == ZylLEDFlashMode.Flash ? (ushort)(light.time1 + light.time2) : (ushort)0));
    }

    internal override void OnBodyCreated()
    {
        patch = Body.Node["Gimbal"].Add<LightPatch>();
        patch.Lights = Body.Model.Lights.Colored;
        ShowColor();
        ShowBrightness();
    }

    internal void ShowBrightness()
    {
        if (patch is null) return;
        float all = Get<SleepModule>().IsAsleep ? Dimmed : 1;
        float left = Headlight(ZylVyrmekSystemLeftHeadlightBrightness), right = Headlight(ZylVyrmekSystemRightHeadlightBrightness);
        Body.Model.Lights.SetBrightness(all, left, right);
        patch.Brightness = all;
        // With the left eye at 100 and the right at 50 this is (1 + 0.5) / 2 = 0.75. Sleep is left
        // out, as the patch multiplies by Brightness itself.
        patch.Headlight = (left + right) / 2;
    }

    static bool IsAlone(ZylAppPage page) => page is ZylAppPage.Main or ZylAppPage.SinglePlayer;

    float Headlight(ZylKeys key) => Math.Clamp(Keys.Get<ZylLongParamValue>(key).value / 100f, 0, 1);

    internal void ShowColor()
    {
        if (patch is null) return;
        var chosen = Keys.Get<ZylGameColorConfigParamValue>(ZylVyrmekSystemGameColorConfig);
        // A team's light goes before the chosen colour, which stays in its key meanwhile.
        var color = Get<MatchModule>().TeamLight ?? OnScreen(new((byte)chosen.R, (byte)chosen.G, (byte)chosen.B));
        Body.Shine(ZylLEDDeviceIDMask.All, color == Color.Black ? Color.Clear : color);
    }

    /// <summary>The players' colours are mixed for real LEDs; a screen needs other values to show the same.</summary>
    static Color OnScreen(Color led) => Array.IndexOf(GlobeValue.CommonRobotColors, led) is >= 0 and var i ? LightTint.Players[i] : led;
}
