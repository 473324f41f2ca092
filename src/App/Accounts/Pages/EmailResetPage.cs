using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>Has the account service write to the user how to get a new password.</summary>
public sealed class EmailResetPage : Form
{
    [At("Mask/MoveRoot/MailInputField")] readonly InputField mail = null!;
    [At("Mask/MoveRoot/CodeImageCell")] readonly Captcha captcha = null!;

    protected override void OnEnable()
    {
        base.OnEnable();
        captcha.Refresh();
    }

    void OnForgetPasswordStep2EmailPage1CodeImageButtonClick() => captcha.Refresh();

    void OnForgetPasswordStep2EmailPage1OkButtonClick()
    {
        string address = mail.Value.Trim();
        if (!Check(ViewLoginAndRegister.IsEmail(address), mail, "account_rightemail_toast") || !Check(captcha)) return;
        Ask(new((success, failure) => resetPassWithEmail(address, captcha.Code, success, failure), () => OnSent(address))
        {
            Captcha = captcha,
        });
    }

    void OnSent(string address) => InfoShow.ShowPrompt(
        Languages.GetTextByKey("account_resetpswtoemail_sucess_toast").Replace("XXX", address),
        () => Node.GetInParents<PasswordReset>()?.Finish(address),
        actionText: Languages.GetTextByKey("account_resetpswtoemail_sucess_relogin"));
}
