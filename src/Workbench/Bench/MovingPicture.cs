using Engine;

namespace Wheelhouse.Workbench;

/// <summary>Gives its image new pixels for every picture, as a video does, without the cost of making them.</summary>
sealed class MovingPicture : Component
{
    const int Width = 1280, Height = 720;

    readonly byte[] pixels = new byte[Width * Height * 4];
    [At(".")] readonly Image image = null!;

    /// <summary>The menu's texts and buttons over such a picture.</summary>
    public static void ShowBehindMenu(Headless use)
    {
        use.ToMenu();
        var stage = use.Find("ViewMenu/Stage");
        stage.Active = false;
        var node = stage.Parent!.AddChild("Video");
        node.Fill();
        node.ToBack();
        node.Add<Image>().Opaque = true;
        node.Add<MovingPicture>();
    }

    protected override void OnDraw(IGraphics graphics)
    {
        pixels.AsSpan().Fill((byte)Scene.Frame);
        (image.Texture ??= graphics.CreateTexture(Width, Height)).Update(pixels);
    }

    protected override void OnDestroy() => image.Texture?.Dispose();
}
