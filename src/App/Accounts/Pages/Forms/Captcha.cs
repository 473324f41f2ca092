using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>The row of a form with a picture of letters and a field for them. It also works while it is hidden.</summary>
public sealed class Captcha : Component
{
    /// <summary>Whether the service wants it; the row shows only then.</summary>
    public bool Needed { get => Node.Active; set => Node.Active = value; }

    public InputField Field => Node.Get<InputField>("CodeImageInputField");

    /// <summary>The captcha's text for a request; null while none is needed.</summary>
    public string? Code => Needed ? Field.Value : null;

    /// <summary>Fetches another picture. Without an answer the old one stays.</summary>
    public void Refresh() => fetchVerifyCodeImage(Show, error => Toast.MakeMessage(error.message, ToastSheme.Error));

    /// <summary>Fetches another picture, and empties the field.</summary>
    public void Renew()
    {
        Field.Value = "";
        Refresh();
    }

    void Show(Bitmap bitmap)
    {
        if (Destroyed) return;
        var picture = Node.Get<Image>("CodeImage/Picture");
        picture.Bitmap = bitmap;
        picture.Node.Active = true;
    }
}
