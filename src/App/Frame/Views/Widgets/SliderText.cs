/*
 * Finds the nearest slider above and writes its number into the text again on each change and each
 * new language, in the format that Type picks.
 */
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Writes the value of the slider that it belongs to.</summary>
public class SliderText : Component
{
    public enum NumType { FLOAT, INT, PERCENT }

    public NumType Type { get; set; }

    /// <summary>The text that is shown.</summary>
    public string Value { get => mText.Value; set => mText.Value = value; }

    protected virtual Slider? mSlider => Node.GetInParents<Slider>();

    Text mText => field ??= Node.Get<Text>()!;

    public void ShowNum(float value) =>
        Value = Languages.Number(value, Type switch { NumType.FLOAT => "F2", NumType.INT => "G7", _ => "P1" });

    protected override void OnStart()
    {
        if (mSlider is not { } slider) return;
        slider.Changed += ShowNum;
        // SetChangeCallback calls this at once, so it also writes the first number.
        Node.Add<TextLanguages>().SetChangeCallback(() => ShowNum(slider.Value));
    }
}
