using System.Globalization;
using Engine;

namespace Wheelhouse.Tools;

/// <summary>A slider's row: writes the value beside it, also when the page sets it silently.</summary>
public sealed class ToolSlider : Component
{
    [At("Text")] readonly Text text = null!;
    Slider slider = null!;
    float? shown;

    /// <summary>How the value is written, as .NET formats numbers; empty leaves the text to the page.</summary>
    public string Format { get; set; } = "0";

    protected override void OnCreate() => slider = Node.GetAll<Slider>().First();

    protected override void OnLateUpdate(float seconds)
    {
        if (Format == "" || shown == slider.Value) return;
        shown = slider.Value;
        text.Value = slider.Value.ToString(Format, CultureInfo.InvariantCulture);
    }
}
