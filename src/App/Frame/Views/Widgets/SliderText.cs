using System.Globalization;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Writes the value of the slider that it belongs to.</summary>
public sealed class SliderText : Component
{
    public enum NumType { FLOAT, INT, PERCENT }

    public NumType Type { get; set; }

    public void ShowNum(float value) => Node.Get<Text>()!.Value =
        value.ToString(Type switch { NumType.FLOAT => "F2", NumType.INT => "G7", _ => "P1" }, CultureInfo.CurrentCulture);

    protected override void OnStart()
    {
        var slider = Node.GetInParents<Slider>()!;
        slider.Changed += ShowNum;
        ShowNum(slider.Value);
    }
}
