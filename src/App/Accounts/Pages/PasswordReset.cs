using Engine;

namespace Wheelhouse.Accounts;

/// <summary>The choice between the two ways to a new password, shown in place of the login page.</summary>
public sealed class PasswordReset : Component
{
    [At("Step1")] readonly Node ForgetPasswordStep1 = null!;
    [At("Step2/Phone")] readonly Node ForgetPasswordStep2Phone = null!;
    [At("Step2/Email")] readonly Node ForgetPasswordStep2Email = null!;

    LoginPage Login => Node.Parent!.Get<LoginPage>("Step1");

    /// <summary>Returns to the login page and fills in what is known now.</summary>
    public void Finish(string? account, string? password = null)
    {
        Show(ForgetPasswordStep1);
        Node.Active = false;
        Login.Resume(account, password);
    }

    /// <summary>The login needs a new captcha also now: the e-mail page may have fetched one, and only the last one counts.</summary>
    void OnForgetPasswordStep1BackButtonClick() => Finish(null);

    void OnForgetPasswordStep1PhoneButtonClick() => Show(ForgetPasswordStep2Phone);
    void OnForgetPasswordStep1EmailButtonClick() => Show(ForgetPasswordStep2Email);
    void OnForgetPasswordStep2PhonePage1BackButtonClick() => Show(ForgetPasswordStep1);
    void OnForgetPasswordStep2EmailPage1BackButtonClick() => Show(ForgetPasswordStep1);

    void Show(Node way)
    {
        ForgetPasswordStep1.Active = ForgetPasswordStep2Phone.Active = ForgetPasswordStep2Email.Active = false;
        foreach (var field in Node.GetAll<InputField>()) field.Value = "";
        way.Active = true;
        if (way == ForgetPasswordStep2Email) ForgetPasswordStep2Email.Get<EmailResetPage>("Page1").Suggest(Login.Account);
    }
}
