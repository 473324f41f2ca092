using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>A light that shines, blinks or is off.</summary>
sealed class VirtualLED(RobotLight light)
{
    readonly Color first = light.Color;
    Color color;
    float half;
    double begun;

    public int Group => light.Group;

    public void SetLEDColor(Color color) => (light.Color, half) = (color, 0);

    /// <param name="time">Milliseconds from one flash to the next.</param>
    public void SetLEDColor(ushort time, Color color, double now) =>
        (this.color, half, begun) = (color, Math.Max(time / 2000f, Scene.FrameSeconds), now);

    public void SetLEDColorClose() => SetLEDColor(Color.Clear);
    public void SetLEDColorReset() => SetLEDColor(first);

    /// <returns>What brings back the colour and the blinking of this moment.</returns>
    public Action Save()
    {
        var saved = (light.Color, color, half, begun);
        return () => (light.Color, color, half, begun) = saved;
    }

    public void Step(double now)
    {
        if (half > 0) light.Color = (long)((now - begun) / half) % 2 == 0 ? color : Color.Clear;
    }
}
