using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>Signs in with e-mail address or phone number, password and captcha.</summary>
public sealed class LoginPage : Form
{
    [At("Mask/MoveRoot/CellList/MailInputField")] readonly InputField LoginStep1MailInputField = null!;
    [At("Mask/MoveRoot/CellList/PasswordInputField")] readonly InputField LoginStep1PasswordInputField = null!;
    [At("Mask/MoveRoot/CellList/CodeImageCell")] readonly Captcha captcha = null!;

    /// <summary>The e-mail address or phone number that was typed.</summary>
    public string Account => LoginStep1MailInputField.Value.Trim();

    Node ForgetPasswordRoot => Node.Parent!["ForgetPassword"];

    /// <summary>Shows the login with empty fields and a new captcha.</summary>
    public void Begin() => Resume("", "");

    /// <summary>Comes back from the password reset, with what was found out there.</summary>
    public void Resume(string? knownAccount, string? newPassword)
    {
        Node.Active = true;
        LoginStep1MailInputField.Value = knownAccount ?? LoginStep1MailInputField.Value;
        LoginStep1PasswordInputField.Value = newPassword ?? LoginStep1PasswordInputField.Value;
        captcha.Renew();
        // What stands in that field is the forgotten password
        if (knownAccount is not null && newPassword is null) Scene.Focus.Set(LoginStep1PasswordInputField);
        else FocusFirst();
    }

    void OnLoginStep1BackButtonClick() => View.ShowEntrance();
    void OnLoginStep1CodeImageButtonClick() => captcha.Refresh();

    void OnForgetPasswordBtnClick()
    {
        Node.Active = false;
        ForgetPasswordRoot.Active = true;
    }

    void OnLoginStep1LoginButtonClick()
    {
        var (name, password) = (Account, LoginStep1PasswordInputField.Value);
        if (!Check(name != "", LoginStep1MailInputField, "account_inputaccount_toast")
            || !Check(password != "", LoginStep1PasswordInputField, "account_inputpsw_toast") || !Check(captcha))
        {
            return;
        }
        Ask(new((success, failure) => userLogin(ViewLoginAndRegister.AreaCode, name, password, captcha.Code, success, failure), OnLogin)
        {
            Captcha = captcha,
            Waits = true,
        });
    }

    static void OnLogin()
    {
        ViewLoginAndRegister.AnnounceLogin();
        Toast.Tell("account_login_sucess_toast", ToastSheme.Sucess);
        ViewLoginAndRegister.OnAnalyticsAfterLoginOrRegister();
    }
}
