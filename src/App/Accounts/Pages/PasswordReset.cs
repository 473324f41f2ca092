using Engine;

namespace Wheelhouse.Accounts;

/// <summary>The choice between the two ways to a new password, shown in place of the login page.</summary>
public sealed class PasswordReset : Component
{
    [At("Step1")] readonly Node choice = null!;
    [At("Step2/Phone")] readonly Node phone = null!;
    [At("Step2/Email")] readonly Node email = null!;

    LoginPage Login => Node.Parent!.Get<LoginPage>("Step1");

    /// <summary>Returns to the login page and fills in what is known now.</summary>
    public void Finish(string? account, string? password = null)
    {
        Show(choice);
        Node.Active = false;
        Login.Resume(account, password);
    }

    /// <summary>The login needs a new captcha also now: the e-mail page may have fetched one, and only the last one counts.</summary>
    void OnForgetPasswordStep1BackButtonClick() => Finish(null);

    void OnForgetPasswordStep1PhoneButtonClick() => Show(phone);
    void OnForgetPasswordStep1EmailButtonClick() => Show(email);
    void OnForgetPasswordStep2PhonePage1BackButtonClick() => Show(choice);
    void OnForgetPasswordStep2EmailPage1BackButtonClick() => Show(choice);

    void Show(Node way)
    {
        choice.Active = phone.Active = email.Active = false;
        foreach (var field in Node.GetAll<InputField>()) field.Value = "";
        way.Active = true;
        if (way == email) email.Get<EmailResetPage>("Page1").Suggest(Login.Account);
    }
}
