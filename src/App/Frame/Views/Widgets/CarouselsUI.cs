using System.Numerics;

namespace Wheelhouse.Frame;

/// <summary>A carousel of pages that are as wide as the screen.</summary>
public sealed class CarouselsUI : Carousel
{
    protected override Vector2 DeltaPos => new(ScreenWidth, 0);
    protected override float Threshold => ScreenWidth / 5;
}
