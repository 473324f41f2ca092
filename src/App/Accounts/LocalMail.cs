using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>How the account service on this machine reaches the user, having neither SMS nor mail. For any thread.</summary>
public static class LocalMail
{
    static Scene Scene => Application.Current.Scene;

    public static void ShowCode(string code) =>
        Scene.Post(() => Toast.MakeMessage(Text("account_local_code_toast", code), ToastSheme.Normal, secret: true));

    /// <summary>In a prompt, which leaves time to write it down.</summary>
    public static void ShowPassword(string password) => Scene.Post(() => Scene.Tasks.Run(Deliver(password)));

    /// <summary>The mail comes after the page's own prompt, which says that it is on its way.</summary>
    static IEnumerator<Wait> Deliver(string password)
    {
        yield return Wait.Seconds(0.5f);
        yield return Wait.Until(static () => !UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow));
        InfoShow.ShowPrompt(Languages.GetTextByKey("account_local_password_text"), title: Text("account_local_password_title", password));
    }

    static string Text(string key, string secret) => Languages.GetTextByKey(key).Replace("{0}", secret);
}
