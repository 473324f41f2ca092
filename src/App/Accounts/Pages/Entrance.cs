using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>The three ways in.</summary>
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

    void OnWithoutAccountButtonClick() => Ask(new(AppServiceAccountManager.loginWithoutAccount, ViewLoginAndRegister.AnnounceLogin)
    {
        Button = withoutAccount,
        Waits = true,
    });

    static bool CanGoOn()
    {
        if (AccountManager.Instance.CanReachService()) return true;
        Say("account_nonetwork_toast", ToastSheme.Error);
        return false;
    }
}
