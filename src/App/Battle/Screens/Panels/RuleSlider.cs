using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>A number on one of the host's panels, with its name, value and unit. Only the user's changes are told.</summary>
public sealed class RuleSlider : Component
{
    [At("Slider")] readonly Slider slider = null!;
    [At("Value")] readonly Text text = null!;
    float shown;

    public event Action<float>? Changed;

    public float Least { get; set; }
    public float Most { get; set; }
    public float Step { get; set; } = 1;

    /// <summary>The key of a text in which "XXX" stands for the number.</summary>
    public string Unit { get; set; } = "battle_unit_seconds";

    /// <summary>A value between two steps is written as it is.</summary>
    public void Show(float value)
    {
        slider.SetSilently((value - Least) / Step);
        shown = Math.Clamp(value, Least, Most);
        Write();
    }

    /// <summary>The slider itself counts steps, so that keys move it by one and every value is exact.</summary>
    protected override void OnCreate()
    {
        slider.Max = MathF.Round((Most - Least) / Step);
        slider.Changed += steps =>
        {
            Show(MathF.Round(Least + steps * Step, 2));
            Changed?.Invoke(shown);
        };
        text.Node.Add<TextLanguages>().SetChangeCallback(Write);
    }

    void Write() => text.Value = Languages.GetTextByKey(Unit).Replace("XXX", Languages.Number(shown, "0.##"));
}
