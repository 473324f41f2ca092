using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Connection;

/// <summary>Makes the screen as bright as a page needs it while the page shows.</summary>
public sealed class ScreenBrightnessControl : Component
{
    int before;

    public int BrightnessWanted { get; set; } = 80;

    static ZylNativeController Machine => ZylControllerManager.Instance.GetNativeController();

    protected override void OnEnable()
    {
        before = Machine.GetBrightness();
        Machine.SetBrightness(BrightnessWanted);
    }

    protected override void OnDisable() => Machine.SetBrightness(before);
}
