using Engine;

namespace Wheelhouse.Maintenance;

/// <summary>A percentage over a scale of ticks.</summary>
public sealed class ProgressLine : Component
{
    [At("downing")] readonly Text text = null!;
    [At("Slider")] readonly TickScale scale = null!;

    /// <summary>The percentage that shows. It may be set in every frame.</summary>
    public int Percent
    {
        get;
        set
        {
            if (value != field)
            {
                field = value;
                text.Value = $"{value}%";
                scale.Value = value / 100f;
            }
        }
    }
}
