using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

public partial class Form
{
    Widget? marked;

    /// <summary>Whether an input is good; if not, a text says so and the focus goes there.</summary>
    public bool Check(bool good, Widget input, string key)
    {
        if (!good) Complain(Languages.GetTextByKey(key), input, ToastSheme.Warning);
        return good;
    }

    protected bool Check(Captcha captcha) => Check(captcha.Code != "", captcha.Field, "account_verificationcode_none_toast");

    /// <summary>Says what is wrong as a toast, and marks the widget that it is about in red until something is done there.</summary>
    protected void Complain(string message, Widget? about, ToastSheme sheme = ToastSheme.Error)
    {
        Toast.MakeMessage(message, sheme);
        if (about is null || !Running) return;
        Unmark(marked);
        marked = about;
        about.Node.Get<States>()?.Set("wrong", true);
        Scene.Focus.Set(about);
    }

    void Unmark(Widget? widget)
    {
        if (widget is null || widget != marked) return;
        widget.Node.Get<States>()?.Set("wrong", false);
        marked = null;
    }
}
