namespace Engine;

/// <summary>
/// Finds where a canvas's picture begins: a page that fills the screen, in one piece or in bands, hides all that comes before it.
/// What is hidden is not drawn, and its cameras don't render.
/// </summary>
struct Ground
{
    /// <summary>The rows of pixels that are hidden so far.</summary>
    int low, high;

    /// <summary>The first image that shows; null where nothing hides the whole screen.</summary>
    public static Image? Of(Canvas canvas) => new Ground().Find(canvas.Node);

    /// <summary>
    /// The pixels of an image that lets nothing through from the screen's left edge to its right one; null for any other.
    /// </summary>
    public static PixelArea? Band(Image image) =>
        image.IsSolid && image.Node.World is { M12: 0, M21: 0 } && Painter.Clip(image.Node, null) is { X: <= 0, Height: > 0 } area
        && area.X + area.Width >= image.Scene.Screen.X ? area : null;

    /// <summary>Looks for the image from the top down.</summary>
    Image? Find(Node node)
    {
        if (!node.Active || node.Get<CanvasGroup>() is { Alpha: < 1 } || node.Get<Mask>() is not null) return null;
        for (int i = node.Children.Count - 1; i >= 0; i--)
            if (Find(node.Children[i]) is { } found) return found;
        if (node.Get<Image>() is not { Running: true } image || Band(image) is not { } band) return null;
        var (from, to) = (band.Y, band.Y + band.Height);
        if (from <= high && to >= low)
        {
            low = Math.Min(low, from);
            high = Math.Max(high, to);
        }
        else if (band.Height > high - low)
        {
            low = from;
            high = to;
        }
        return low <= 0 && high >= node.Scene.Screen.Y ? image : null;
    }
}
