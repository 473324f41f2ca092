/*
 * Leads to the login and registration pages only if the service can be reached; otherwise a toast
 * says so and this page stays.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>The first sign-in page: log in, register, or go on without an account.</summary>
public sealed class Entrance : Form
{
    [At("WithoutAccountButton")] readonly Button withoutAccount = null!;

    void OnLoginButtonClick()
    {
        if (CanGoOn()) View.ShowLogin();
    }

    void OnRegisterButtonClick()
    {
        if (CanGoOn()) View.ShowRegistration();
    }

    /// <summary>
    /// Skips the network check, because the local user needs none. Ask turns the button off until
    /// the reply comes.
    /// </summary>
    void OnWithoutAccountButtonClick() => Ask(new(AppServiceAccountManager.loginWithoutAccount, ViewLoginAndRegister.AnnounceLogin)
    {
        Button = withoutAccount,
        Waits = true,
    });

    static bool CanGoOn()
    {
        if (AccountManager.Instance.CanReachService()) return true;
        Toast.Tell("account_nonetwork_toast", ToastSheme.Error);
        return false;
    }
}
