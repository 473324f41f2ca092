using System.Numerics;

namespace Wheelhouse.Frame;

/// <summary>A carousel of pictures, which a short swipe turns.</summary>
public sealed class RollImagesUI : Carousel
{
    protected override Vector2 DeltaPos => new(ScreenWidth * 850 / 1920, 0);
    protected override float Threshold => 20;
}
