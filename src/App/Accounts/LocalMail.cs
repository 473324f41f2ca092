using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>How the account service on this machine reaches the user, having neither SMS nor mail.</summary>
public static class LocalMail
{
    /// <summary>Shows a code within the text of a key; from any of the application's threads.</summary>
    public static void Tell(string key, string code) => Application.Current.Scene.Post(
        () => Toast.MakeMessage(Languages.GetTextByKey(key).Replace("{0}", code), ToastSheme.Normal, secret: true));
}
