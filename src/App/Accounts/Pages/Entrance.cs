using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>The three ways in.</summary>
public sealed class Entrance : Form
{
    [At("WithoutAccountButton")] readonly Button withoutAccount = null!;

    void OnLoginButtonClick()
    {
        if (HasNetwork()) View.ShowLogin();
    }

    void OnRegisterButtonClick()
    {
        if (HasNetwork()) View.ShowRegistration();
    }

    void OnWithoutAccountButtonClick() => Ask(new(AppServiceAccountManager.loginWithoutAccount, ViewLoginAndRegister.AnnounceLogin)
    {
        Button = withoutAccount,
        Waits = true,
    });

    static bool HasNetwork()
    {
        if (AccountManager.Instance.CheckNetwork()) return true;
        Say("account_nonetwork_toast", ToastSheme.Error);
        return false;
    }
}
