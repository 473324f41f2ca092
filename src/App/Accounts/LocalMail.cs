using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>How the account service on this machine reaches the user, having neither SMS nor mail. It calls from any thread.</summary>
public sealed class LocalMail
{
    string? password;

    static LocalMail It => Application.Current.Part<LocalMail>();

    public static void ShowCode(string code) => Application.Current.Scene.Post(() =>
        Toast.MakeMessage(Languages.GetTextByKey("account_local_code_toast").Replace("{0}", code), ToastSheme.Normal, secret: true));

    /// <summary>Keeps a new password for the page that asked for it. It comes before the service's reply.</summary>
    public static void DeliverPassword(string password) => Volatile.Write(ref It.password, password);

    /// <summary>The password that was delivered, once; null where a service elsewhere has sent real mail.</summary>
    internal static string? TakePassword() => Interlocked.Exchange(ref It.password, null);
}
