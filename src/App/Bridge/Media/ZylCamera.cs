using Engine;

namespace Wheelhouse.Bridge;

/// <summary>Before each picture of the window it has the device library draw the newest frame of the robot's camera.</summary>
public sealed class ZylCamera : Component
{
    const int NewestFrame = 1;

    /// <summary>While this says no, nothing is drawn.</summary>
    public Func<bool> IsSeen { get; set; } = static () => true;

    protected override void OnDraw(IGraphics graphics)
    {
        if (IsSeen()) ZylDeviceBridge.Instance.GetRenderEventFun()?.Invoke(NewestFrame);
    }
}
