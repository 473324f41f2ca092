using Engine;
using Wheelhouse.Bridge;
using ZXing;
using ZXing.QrCode;

namespace Wheelhouse.Connection;

/// <summary>A pairing text as a QR code. A press enlarges it, on the nearest "QRImagePanel" above.</summary>
public sealed class PairingPicture : Component
{
    const float Faded = 0.1f;

    string drawn = "";
    Bitmap? picture;
    bool isPlaceholder;

    Node Enlarged
    {
        get
        {
            var above = Node;
            while (above.Find("QRImagePanel") is null) above = above.Parent!;
            return above["QRImagePanel"];
        }
    }

    /// <summary>A pixel for each module, with the quiet zone, and flipped top to bottom as robots expect it.</summary>
    public static Bitmap Encode(string text)
    {
        var modules = new QRCodeWriter().encode(text, BarcodeFormat.QR_CODE, 0, 0);
        byte[] pixels = new byte[modules.Width * modules.Height * 4];
        Array.Fill(pixels, byte.MaxValue);
        for (int y = 0; y < modules.Height; y++)
        {
            for (int x = 0; x < modules.Width; x++)
                if (modules[x, modules.Height - 1 - y]) Array.Clear(pixels, (y * modules.Width + x) * 4, 3);
        }
        return new(modules.Width, modules.Height, pixels);
    }

    /// <summary>Shows the code of a text; the picture may be hidden meanwhile. An empty text leaves no code.</summary>
    /// <param name="placeholder">It only shows where the code will be, too faint for a camera.</param>
    public void Draw(string text, bool placeholder = false)
    {
        if (text != drawn) picture = text == "" ? null : Encode(text);
        drawn = text;
        isPlaceholder = placeholder;
        foreach (var image in (Node[])[Node, Enlarged["QRCodeImage"]])
        {
            image.Get<Mosaic>("Modules").Bitmap = picture;
            image.Get<CanvasGroup>()!.Alpha = placeholder || picture is null ? Faded : 1;
        }
        if (Running) OnEnable();
    }

    protected override void OnEnable() => ShownCode.Current.Picture = isPlaceholder ? null : picture;

    protected override void OnDisable() => ShownCode.Current.Picture = null;

    void OnQRCodeImageClick() => Enlarged.Active = true;
}
