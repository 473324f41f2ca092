using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

public partial class Form
{
    /// <summary>From the page's left edge: just beside the column of fields.</summary>
    const float NoteLeft = 728;

    Widget? marked;
    Node? note;

    /// <summary>Whether an input is good; if not, a text says so and the focus goes there.</summary>
    public bool Check(bool good, Widget input, string key)
    {
        if (!good) Complain(Languages.GetTextByKey(key), input, ToastSheme.Warning);
        return good;
    }

    protected bool Check(Captcha captcha) => Check(captcha.Code != "", captcha.Field, "account_verificationcode_none_toast");

    /// <summary>Says what is wrong as a toast, and beside the widget that it is about until something is done there.</summary>
    protected void Complain(string message, Widget? about, ToastSheme sheme = ToastSheme.Error)
    {
        Toast.MakeMessage(message, sheme);
        if (about is null || !Running) return;
        Unmark(marked);
        marked = about;
        about.Node.Get<States>()?.Set("wrong", true);
        Scene.Focus.Set(about);

        Layout.Rebuild(Node);   // a row may have come or gone just now
        var middle = Node.ToLocal(Vector2.Transform(about.Node.Corner + about.Node.Size / 2, about.Node.World)) - Node.Corner;
        note = Scene.Open("FormNote", Node);
        note.SiblingIndex = 1;
        note.Place(NoteLeft, Node.Height - middle.Y - note.Height / 2, note.Width, note.Height);
        note.Get<Text>("Bubble/Text").Value = message;
    }

    void Unmark(Widget? widget)
    {
        if (widget is null || widget != marked) return;
        widget.Node.Get<States>()?.Set("wrong", false);
        note?.Destroy();
        (marked, note) = (null, null);
    }
}
