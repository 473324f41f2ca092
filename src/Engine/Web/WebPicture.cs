/*
 * Turns the PNG bytes given to Show into a texture in three stages. Decode has them read and
 * premultiplied by RunWork, whose second callback stores the bitmap and asks for a redraw; OnDraw
 * then uploads it. The stages hand over through undecoded and undrawn, which hold one picture
 * each, so a newer one replaces one still waiting.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Shows the newest picture of a web page, pixel for pixel from the parent's upper left corner.
/// Pictures are decoded beside the main thread, one at a time; those that are overtaken meanwhile are dropped.
/// </summary>
sealed class WebPicture : Component
{
    Image image = null!;
    byte[]? undecoded;
    Bitmap? undrawn;
    bool decoding, opaque;

    /// <summary>
    /// Rises when a picture has been decoded, before it is drawn; overtaken ones don't count.
    /// </summary>
    public int Count { get; private set; }

    /// <summary>Of the newest picture, in pixels.</summary>
    public (int Width, int Height) Size { get; private set; }

    public void Show(byte[] png)
    {
        undecoded = png;
        if (!decoding) Decode();
    }

    public void Clear()
    {
        image.Texture?.Dispose();
        image.Texture = null;
        image.Color = Color.Clear;
        undecoded = null;
        undrawn = null;
        Size = default;
        Count = 0;
    }

    protected override void OnCreate()
    {
        image = Node.Add<Image>();
        image.Color = Color.Clear;
        image.Hit = false;
        image.Still = true;
        Node.AnchorMin = Node.AnchorMax = Node.Pivot = Vector2.UnitY;
    }

    protected override void OnDraw(IGraphics graphics)
    {
        if (undrawn is { } picture)
        {
            // Without a texture the width compares as null, so the first picture creates one;
            // later ones of equal size reuse it.
            if (image.Texture?.Width != picture.Width || image.Texture.Height != picture.Height)
            {
                image.Texture?.Dispose();
                image.Texture = graphics.CreateTexture(picture.Width, picture.Height);
            }
            image.Texture.Update(picture.Rgba);
            image.Color = Color.White;
            image.Opaque = opaque;
            undrawn = null;
        }
        // At a canvas unit of 2, an 800 by 600 texture gives a node of 400 by 300.
        if (image.Texture is { } texture && Node.Canvas is { } canvas) Node.Size = new Vector2(texture.Width, texture.Height) / canvas.Unit;
    }

    protected override void OnDestroy() => Clear();

    void Decode()
    {
        if (undecoded is not { } png) return;
        undecoded = null;
        decoding = true;
        RunWork(() =>
        {
            var picture = Bitmap.Read(png);
            byte[] pixels = picture.Premultiplied();
            // Compares references, not contents: the same array back from Premultiplied counts as
            // opaque.
            return (picture with { Rgba = pixels }, pixels == picture.Rgba);
        }, work =>
        {
            decoding = false;
            // Comes before the result is read, so a waiting picture goes ahead even if that
            // throws.
            Decode();
            (undrawn, opaque) = work.Result;
            Size = (undrawn.Width, undrawn.Height);
            Count++;
            Node.Redraw();
        });
    }
}
