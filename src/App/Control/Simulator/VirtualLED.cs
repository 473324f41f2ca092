using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>A light that shines, blinks or is off.</summary>
sealed class VirtualLED(RobotLight light)
{
    readonly Color oldColor = light.Color;
    Color blinking;
    float half;
    double begun;

    public ZylLEDDeviceIDMask LedID => (ZylLEDDeviceIDMask)light.Group;

    /// <summary>The colour in which the light shines at this moment.</summary>
    public Color color => light.Color;

    public void SetLEDColor(Color color)
    {
        light.Color = color;
        half = 0;
    }

    /// <param name="time">Milliseconds from one flash to the next.</param>
    public void SetLEDColor(ushort time, Color color, double now)
    {
        blinking = color;
        half = Math.Max(time / 2000f, Scene.FrameSeconds);
        begun = now;
    }

    public void SetLEDColorClose() => SetLEDColor(Color.Clear);
    public void SetLEDColorReset() => SetLEDColor(oldColor);

    /// <returns>What brings back the colour and the blinking of this moment.</returns>
    public Action Save()
    {
        var saved = (light.Color, blinking, half, begun);
        return () => (light.Color, blinking, half, begun) = saved;
    }

    public void Step(double now)
    {
        if (half > 0) light.Color = (long)((now - begun) / half) % 2 == 0 ? blinking : Color.Clear;
    }
}
