using System.Numerics;
using Engine;

namespace Wheelhouse.Media;

/// <summary>Makes the image on its node as large as fits into the parent with all of its picture to be seen.</summary>
public sealed class WholePicture : Component
{
    [At(".")] readonly Image image = null!;

    protected override void OnLateUpdate(float seconds)
    {
        var size = new Vector2(image.Bitmap?.Width ?? image.Texture?.Width ?? 0, image.Bitmap?.Height ?? image.Texture?.Height ?? 0);
        var room = Node.Parent!.Size;
        Node.Size = size == default ? size : size * Math.Min(room.X / size.X, room.Y / size.Y);
    }
}
