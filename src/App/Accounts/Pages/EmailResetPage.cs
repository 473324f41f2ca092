using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>Has the account service write to the user how to get a new password.</summary>
public sealed class EmailResetPage : Form
{
    [At("Mask/MoveRoot/MailInputField")] readonly InputField ForgetPasswordStep2EmailPage1MailInputField = null!;
    [At("Mask/MoveRoot/CodeImageCell")] readonly Captcha captcha = null!;

    /// <summary>Starts from the account that was typed on the login page, if that is an e-mail address.</summary>
    public void Suggest(string account)
    {
        if (ViewLoginAndRegister.IsEmail(account)) ForgetPasswordStep2EmailPage1MailInputField.Value = account;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        captcha.Refresh();
    }

    void OnForgetPasswordStep2EmailPage1CodeImageButtonClick() => captcha.Refresh();

    void OnForgetPasswordStep2EmailPage1OkButtonClick()
    {
        string address = ForgetPasswordStep2EmailPage1MailInputField.Value.Trim();
        if (!Check(ViewLoginAndRegister.IsEmail(address), ForgetPasswordStep2EmailPage1MailInputField, "account_rightemail_toast")
            || !Check(captcha))
        {
            return;
        }
        Ask(new((success, failure) => resetPassWithEmail(address, captcha.Code, success, failure), () => OnSent(address))
        {
            Captcha = captcha,
        });
    }

    /// <summary>The service on this machine sends no mail: its new password is shown at once, with time to write it down.</summary>
    void OnSent(string address)
    {
        var (title, text) = LocalMail.TakePassword() is { } password
            ? (Languages.GetTextByKey("account_local_password_title").Replace("{0}", password),
                Languages.GetTextByKey("account_local_password_text"))
            : (null, Languages.GetTextByKey("account_resetpswtoemail_sucess_toast").Replace("XXX", address));
        InfoShow.ShowPrompt(text, () => Node.GetInParents<PasswordReset>()?.Finish(address), title,
            Languages.GetTextByKey("account_resetpswtoemail_sucess_relogin"));
    }
}
