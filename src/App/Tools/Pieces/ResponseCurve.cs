using System.Numerics;
using Engine;

namespace Wheelhouse.Tools;

/// <summary>Draws how a stick would answer with the four sliders beside it. It is a preview: nothing of it reaches the robot.</summary>
public sealed class ResponseCurve : Component
{
    [At("Frame/DrawLine")] readonly Polyline line = null!;
    [At("Sliders/DeadzoneNode/Slider")] readonly Slider deadZone = null!;
    [At("Sliders/NormalizationNode/Slider")] readonly Slider normalization = null!;
    [At("Sliders/ANode/Slider")] readonly Slider exponent = null!;
    [At("Sliders/KNode/Slider")] readonly Slider gain = null!;

    /// <summary>One of the sliders was moved.</summary>
    public event Action? Changed;

    /// <summary>The curve as 32 points in a frame of 496 by 640.</summary>
    public static Vector2[] Points(float deadZone, float normalization, float exponent, float gain) =>
    [
        .. Enumerable.Range(0, 32).Select(i => new Vector2(
            16 * i, 128 * Math.Clamp(gain * MathF.Pow(Math.Clamp(4 * i - deadZone, 0, 512) / normalization, exponent), 0, 5))),
    ];

    protected override void OnCreate()
    {
        foreach (var slider in Node.GetAll<Slider>()) slider.Changed += _ => Changed?.Invoke();
        Draw();
    }

    public void Draw() => line.Points = Points(deadZone.Value, normalization.Value, exponent.Value, gain.Value);
}
