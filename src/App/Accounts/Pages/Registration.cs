using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace Wheelhouse.Accounts;

/// <summary>The first step to a new account: by phone in China, by e-mail everywhere else. The profile follows.</summary>
public sealed class Registration : Component
{
    [At("Step1")] readonly Node RegisterStep1 = null!;
    [At("Step1/Other")] readonly Node RegisterStep1Other = null!;
    [At("Step1/Other/Page1")] readonly Form RegisterStep1OtherPage1 = null!;
    [At("Step1/Other/Page1/Mask/MoveRoot/MailInputField")] readonly InputField RegisterStep1OtherPage1MailInputField = null!;
    [At("Step1/Other/Page1/Mask/MoveRoot/PasswordInputField")] readonly InputField RegisterStep1OtherPage1PasswordInputField = null!;
    [At("Step1/China")] readonly Node RegisterStep1China = null!;
    [At("Step1/China/Page1")] readonly PhonePage RegisterStep1ChinaPage1 = null!;
    [At("Step1/China/Page1/Mask/MoveRoot/VerificationCode")] readonly InputField RegisterStep1ChinaPage1VerificationCode = null!;
    [At("Step1/China/Page3")] readonly Form RegisterStep1ChinaPage3 = null!;
    [At("Step1/China/Page3/Mask/MoveRoot/PasswordInputField")] readonly InputField RegisterStep1ChinaPage3PasswordInputField = null!;
    [At("Step2")] readonly ProfilePage RegisterStep2 = null!;
    [At("Step2/Mask/MoveRoot/CellList/CodeImageCell")] readonly Captcha captcha = null!;
    [At("Step2/Mask/MoveRoot/CellList/Agreement/SubscribeToggle")] readonly Toggle RegisterStep2IsAgreeToggle = null!;
    [At("Step3")] readonly Node agreementPanel = null!;

    /// <summary>Secrets and the agreement have to be given anew each time; the rest stays as it was left.</summary>
    public void Begin()
    {
        RegisterStep1OtherPage1PasswordInputField.Value = "";
        RegisterStep1ChinaPage1VerificationCode.Value = RegisterStep1ChinaPage3PasswordInputField.Value = "";
        RegisterStep2IsAgreeToggle.IsOn = false;
        captcha.Needed = false;
        string country = ZylCountryCodeManager.defaultManager.CountryCode;
        Debuger.Log($"login----->code:{country}");
        bool isInChina = country.Equals("CN", StringComparison.OrdinalIgnoreCase);
        RegisterStep1China.Active = isInChina;
        RegisterStep1Other.Active = !isInChina;
        (isInChina ? RegisterStep1ChinaPage1 : RegisterStep1OtherPage1).FocusFirst();
    }

    void OnRegisterStep1OtherPage1BackBtnClick() => RegisterStep1OtherPage1.View.ShowEntrance();
    void OnRegisterStep1ChinaPage1BackBtnClick() => RegisterStep1ChinaPage1.View.ShowEntrance();
    void OnRegisterStep1ChinaPage1SendVerificationCodeButtonClick() => RegisterStep1ChinaPage1.SendCode();

    void OnRegisterStep1ChinaPage1NextBtnClick() => RegisterStep1ChinaPage1.CheckCode();

    void OnPhoneVerified() => RegisterStep1ChinaPage1.TurnTo(RegisterStep1ChinaPage3);
    void OnRegisterStep1ChinaPage3BackBtnClick() => RegisterStep1ChinaPage3.TurnTo(RegisterStep1ChinaPage1);

    void OnRegisterStep2BackButtonClick()
    {
        RegisterStep2.Node.Active = false;
        RegisterStep1.Active = true;
    }

    void OnReadButtonClick() => agreementPanel.Active = true;

    void OnRegisterStep1OtherPage1NextBtnClick()
    {
        var (mail, password) = (RegisterStep1OtherPage1MailInputField, RegisterStep1OtherPage1PasswordInputField);
        if (RegisterStep1OtherPage1.Check(ViewLoginAndRegister.IsEmail(mail.Value), mail, "account_rightemail_toast")
            && RegisterStep1OtherPage1.Check(password.Value != "", password, "account_inputpsw_toast"))
        {
            GoOn(RegisterStep1OtherPage1, new(mail.Value, password.Value, SmsCode: null));
        }
    }

    void OnRegisterStep1ChinaPage3NextBtnClick()
    {
        var password = RegisterStep1ChinaPage3PasswordInputField;
        if (RegisterStep1ChinaPage3.Check(password.Value != "", password, "account_inputpwd_toast"))
            GoOn(RegisterStep1ChinaPage3, new(RegisterStep1ChinaPage1.Number, password.Value, RegisterStep1ChinaPage1.Code));
    }

    /// <summary>Leads to the profile, if the service finds the password strong enough.</summary>
    void GoOn(Form page, NewAccount account) =>
        page.Ask(new((success, failure) => verifyPassword(account.Password, success, failure), () =>
        {
            RegisterStep1.Active = false;
            RegisterStep2.Begin(account);
        }));
}
