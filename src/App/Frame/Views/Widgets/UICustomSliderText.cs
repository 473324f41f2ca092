using Engine;

namespace Wheelhouse.Frame;

/// <summary>Writes the value of the <see cref="UICustomSlider"/> that it belongs to.</summary>
public sealed class UICustomSliderText : SliderText
{
    protected override Slider? mSlider => Node.GetInParents<UICustomSlider>();
}
