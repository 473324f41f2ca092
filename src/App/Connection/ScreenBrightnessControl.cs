/*
 * Reads the screen's brightness when the component is enabled, sets the wanted one, and writes the
 * old one back when it is disabled.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>Makes the screen as bright as a page needs it while the page shows.</summary>
public sealed class ScreenBrightnessControl : Component
{
    int old_brightness;

    /// <summary>
    /// Read only on enabling; a change made later waits for the next time.
    /// </summary>
    public int BrightnessWanted { get; set; } = 80;

    static ZylNativeController Machine => ZylControllerManager.Instance.GetNativeController();

    protected override void OnEnable()
    {
        // Must be read before the next line overwrites it.
        old_brightness = Machine.GetBrightness();
        Machine.SetBrightness(BrightnessWanted);
        Debuger.Log($"ScreenBrightnessControl: old_brightness:{old_brightness}");
    }

    protected override void OnDisable()
    {
        Machine.SetBrightness(old_brightness);
        Debuger.Log($"ScreenBrightnessControl: reset:{old_brightness}");
    }
}
