using Engine;

namespace Wheelhouse.Frame;

/// <summary>Inside a scroll view: lets its content fade out towards each edge that hides some of it.</summary>
public sealed class ScrollVeils : Component
{
    [At("Above")] readonly Veil above = null!;
    [At("Below")] readonly Veil below = null!;
    [At("Above")] readonly CanvasGroup aboveGroup = null!;
    [At("Below")] readonly CanvasGroup belowGroup = null!;
    ScrollRect view = null!;

    /// <summary>What lies behind the content at its upper and at its lower edge.</summary>
    public Color Upper { get; set; }
    public Color Lower { get; set; }

    protected override void OnCreate()
    {
        view = Node.GetInParents<ScrollRect>()!;
        above.Color = Upper;
        above.End = Upper.Fade(0);
        below.Color = Lower.Fade(0);
        below.End = Lower;
        Show();
    }

    protected override void OnLateUpdate(float seconds) => Show();

    /// <summary>A veil comes with the first units that its edge hides, so that none appears suddenly.</summary>
    void Show()
    {
        float hidden = (view.Node.Find(view.Content)?.Height ?? 0) - view.Node.Height;
        aboveGroup.Alpha = Math.Clamp(view.Offset.Y / above.Node.Height, 0, 1);
        belowGroup.Alpha = Math.Clamp((hidden - view.Offset.Y) / below.Node.Height, 0, 1);
    }
}
