using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>Signs in with e-mail address or phone number, password and captcha.</summary>
public sealed class LoginPage : Form
{
    [At("Mask/MoveRoot/CellList/MailInputField")] readonly InputField account = null!;
    [At("Mask/MoveRoot/CellList/PasswordInputField")] readonly InputField password = null!;
    [At("Mask/MoveRoot/CellList/CodeImageCell")] readonly Captcha captcha = null!;

    /// <summary>The e-mail address or phone number that was typed.</summary>
    public string Account => account.Value.Trim();

    /// <summary>With empty fields and a new captcha.</summary>
    public void Begin() => Resume("", "");

    /// <summary>Comes back from the password reset, with what was found out there.</summary>
    public void Resume(string? knownAccount, string? newPassword)
    {
        Node.Active = true;
        account.Value = knownAccount ?? account.Value;
        password.Value = newPassword ?? password.Value;
        captcha.Renew();
        if (knownAccount is not null && newPassword is null) Scene.Focus.Set(password);   // what stands there is the forgotten one
        else FocusFirst();
    }

    void OnLoginStep1BackButtonClick() => View.ShowEntrance();
    void OnLoginStep1CodeImageButtonClick() => captcha.Refresh();

    void OnForgetPasswordBtnClick()
    {
        Node.Active = false;
        Node.Parent!["ForgetPassword"].Active = true;
    }

    void OnLoginStep1LoginButtonClick()
    {
        string name = Account;
        if (!Check(name != "", account, "account_inputaccount_toast") || !Check(password.Value != "", password, "account_inputpsw_toast")
            || !Check(captcha)) return;
        Ask(new((success, failure) =>
            userLogin(ViewLoginAndRegister.AreaCode, name, password.Value, captcha.Code, success, failure), OnLogin)
        {
            Captcha = captcha,
            Waits = true,
        });
    }

    static void OnLogin()
    {
        ViewLoginAndRegister.AnnounceLogin();
        Say("account_login_sucess_toast", ToastSheme.Sucess);
        ViewLoginAndRegister.OnAnalyticsAfterLoginOrRegister();
    }
}
