using Engine;

namespace Wheelhouse.Bridge;

/// <summary>Has the device library draw the newest frame of the robot's camera before each picture of the window.</summary>
public sealed class ZylCamera : Component
{
    const int NewestFrame = 1;

    /// <summary>Says whether anybody sees the camera's picture. While nobody does, nothing is drawn.</summary>
    public Func<bool> IsSeen { get; set; } = static () => true;

    protected override void OnDraw(IGraphics graphics)
    {
        if (IsSeen()) ZylDeviceBridge.Instance.GetRenderEventFun()?.Invoke(NewestFrame);
    }
}
