using Engine;

namespace Wheelhouse.Frame;

/// <summary>A slider for values of the robot, which is sent a value once, when the user lets go.</summary>
public sealed class UICustomSlider : Slider
{
    /// <summary>Told the value at which the user let go.</summary>
    public event Action<float>? onPointerUp;

    /// <summary>Shows what the robot reports without telling anyone. The number is the robot's own, even beyond the ends.</summary>
    public void SetValue(float value)
    {
        SetSilently(value);
        foreach (var text in Node.GetAll<SliderText>()) text.ShowNum(value);
    }

    protected override void OnCreate() => Released += OnPointerUp;

    void OnPointerUp()
    {
        Debuger.Log($"UICustomSlider + OnPointerUp:{Value}");
        onPointerUp?.Invoke(Value);
    }
}
