using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>A box that shows a developer the id and the distance of a marker.</summary>
public sealed class MarkerDebugRect : MarkerRect
{
    [At("Rect/IDText")] readonly Text idText = null!;
    [At("TargetText")] readonly Text distanceText = null!;

    public void SetInfo(int id, int centimetres)
    {
        idText.Value = $"{id}";
        distanceText.Value = $"{centimetres} cm";
    }
}
